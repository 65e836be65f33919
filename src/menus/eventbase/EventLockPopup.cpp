/*
 * Writes the level that opens the event into the popup's text at each Init, and closes the popup
 * on the safe choice.
 */
#include "menus/eventbase/EventLockPopup.h"

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/calendar/EventRemoteConfigManager.h"

FIELDS_OF(EventLockPopup, eventType, text)

void EventLockPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  text->SetValue("Level", std::to_string(EventRemoteConfigManager::I->GateOf(eventType).unlock));
}

void EventLockPopup::HandleSafeChoice() { BaseMenu::Hide(UIIdentifier); }
