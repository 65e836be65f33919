#include "services/server/NoNetworkPopup.h"

#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"

FIELDS_OF(NoNetworkPopup, ButtonOk, ButtonClose)

void NoNetworkPopup::Awake() {
  ButtonOk->AddListener({this, &NoNetworkPopup::HandleSafeChoice}, true);
  ButtonClose->AddListener({this, &NoNetworkPopup::HandleSafeChoice}, true);
}

void NoNetworkPopup::HandleSafeChoice() { BaseMenu::Hide(UIIdentifier, {.callback = callback}); }
