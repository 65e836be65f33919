// DangerGlow.cpp: the nearer the chain comes to its hole, the brighter the glow is, and the faster it pulses.
#include "levelscreens/effects/DangerGlow.h"

#include "engine/ui/Graphic.h"

FIELDS_OF(DangerGlow, dangerFrame)

void DangerGlow::Hide() { dangerFrame->color.a = 0; }

void DangerGlow::Glow(float danger, float seconds) {
  constexpr float SLOWEST_PULSE = 6, FASTEST_PULSE = 14;  // radians a second
  constexpr float LEAST_GLOW = 0.6f;  // as soon as there is a danger; 1 is the brightest
  constexpr float LEAST_OF_PULSE = 0.5f;  // what the pulse leaves of the glow
  constexpr float APPROACH = 5;  // how fast the glow follows the wanted brightness
  phase = std::fmod(phase + Lerp(SLOWEST_PULSE, FASTEST_PULSE, Clamp01(danger)) * seconds, 2 * PI);
  float brightness = 0;
  if (danger >= 0) {
    const float pulse = Lerp(LEAST_OF_PULSE, 1, 0.5f + 0.5f * std::sin(phase));
    brightness = Lerp(LEAST_GLOW, 1, danger) * pulse;
  }
  dangerFrame->color.a = Lerp(dangerFrame->color.a, brightness, Clamp01(seconds * APPROACH));
}
