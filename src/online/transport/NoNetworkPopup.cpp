/*
 * Both buttons end the popup in the same way: HandleSafeChoice hides it and hands its callback on
 * to BaseMenu::Hide.
 */
#include "online/transport/NoNetworkPopup.h"

#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"

FIELDS_OF(NoNetworkPopup, ButtonOk, ButtonClose)

void NoNetworkPopup::Awake() {
  ButtonOk->AddListener({this, &NoNetworkPopup::HandleSafeChoice}, true);
  ButtonClose->AddListener({this, &NoNetworkPopup::HandleSafeChoice}, true);
}

void NoNetworkPopup::HandleSafeChoice() { BaseMenu::Hide(UIIdentifier, {.callback = callback}); }
