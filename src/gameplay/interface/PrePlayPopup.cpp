#include "gameplay/interface/PrePlayPopup.h"

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/session/RollixController.h"
#include "menus/main/AreaMenuMain.h"
#include "startup/GameManager.h"
#include "startup/records/LevelUnlockData.h"

FIELDS_OF(PrePlayPopup, textLevelName, goalText, scoreText, world, star)
METHODS_OF(PrePlayPopup, OnPlay)

void PrePlayPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  if (!initParams) return;
  levelIndex = GameManager::CurrentLevel;
  const LevelUnlockData* levels = LevelUnlockData::I;
  textLevelName->SetTerm("LevelNumber", {{"LevelView", std::to_string(levelIndex + 1)}});
  ShowWhatAwaits();
  scoreText->SetTerm("BestScore", {{"Score", Text::Format("{0:N0}", levels->GetScore(levelIndex))}});
  scoreText->SetActive(levels->GetScore(levelIndex) > 0);
  for (size_t i = 0; i < star.size(); i++) star[i]->SetActive(levels->GetStar(levelIndex) > int(i));
}

// The level's world and goal. A level that can't be read keeps the picture of the one before.
void PrePlayPopup::ShowWhatAwaits() {
  goalText->SetText("");
  Guarded("the level's card", [this] {
    auto level = RollixController::I->GetLevelConfig(levelIndex);
    goalText->SetTerm("Goal_" + NameOf(level->levelTargetInfos.at(0).type));
    if (Res<Sprite> view = Resources::Load<Sprite>("Worlds/" + level->customBg + "_Title")) world->sprite = view;
  });
}

void PrePlayPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void PrePlayPopup::OnPlay() {
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [this] { AreaMenuMain::StartLevel(levelIndex + 1); })});
}
