/*
 * Shows whether night mode is on, and switches it; the mode itself is kept by SoundController,
 * whose change event redraws the two objects.
 */
#include "gameplay/interface/IngameMenu_DarkModeButton.h"

#include "framework/sound/SoundController.h"
#include "startup/GameManager.h"

FIELDS_OF(IngameMenu_DarkModeButton, darkModeObject, lightModeObject)
METHODS_OF(IngameMenu_DarkModeButton, ToggleDarkMode)

void IngameMenu_DarkModeButton::OnEnable() {
  Listen(SoundController::OnNightModeChanged, &IngameMenu_DarkModeButton::Show);
  Show(SoundController::IsNightMode());
}

void IngameMenu_DarkModeButton::Show(bool isNight) {
  // Where there is no night to show, both objects stay hidden.
  bool hasNight = GameManager::I->hasShowNight;
  darkModeObject->SetActive(hasNight && isNight);
  lightModeObject->SetActive(hasNight && !isNight);
}

void IngameMenu_DarkModeButton::ToggleDarkMode() {
  SoundExt::PlaySound(SoundController::I->CLICK_01);
  SoundController::SetIsNightMode(!SoundController::IsNightMode());
}
