// Astc.h: reads pictures in the format ASTC, in which the game downloads them.
#pragma once
#include "engine/pictures/Picture.h"

namespace Astc {
// Reads blocks of 8 x 8 pixels, 16 bytes each, which come without a header. None if there are too few of them. Any thread
// may do so.
std::optional<Picture> Decode(std::string_view blocks, int width, int height);
// The first picture takes 80 ms longer than others, unless this was called before, by any thread.
void Prepare();
}  // namespace Astc
