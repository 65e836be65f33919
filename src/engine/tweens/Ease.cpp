#include "engine/tweens/Ease.h"

ENUM_NAMES(eEase)

namespace {
// In the order of eEase, which has three members for each.
enum eEaseFamily { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce };

// The movement arrives, and bounces back three times, each time less far. Each of these is a parabola.
float OutBounce(float t) {
  constexpr float STEEPNESS = 7.5625f, PARTS = 2.75f;
  auto bounce = [t](float timeOfTurn, float placeOfTurn) {
    const float fromTurn = t - timeOfTurn;
    return STEEPNESS * fromTurn * fromTurn + placeOfTurn;
  };
  if (t < 1 / PARTS) return STEEPNESS * t * t;
  if (t < 2 / PARTS) return bounce(1.5f / PARTS, 0.75f);
  if (t < 2.5f / PARTS) return bounce(2.25f / PARTS, 0.9375f);
  return bounce(2.625f / PARTS, 0.984375f);
}

float OutElastic(float t) { return std::exp2(-10 * t) * std::sin((t - 0.075f) * 2 * PI / 0.3f) + 1; }

float EaseIn(eEaseFamily family, float t, float overshoot) {
  switch (family) {
    case Sine: return 1 - std::cos(t * PI / 2);
    case Quad: return t * t;
    case Cubic: return t * t * t;
    case Quart: return t * t * t * t;
    case Quint: return t * t * t * t * t;
    case Expo: return std::exp2(10 * (t - 1));
    case Circ: return 1 - std::sqrt(std::max(1 - t * t, 0.0f));
    case Elastic: return 1 - OutElastic(1 - t);
    case Back: return t * t * ((overshoot + 1) * t - overshoot);
    case Bounce: return 1 - OutBounce(1 - t);
  }
  return t;
}

// The way out is the mirror image of the way in.
float EaseOut(eEaseFamily family, float t, float overshoot) { return 1 - EaseIn(family, 1 - t, overshoot); }
}  // namespace

float EaseValue(float t, eEase ease, float overshoot) {
  if (ease < eEase::InSine || ease > eEase::InOutBounce) return t;
  const int place = int(ease) - int(eEase::InSine);
  const auto family = eEaseFamily(place / 3);
  enum eForm { In, Out, InOut };
  switch (eForm(place % 3)) {
    case In: return EaseIn(family, t, overshoot);
    case Out: return EaseOut(family, t, overshoot);
    case InOut: break;
  }
  if (t < 0.5f) return EaseIn(family, 2 * t, overshoot) / 2;
  return 1 - EaseIn(family, 2 * (1 - t), overshoot) / 2;
}
