/*
 * Switches a menu's objects, colours and sprites between a day look and a night look. OnEnable
 * applies the setting as it stands, because the event from SoundController only tells of changes;
 * both ways end in Apply.
 */
#include "menus/widgets/NightModeHandler.h"

#include "engine/core/Log.h"
#include "engine/pictures/Sprite.h"
#include "engine/ui/Graphic.h"
#include "framework/sound/SoundController.h"

FIELDS_OF(NightModeHandler, hasShowNightMode, dayObjects, nightObjects, coloredImages, spriteImages, dayColor, nightColor,
          daySprite, nightSprite)

void NightModeHandler::CheatNightMode(bool on) {
  SoundController::SetIsNightMode(on);
  Log::Info(std::string("IsNightMode:") + (on ? "True" : "False"));
}
void NightModeHandler::OnEnable() {
  Listen(SoundController::OnNightModeChanged, &NightModeHandler::Apply);
  Apply(SoundController::IsNightMode());
}

void NightModeHandler::Apply(bool isNightMode) {
  // If hasShowNightMode is off, the day look stays even at night, and nightObjects are switched
  // off.
  const bool night = isNightMode && hasShowNightMode;
  for (const Ref<Object>& each : dayObjects) each->SetActive(!night);
  for (const Ref<Object>& each : nightObjects) each->SetActive(night);
  for (const Ref<Image>& image : coloredImages) image->SetColor(night ? nightColor : dayColor);
  for (const Ref<Image>& image : spriteImages) image->SetSprite(night ? nightSprite : daySprite);
}
