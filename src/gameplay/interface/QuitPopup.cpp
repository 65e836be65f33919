/*
 * Warns of each thing the player would lose by leaving, one warning per tap, before the level
 * really ends. Init collects the warnings that apply, and ShowNext takes them from the back of the
 * list, so the last one added is seen first. Each tap on quit shows another until the list is
 * empty; only then does the popup close and Quit run.
 */
#include "gameplay/interface/QuitPopup.h"

#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/LevelEventCollect.h"
#include "gameplay/interface/PuzzleState.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"
#include "startup/config/GlobalInfo.h"

FIELDS_OF(QuitPopup, title, text, coinText, coinGroup, fullTrack, timedBattle)
METHODS_OF(QuitPopup, OnQuitButtonClicked)

void QuitPopup::Init(const MenuParams& initParams) {
  title->SetTerm(initParams.Get(0, EReason::QUIT) == EReason::REPLAY ? "ReplayLevel_Name" : "QuitLevel_Name");
  int coins = RollixController::I->coinRewardAmount;
  coinText->SetText(std::to_string(coins));
  UpdateFollowDifficult(Difficulty(), false);
  GlobalInfo::EventPopups lost = GlobalInfo::CheckShowEventPopupForLost();
  warnings.clear();
  if (lost.showInstantShowdown) warnings.push_back("QuitLosesDuel");
  if (lost.showStreak) warnings.push_back("QuitLosesStreak");
  if (lost.showFullFestival) warnings.push_back("QuitLosesFestival");
  // Items are mentioned only if there are no coins. With a streak and 30 coins the list is streak,
  // coins: the player reads of the coins first, then of the streak.
  if (coins > 0) warnings.push_back("QuitLosesCoins");
  else if (lost.showCollect) warnings.push_back("QuitLosesItems");
  if (warnings.empty()) warnings.push_back("QuitLosesLevel");
  ShowNext();
}

void QuitPopup::ShowNext() {
  const std::string warning = warnings.back();
  warnings.pop_back();
  text->SetTerm(warning);
  bool battles = warning == "QuitLosesDuel" && !RollixController::I->IsPvp();
  text->SetActive(warning != "QuitLosesFestival" && !battles);
  fullTrack->SetActive(warning == "QuitLosesFestival");
  timedBattle->SetActive(battles);
  coinGroup->SetActive(warning == "QuitLosesCoins");
}

void QuitPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void QuitPopup::OnQuitButtonClicked() {
  // A second tap during the closing must not start another hide, which would end the level twice.
  if (IsClosing()) return;
  if (!warnings.empty()) return ShowNext();
  BaseMenu::Hide(identifier, {.onComplete = [] { Quit(); }});
}

void QuitPopup::Quit() {
  LevelEventCollect::ClearCollectInfo();
  RollixController::I->SetExit();
  ShowPopupController::I->ShowGameover(false);
}
