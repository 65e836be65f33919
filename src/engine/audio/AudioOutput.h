// AudioOutput.h: the mixer, into which all sounds go, and who gets the mix: the speakers, a tool (AudioMix), or nobody.
#pragma once
#include <cstdint>

class SoundUnpacker;

namespace AudioOutput {
enum class eListener : uint8_t { Speakers, Tool, Nobody };
// Call it before the first sound is played.
void SetListener(eListener listener);

// Opens the mixer with the first call. False if nobody listens, if sounds can't be mixed, or if the program ends.
bool Open();
// Never opens it.
bool IsOpen();

// Only while it is open.
SoundUnpacker& Unpacker();
}  // namespace AudioOutput
