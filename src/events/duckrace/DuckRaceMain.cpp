// DuckRaceMain.cpp: the button and the tag of the duck race.
#include "events/duckrace/DuckRaceMain.h"

#include "events/duckrace/DuckRaceInfoPopup.h"
#include "events/duckrace/DuckRaceManager.h"
#include "events/duckrace/DuckRacePopup.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "startup/GameManager.h"

// Opens the race from the home button and from the tag, both through ShowRace. That function needs
// the network and picks the popup by whether a race is running, which includes one that is decided
// but not yet closed.
FIELDS_OF(DuckRaceMain)
FIELDS_OF(HashTagsEventTopRacer)
eDynamicEventType DuckRaceMain::eventType() const { return DuckRaceManager::TYPE; }
eDynamicEventType HashTagsEventTopRacer::eventType() const { return DuckRaceManager::TYPE; }

static void ShowRace() {
  if (GameManager::CheckNetwork())
    BaseMenu::Show(DuckRaceManager::I->IsRunning() ? DuckRacePopup::identifier : DuckRaceInfoPopup::identifier);
}

int DuckRaceMain::Score() const { return DuckRaceManager::I->Score(); }
std::string DuckRaceMain::Round() const { return ScoreMain::Round() + "/" + std::to_string(DuckRaceManager::I->saveData.numMatch); }

void DuckRaceMain::UpdateUI() {
  ScoreMain::UpdateUI();
  // Comes after the base update, so that a decided race reads as finished even while the event
  // goes on.
  DuckRaceManager::I->ShowRaceTimeOn(*timeBoard);
}

void DuckRaceMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  // While HasShowReach holds, a tap leads to the lock popup and ShowRace isn't reached.
  if (HasShowReach()) BaseMenu::Show("Popup/EventTopRacerLockPopup");
  else ShowRace();
}

void HashTagsEventTopRacer::UpdateUI() {
  HashTagsBase::UpdateUI();
  DuckRaceManager::I->ShowRaceTimeOn(*timeBoard);
}
void HashTagsEventTopRacer::Open() { ShowRace(); }
