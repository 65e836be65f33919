// IngameMenu_DarkModeButton.cpp: shows whether the night mode is on, and switches it.
#include "levelscreens/hud/IngameMenu_DarkModeButton.h"

#include "framework/sound/SoundController.h"
#include "startup/GameManager.h"

// Shows one of two looks for the night mode and flips the mode on a tap. ToggleDarkMode only
// changes the setting. The looks change in Show, which runs on OnNightModeChanged and once in
// OnEnable.
FIELDS_OF(IngameMenu_DarkModeButton, darkModeObject, lightModeObject)
METHODS_OF(IngameMenu_DarkModeButton, ToggleDarkMode)

void IngameMenu_DarkModeButton::OnEnable() {
  Listen(SoundController::OnNightModeChanged, &IngameMenu_DarkModeButton::Show);
  Show(SoundController::IsNightMode());
}

// Without hasShowNight both looks are off, whatever the setting says.
void IngameMenu_DarkModeButton::Show(bool isNight) {
  const bool hasNightMode = GameManager::I->hasShowNight;
  darkModeObject->SetActive(hasNightMode && isNight);
  lightModeObject->SetActive(hasNightMode && !isNight);
}

void IngameMenu_DarkModeButton::ToggleDarkMode() {
  SoundExt::PlaySound(SoundController::I->CLICK_01);
  SoundController::SetIsNightMode(!SoundController::IsNightMode());
}
