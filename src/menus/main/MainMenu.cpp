#include "menus/main/MainMenu.h"

#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/popups/SettingPopup.h"
#include "menus/widgets/CoinBar.h"
#include "startup/GameManager.h"
#include "startup/records/GameData.h"

FIELDS_OF(MainMenu, area, coinBar, TextTotalStars, ImgStarIcon)
METHODS_OF(MainMenu, OnButtonSettingClicked)

// From what the player saw last; the first time at once.
static void CountTo(const Ref<Label>& label, int& shown, int amount) {
  auto show = [label](int now) { label->SetText(Text::Format("{0:N0}", now)); };
  Tweens::Kill(label.Get());
  if (shown < 0 || shown == amount) show(amount);
  else Tweens::Value(label.Get(), shown, amount, 0.7f, show).SetDelay(0.25f).SetEase(eEase::OutQuad);
  shown = amount;
}

void MainMenu::Return(bool isScroll, bool hasStarAnim) {
  MenuParams parameters;
  if (isScroll || hasStarAnim) parameters = {GameManager::CurrentLevel, isScroll, hasStarAnim};
  auto* menu = dynamic_cast<MainMenu*>(CanvasManager::Push(identifier, parameters));
  if (menu) menu->UpdateAvatarItem();
}

void MainMenu::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  area->UpdateUI();
  ShowStars();
  if (preloadFinished) SoundController::I->PlayMusicLoop(GameData::I->MaxLevelPlayed());
}

Task<> MainMenu::Preload() {
  co_await NextFrame();
  preloadFinished = true;
}

void MainMenu::ShowStars() { CountTo(TextTotalStars, shownStars, GameData::I->GetStar()); }
void MainMenu::OnEnable() { OnUpdateStar.Add(this, &MainMenu::ShowStars); }
void MainMenu::OnDisable() { OnUpdateStar.Remove(this, &MainMenu::ShowStars); }

void MainMenu::OnButtonSettingClicked() { BaseMenu::Show(SettingPopup::identifier); }
