// Haptics.h: short vibrations of the phone, each with a feel of its own.
#pragma once
#include "engine/core/Fields.h"

ENUM(eHaptic, Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, RigidImpact, SoftImpact, None)

// How some touches feel.
struct TouchFeel {
  static inline eHaptic vibrationButtonType = eHaptic::LightImpact, vibrationDestroyBubble = eHaptic::LightImpact;
  static inline eHaptic vibrationShootBooster = eHaptic::HeavyImpact, vibrationCommonType = eHaptic::LightImpact;
};

namespace Haptics {
// Whether the player wants it is asked by the caller: see SoundController::RunVibration.
void Play(eHaptic haptic);
}  // namespace Haptics
