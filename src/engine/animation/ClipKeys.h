// ClipKeys.h: reads the keys of a track, as files of clips write them: "0.2:1.1/OutQuad". Clip.h describes them.
#pragma once
#include <string_view>

struct ClipTrack;

// Adds what one word of a track holds: a key, or a sequence of sprites. Gives false if the word is none.
bool AddClipKeys(std::string_view word, ClipTrack& track);
