// QuitPopup.cpp: the player leaves a level, after being asked.
#include "levelscreens/hud/QuitPopup.h"

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/EventCollectInfoUI.h"
#include "levelscreens/result/ShowPopupController.h"
#include "levelscreens/result/UndecidedLoss.h"
#include "liveops/LevelEventCollect.h"

// Asks whether to give up the level, and gives it up in Quit. Init chooses the words, and
// ShowStakes fits the popup to what events would lose, again whenever the stakes change. Quit is
// static because PausePopup also calls it directly, without this question.
FIELDS_OF(QuitPopup, title, text, collectInfo, height)
METHODS_OF(QuitPopup, OnQuitButtonClicked)

void QuitPopup::OnEnable() { Listen(LevelEventCollect::OnStakesChanged, &QuitPopup::ShowStakes); }

void QuitPopup::Init(const MenuParams& initParams) {
  const bool isDuel = RollixController::I->IsPvp();
  // Without a parameter the reason is QUIT. A replay has its own title, even in a duel.
  const bool isReplay = initParams.Get(0, EReason::QUIT) == EReason::REPLAY;
  std::string question = isDuel ? "QuitDuel_Name" : "QuitLevel_Name";
  if (isReplay) question = "ReplayLevel_Name";
  title->SetTerm(question);
  if (isDuel) text->SetText(LevelEventCollect::DuelWords());
  else text->SetTerm("QuitLosesLevel");
  UpdateFollowDifficult(Difficulty(), true);
  ShowStakes();
}

void QuitPopup::ShowStakes() {
  // UpdateUI has to come first: the lines below read whether collectInfo is now active and how
  // much room it takes.
  collectInfo->UpdateUI(eCollectView::AtStake);
  text->SetActive(!collectInfo->object->ActiveSelf());
  SetHeight(height + collectInfo->Room());
}

void QuitPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void QuitPopup::OnQuitButtonClicked() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = [] { Quit(); }});
}

void QuitPopup::Quit() {
  LevelEventCollect::ClearCollectInfo();
  ShowPopupController::I->isLossTold = true;
  RollixController::I->SetExit();
  ShowPopupController::I->ShowGameover(false);
  UndecidedLoss::Forget();
}
