/*
 * Serves two popups, whose buttons all lead to HandleSafeChoice; the callback that Init has taken
 * is handed on when the menu is hidden.
 */
#include "services/server/NoNetworkPopup.h"

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "services/server/LostConnection.h"

FIELDS_OF(NoNetworkPopup, ButtonOk, ButtonClose, text)

void NoNetworkPopup::Awake() {
  ButtonOk->AddListener({this, &NoNetworkPopup::HandleSafeChoice}, true);
  ButtonClose->AddListener({this, &NoNetworkPopup::HandleSafeChoice}, true);
}

void NoNetworkPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  // ShowEnd opens its popup under another identifier, and there the text is left as it is.
  const bool isEndOfGame = UIIdentifier != identifier;  // That text tells all players to start the game again.
  if (!isEndOfGame) text->SetTerm(LostConnection::TermOf("NoNetworkContent_Name"));
}

// UIIdentifier, not `identifier`, so that the popup that is really open gets hidden.
void NoNetworkPopup::HandleSafeChoice() { BaseMenu::Hide(UIIdentifier, {.callback = callback}); }
