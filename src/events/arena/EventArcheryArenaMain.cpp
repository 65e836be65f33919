#include "events/arena/EventArcheryArenaMain.h"

#include "events/arena/EventArcheryArenaInfoPopup.h"
#include "events/arena/EventArcheryArenaManager.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/TimeBoardItem.h"
#include "startup/GameManager.h"

FIELDS_OF(EventArcheryArenaMain)

void EventArcheryArenaMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  EventArcheryArenaManager::I->ShowTimeOn(*timeBoard);
}

void EventArcheryArenaMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (HasShowReach()) BaseMenu::Show("Popup/EventArcheryArenaLockPopup");
  else if (GameManager::CheckNetwork()) BaseMenu::Show(EventArcheryArenaInfoPopup::identifier);
}
