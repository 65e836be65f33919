#include "gameplay/interface/IngameMenu_DarkModeButton.h"

#include "framework/sound/SoundController.h"
#include "startup/GameManager.h"

FIELDS_OF(IngameMenu_DarkModeButton, darkModeObject, lightModeObject)
METHODS_OF(IngameMenu_DarkModeButton, ToggleDarkMode)

void IngameMenu_DarkModeButton::OnEnable() {
  SoundController::OnNightModeChanged.Add(this, &IngameMenu_DarkModeButton::Show);
  Show(SoundController::IsNightMode());
}
void IngameMenu_DarkModeButton::OnDisable() { SoundController::OnNightModeChanged.Remove(this, &IngameMenu_DarkModeButton::Show); }

void IngameMenu_DarkModeButton::Show(bool isNight) {
  bool hasNight = GameManager::I->hasShowNight;
  darkModeObject->SetActive(hasNight && isNight);
  lightModeObject->SetActive(hasNight && !isNight);
}

void IngameMenu_DarkModeButton::ToggleDarkMode() {
  SoundExt::PlaySound(SoundController::I->CLICK_01);
  SoundController::SetIsNightMode(!SoundController::IsNightMode());
}
