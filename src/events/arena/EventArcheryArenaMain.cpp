// EventArcheryArenaMain.cpp: the button of the archery arena.
#include "events/arena/EventArcheryArenaMain.h"

#include "events/arena/EventArcheryArenaInfoPopup.h"
#include "events/arena/EventArcheryArenaManager.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "startup/GameManager.h"

FIELDS_OF(EventArcheryArenaMain)
eDynamicEventType EventArcheryArenaMain::eventType() const { return EventArcheryArenaManager::TYPE; }

int EventArcheryArenaMain::Score() const { return EventArcheryArenaManager::I->Score(); }

void EventArcheryArenaMain::UpdateUI() {
  ScoreMain::UpdateUI();
  // The base class updates first, then the manager fills in the time on this button's board.
  EventArcheryArenaManager::I->ShowTimeOn(*timeBoard);
}

void EventArcheryArenaMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  // Nothing opens until this check passes. The lock popup then comes before the network check and
  // so doesn't depend on it, while the arena's own popup opens only if that check succeeds.
  if (!CheckPictures()) return;
  if (HasShowReach()) BaseMenu::Show("Popup/EventArcheryArenaLockPopup");
  else if (GameManager::CheckNetwork()) BaseMenu::Show(EventArcheryArenaInfoPopup::identifier);
}
