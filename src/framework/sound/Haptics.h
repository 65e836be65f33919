// Haptics.h: short vibrations of the phone. Each kind feels different.
#pragma once
#include "engine/types/Fields.h"

ENUM(eHaptic, Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, RigidImpact, SoftImpact, None)

// TouchFeel: the kinds that some actions of the player use.
struct TouchFeel {
  static inline eHaptic vibrationButtonType = eHaptic::LightImpact, vibrationDestroyBubble = eHaptic::LightImpact;
  static inline eHaptic vibrationShootBooster = eHaptic::HeavyImpact, vibrationCommonType = eHaptic::LightImpact;
};

namespace Haptics {
// Vibrates even if the player has switched vibration off: SoundController::RunVibration asks for that first.
void Play(eHaptic haptic);
}  // namespace Haptics
