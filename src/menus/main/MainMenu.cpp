#include "menus/main/MainMenu.h"

#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/popups/SettingPopup.h"
#include "startup/GameManager.h"
#include "startup/records/GameData.h"

FIELDS_OF(MainMenu, area, TextTotalStars, coinText)
METHODS_OF(MainMenu, OnButtonSettingClicked)

void MainMenu::Return(bool isScroll, bool hasStarAnim) {
  MenuParams parameters;
  if (isScroll || hasStarAnim) parameters = {GameManager::CurrentLevel, isScroll, hasStarAnim};
  auto* menu = dynamic_cast<MainMenu*>(CanvasManager::Push(identifier, parameters));
  if (menu) menu->UpdateAvatarItem();
}

void MainMenu::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  area->UpdateUI();
  ShowCoins();
  TextTotalStars->SetText(Text::Format("{0:N0}", GameData::I->GetStar()));
  if (preloadFinished) SoundController::I->PlayMusicLoop(GameData::I->MaxLevelPlayed());
}

Task<> MainMenu::Preload() {
  co_await NextFrame();
  preloadFinished = true;
}

void MainMenu::ShowCoins() { coinText->SetText(Text::Format("{0:N0}", GameData::I->Coin())); }
void MainMenu::OnEnable() { GameData::OnCoinChanged.Add(this, &MainMenu::ShowCoins); }
void MainMenu::OnDisable() { GameData::OnCoinChanged.Remove(this, &MainMenu::ShowCoins); }

void MainMenu::OnButtonSettingClicked() { BaseMenu::Show(SettingPopup::identifier); }
