// Programs.h: the shader programs with which StepSender draws. Each is made when it is first needed.
#pragma once
#include <cstdint>

namespace Programs {
// What a program does at last. Cut: it leaves out pixels with too little alpha, for masks. Fade: it fades towards the edges of a
// clip. One that cuts also fades.
enum class eEnd : uint8_t { Plain, Cut, Fade };

struct Program {
  uint32_t name = 0;                                               // the driver's
  int view = -1, origin = -1, cutoff = -1, fade = -1, sides = -1;  // the places of its settings
};

// For up to 8 textures. With 0 it is the simple program for one texture whose colors stay as they are, without soft edges.
const Program& For(int textureCount, eEnd end);
// A program that fills the whole target, for steps that change only the stencil. Draw one triangle with it.
uint32_t Cover();

// True without a graphics chip. The processor then works out all that a program can do for each pixel, so that each further
// texture costs as much as the first one.
bool AreSlow();
}  // namespace Programs
