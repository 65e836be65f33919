/*
 * Writes the level at which the event opens, taken from its gate in the remote configuration, on
 * the label inside `yes`; the safe choice just closes the popup.
 */
#include "menus/widgets/EventLockPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "liveops/EventRemoteConfigManager.h"

FIELDS_OF(EventLockPopup, eventType, yes)

void EventLockPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  std::string level = std::to_string(EventRemoteConfigManager::I->GateOf(eventType).unlock);
  yes->GetInChildren<Label>()->SetTerm("LevelNumber", {{"LevelView", level}});
}

void EventLockPopup::HandleSafeChoice() { BaseMenu::Hide(UIIdentifier); }
