// GameVibration.cpp: which pulses the phone gives.
#include "level/effects/GameVibration.h"

#include "framework/sound/Haptics.h"
#include "framework/sound/SoundController.h"

// A shot plays a soft impact on Haptics directly, while a match goes through SoundController with
// the feel that TouchFeel holds.
FIELDS_OF(GameVibration)
FIELDS_OF(FullGameVibration)

void FullGameVibration::ShootVibration() { Haptics::Play(eHaptic::SoftImpact); }
void FullGameVibration::MatchVibration() { SoundController::I->RunVibration(TouchFeel::vibrationDestroyBubble); }
