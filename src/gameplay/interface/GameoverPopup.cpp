#include "gameplay/interface/GameoverPopup.h"

#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(GameoverPopup, titleText, levelContentText)
METHODS_OF(GameoverPopup, OnButtonRetryClick, OnButtonQuitClick)

void GameoverPopup::Init(const MenuParams&) {
  const RollixController* session = RollixController::I;
  titleText->SetTerm("LevelNumber", {{"LevelView", std::to_string(session->LevelIndex)}});
  levelContentText->SetTerm("Lost_" + NameOf(session->LoseReason));
  if (SoundController::I) SoundController::I->PlaySound(eSoundInfoType::play_fail);
}

void GameoverPopup::OnButtonRetryClick() { BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::PlayAgainAfterAd("lose_replay"); }}); }

void GameoverPopup::OnButtonQuitClick() {
  RollixController::I->coinRewardAmount = 0;
  BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::BackToMainAfterAd("lose_quit"); }});
}
