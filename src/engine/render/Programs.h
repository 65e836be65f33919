// Programs.h: the shader programs that the batch draws with, each made when it is first needed.
#pragma once
#include <cstdint>

namespace Programs {
enum class eEnd : uint8_t { Plain, Cut, Fade };  // what a program does last; one that cuts fades, too

struct Program {
  uint32_t name = 0;
  int view = -1, origin = -1, cutoff = -1, fade = -1, sides = -1;  // where its settings are
};
// For up to 8 textures; 0 is for one whose colours stay as they are, without soft edges.
const Program& For(int textures, eEnd end);
// Fills the target.
uint32_t Cover();

// A driver without a graphics chip works out every branch of a program for each pixel, so that each further texture costs as much as
// the first. There, two textures at once and a few more steps are faster.
bool AreSlow();
}  // namespace Programs
