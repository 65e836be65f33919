#include "gameplay/interface/ShowPopupController.h"

#include "framework/ui/BaseMenu.h"
#include "gameplay/session/RollixController.h"

ShowPopupController::ShowPopupController() { RollixController::OnWin.Add(this, &ShowPopupController::ShowWin); }

bool ShowPopupController::ShowLose() {
  RollixController* session = RollixController::I;
  bool atHole = session->LoseReason == eLoseReason::UpToTheHole;
  bool& offered = atHole ? hasShowRevivePopup : hasShowOutOfBallPopup;
  if (!offered && session->LoseReason != eLoseReason::OutOfTime) {
    offered = true;
    BaseMenu::Show("Popup/OutOfMovePopup", {atHole});
    return false;
  }
  ShowGameover();
  return true;
}

void ShowPopupController::ShowGameover() {
  showLosePopup = true;
  RollixController::I->UpdatePlayStreakOnLose();
  RollixController::OnLose();
  BaseMenu::Show("Popup/GameoverPopup");
}

void ShowPopupController::ShowWin() { BaseMenu::Show("Popup/CompletePopup"); }
