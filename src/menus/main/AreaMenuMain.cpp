#include "menus/main/AreaMenuMain.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/PrePlayPopup.h"
#include "gameplay/session/RollixController.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/main/LevelItem.h"
#include "menus/widgets/ButtonMainBase.h"
#include "startup/GameManager.h"
#include "startup/records/GameData.h"

FIELDS_OF(AreaMenuMain, background, levelText, ButtonPlay, levels, before, buttons)
METHODS_OF(AreaMenuMain, OnPlay)

void AreaMenuMain::UpdateUI() {
  int next = GameData::I->MaxLevelPlayed();
  levelText->SetTerm("LevelNumber", {{"LevelView", std::to_string(next + 1)}});
  for (size_t i = 0; i < levels.size(); i++) levels[i]->UpdateUI(next + int(i) - before);
  ShowWorld(next);
}

// A level that can't be read keeps the world of the one before.
void AreaMenuMain::ShowWorld(int levelIndex) {
  Guarded("the next level's world", [&] {
    auto level = RollixController::I->GetLevelConfig(levelIndex);
    if (level->customBg.empty()) return;
    if (Res<Sprite> world = Resources::Load<Sprite>("MapBgs/" + level->customBg)) background->sprite = world;
  });
}

void AreaMenuMain::OnPlay() { StartLevel(GameData::I->MaxLevelPlayed() + 1); }

void AreaMenuMain::OnLevelItemClick(int levelIndex) {
  GameData::I->SetCurrentLevel(levelIndex);
  BaseMenu::Show(PrePlayPopup::identifier, MenuParams::Empty());
}

void AreaMenuMain::StartLevel(int level) {
  RollixController::I->LevelIndex = level;
  GameManager::I->StartGame(false, 0.8f);
}

void AreaMenuMain::ShowButtons() {
  for (const Ref<ButtonMainBase>& button : buttons) {
    bool shown = button->CanShow();
    button->SetActive(shown);
    if (shown) button->UpdateUI();
  }
}

void AreaMenuMain::OnEnable() {
  BaseDynamicEvent::OnAvailableChanged.AddOnce(this, &AreaMenuMain::ShowButtons);
  ShowButtons();
  ButtonPlay->SetLocalScale(0.7f);
  Tweens::Scale(ButtonPlay, 1, 0.35f).SetEase(eEase::OutBack);
  Tweens::Scale(ButtonPlay, 1.05f, 0.9f).SetEase(eEase::InOutSine).SetDelay(0.35f).SetLoops(-1, eLoopType::Yoyo);
}

void AreaMenuMain::OnDisable() {
  BaseDynamicEvent::OnAvailableChanged.Remove(this, &AreaMenuMain::ShowButtons);
  Tweens::Kill(ButtonPlay.Get());
}
