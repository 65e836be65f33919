/*
 * Computes eased values from one formula for each family, its way in, and mirrors or halves that
 * for the others.
 */
#include "engine/animation/Ease.h"

ENUM_NAMES(eEase)

namespace {
enum eFamily { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce };

float OutBounce(float t) {
  if (t < 1 / 2.75f) return 7.5625f * t * t;
  if (t < 2 / 2.75f) return t -= 1.5f / 2.75f, 7.5625f * t * t + 0.75f;
  if (t < 2.5f / 2.75f) return t -= 2.25f / 2.75f, 7.5625f * t * t + 0.9375f;
  return t -= 2.625f / 2.75f, 7.5625f * t * t + 0.984375f;
}

float OutElastic(float t) { return std::exp2(-10 * t) * std::sin((t - 0.075f) * 2 * PI / 0.3f) + 1; }

// Each family is given by the way in; the way out is its mirror image.
float In(eFamily family, float t, float overshoot) {
  switch (family) {
    case Sine: return 1 - std::cos(t * PI / 2);
    case Quad: return t * t;
    case Cubic: return t * t * t;
    case Quart: return t * t * t * t;
    case Quint: return t * t * t * t * t;
    case Expo: return std::exp2(10 * (t - 1));
    // Rounding, or a t beyond 1, would otherwise put a negative number under the root.
    case Circ: return 1 - std::sqrt(std::max(1 - t * t, 0.0f));
    case Elastic: return 1 - OutElastic(1 - t);
    case Back: return t * t * ((overshoot + 1) * t - overshoot);
    case Bounce: return 1 - OutBounce(1 - t);
  }
  return t;
}
}  // namespace

float EaseValue(float t, eEase ease, float overshoot) {
  if (ease < eEase::InSine || ease > eEase::InOutBounce) return t;
  // The eases stand in threes, in the order of eFamily, so both lists must change together.
  // OutQuad is at place 4: 4 / 3 = 1 is Quad, and the rest of 1 is the way out.
  int place = int(ease) - int(eEase::InSine);
  auto family = eFamily(place / 3);
  switch (place % 3) {
    case 0: return In(family, t, overshoot);
    case 1: return 1 - In(family, 1 - t, overshoot);
    // Each half is a way in at double speed and half height: Quad at 0.25 gives 0.5 * 0.5 / 2 =
    // 0.125.
    default: return t < 0.5f ? In(family, 2 * t, overshoot) / 2 : 1 - In(family, 2 * (1 - t), overshoot) / 2;
  }
}
