#include "events/arena/EventArcheryArenaMain.h"

#include "events/arena/EventArcheryArenaInfoPopup.h"
#include "events/arena/EventArcheryArenaManager.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/TimeBoardItem.h"
#include "startup/GameManager.h"

FIELDS_OF(EventArcheryArenaMain)

void EventArcheryArenaMain::Awake() {
  EventMain::Awake();
  OnShown();
}

int EventArcheryArenaMain::Gained() const { return EventArcheryArenaManager::I->Score() - shownScore; }
void EventArcheryArenaMain::OnShown() { shownScore = EventArcheryArenaManager::I->Score(); }

void EventArcheryArenaMain::UpdateUI() {
  EventMain::UpdateUI();
  EventArcheryArenaManager::I->ShowTimeOn(*timeBoard);
}

void EventArcheryArenaMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (HasShowReach()) BaseMenu::Show("Popup/EventArcheryArenaLockPopup");
  else if (GameManager::CheckNetwork()) BaseMenu::Show(EventArcheryArenaInfoPopup::identifier);
}
