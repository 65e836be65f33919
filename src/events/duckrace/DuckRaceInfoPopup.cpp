// DuckRaceInfoPopup.cpp: the invitation to a duck race.
#include "events/duckrace/DuckRaceInfoPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/duckrace/DuckRaceManager.h"
#include "events/duckrace/DuckRacePopup.h"
#include "framework/menus/BaseMenu.h"
#include "level/session/LevelStatus.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "startup/GameManager.h"

FIELDS_OF(DuckRaceInfoPopup, timeBoard, text, txtStage, play, prize)
METHODS_OF(DuckRaceInfoPopup, OnPlay)
eDynamicEventType DuckRaceInfoPopup::eventType() const { return DuckRaceManager::TYPE; }

// The number of the race that the player is in. `totalWinCount` counts a race as soon as the player's duck has arrived, but
// the next race comes only after the prize.
void DuckRaceInfoPopup::ShowStage(Label& text) {
  const DuckRaceManager& race = *DuckRaceManager::I;
  const int stage = race.HasPrize() ? race.saveData.totalWinCount : race.saveData.totalWinCount + 1;
  text.SetTerm("DuckRaceStage_Name", {{"Stage", std::to_string(stage)}});
}

void DuckRaceInfoPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  const DuckRaceManager& race = *DuckRaceManager::I;
  UpdateUI();
  ShowStage(*txtStage);
  const std::vector<PrimitiveRewardInfo> firstPrize = race.GetPrize(0);
  GlobalRewards::Items items;
  GlobalRewards::UpdateRewardItemChest(firstPrize, items, prize, {.minXSize = 440});
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(firstPrize[i]);
}

void DuckRaceInfoPopup::UpdateUI() {
  const DuckRaceManager& race = *DuckRaceManager::I;
  race.ShowTimeOn(*timeBoard);
  const bool canStart = !race.IsRunning() && race.HasTimeForRace();
  text->SetTerm(race.IsRunning() || canStart ? "DuckRaceText_Name" : "DuckRaceLate_Name");
  play->GetInChildren<Label>()->SetTerm(canStart ? "DuckRaceStart_Name" : "Continue_Name");
}

void DuckRaceInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void DuckRaceInfoPopup::OnPlay() {
  if (DuckRaceManager::I->IsRunning()) return HandleSafeChoice();
  if (!GameManager::CheckNetwork()) return;  // No win would move the duck.
  BaseMenu::Hide(identifier, {.onComplete = [] {
    DuckRaceManager::I->StartRace();
    if (DuckRaceManager::I->IsRunning()) BaseMenu::Show(DuckRacePopup::identifier);
  }});
}

void DuckRaceInfoPopup::ShowNext() {
  const LevelStatus& session = LevelStatus::Now();
  const bool isAfterLevel = session.isLevelLoaded() && session.IsEnd();
  const bool isRightMoment = MainMenu::IsHomeInFront() || isAfterLevel;
  const bool canStart = DuckRaceManager::I->HasTimeForRace() && !DuckRaceManager::I->IsRunning();
  if (isRightMoment && canStart) BaseMenu::Show(identifier);
}

// Other ducks may have won while the game was closed. Until the player has seen that, no new race begins, and won levels
// count for none.
int DuckRaceInfoPopup::PriorityAtHome() {
  const DuckRaceManager& race = *DuckRaceManager::I;
  if (!race.HasDataDLC()) return 0;
  if (race.HasLost() && race.HasTimeForRace()) return HomeStep::LOST_RACE;
  return race.CanShowInfoPopup() ? 1 : 0;
}

Routine DuckRaceInfoPopup::CRShowAtHome() {
  if (DuckRaceManager::I->HasLost()) return Home::CRWaitToShowPopup(DuckRacePopup::identifier);
  return Home::CRWaitToShowCounted(identifier);
}
