// ChestChaseButtonMain.cpp: the button and the tag of the chest chase, and the time that both show.
#include "events/chestchase/ChestChaseButtonMain.h"

#include "events/chestchase/ChestChaseManager.h"
#include "events/chestchase/ChestChasePopups.h"
#include "menus/eventbase/TimeBoardItem.h"

// The button and the tag open the same popup and take their time from the same function, ShowTime,
// so they can't disagree. The button also listens to the manager and redraws itself when the hunt
// changes state.
FIELDS_OF(ChestChaseButtonMain)
FIELDS_OF(HashTagsChestChase)
eDynamicEventType ChestChaseButtonMain::eventType() const { return ChestChaseManager::TYPE; }
eDynamicEventType HashTagsChestChase::eventType() const { return ChestChaseManager::TYPE; }

static void ShowTime(TimeBoardItem& board) {
  const ChestChaseManager& chase = *ChestChaseManager::I;
  // The end of a hunt is a time of the stopwatch and not a date, so the board needs the call that
  // matches.
  if (chase.IsActive() && chase.IsAvailable()) board.SetTimeOfStopwatch(chase.EndOfHunt());
  else board.SetFinished();
}

void ChestChaseButtonMain::Awake() {
  ButtonMainBase::Awake();
  ChestChaseManager::OnCurEventStateChanged.Add(this, &ChestChaseButtonMain::OnStateChanged);
}
void ChestChaseButtonMain::OnStateChanged() {
  // The listener stays on while the button is hidden; drawing is then skipped.
  if (ActiveInTree()) UpdateUI();
}

void ChestChaseButtonMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  ShowTime(*timeBoard);
}

void ChestChaseButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (CheckPictures()) ChestChaseInfoPopup::Open();
}

void HashTagsChestChase::UpdateUI() {
  HashTagsBase::UpdateUI();
  ShowTime(*timeBoard);
}
void HashTagsChestChase::Open() { ChestChaseInfoPopup::Open(); }
