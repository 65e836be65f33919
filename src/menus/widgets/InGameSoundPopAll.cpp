/*
 * Each method plays one sound through SoundController; the pack opening is played at reduced
 * volume, the button sounds without a volume of their own.
 */
#include "menus/widgets/InGameSoundPopAll.h"

#include "framework/sound/SoundController.h"

FIELDS_OF(InGameSoundPopAll)
METHODS_OF(InGameSoundPopAll, PlaySoundFrame4, PlaySoundFrame90, PlaySoundFrame165, PlaySoundEffecFirework)

static constexpr float PACK_VOLUME = 0.3f;

void InGameSoundPopAll::PlaySoundFrame4() { SoundController::I->PlaySound(eSoundInfoType::common_button); }
void InGameSoundPopAll::PlaySoundFrame90() { SoundController::I->PlaySound(eSoundInfoType::open_pack, PACK_VOLUME); }
void InGameSoundPopAll::PlaySoundFrame165() { SoundController::I->PlaySound(eSoundInfoType::common_button); }
