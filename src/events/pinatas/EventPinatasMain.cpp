/*
 * Opens the piñata's popup when the button is clicked and has the manager show the time on its
 * board, each time after the base button has done its own part.
 */
#include "events/pinatas/EventPinatasMain.h"

#include "events/pinatas/EventPinatasManager.h"
#include "events/pinatas/PinatasPopup.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/TimeBoardItem.h"

FIELDS_OF(EventPinatasMain)
eDynamicEventType EventPinatasMain::eventType() const { return EventPinatasManager::TYPE; }

void EventPinatasMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(PinatasPopup::identifier);
}

void EventPinatasMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  EventPinatasManager::I->ShowTimeOn(*timeBoard);
}
