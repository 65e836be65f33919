// PopupDetour.h: leads from one popup to another one and back. The first popup closes, and opens again when the player has
// closed the other one. It doesn't come back if the player has gone on from there, for example into a level. When it comes
// back it looks as before: see MenuAgain.h.
//
//   PopupDetour::Go(this, [] { BaseMenu::Show("Popup/QuestPopup"); });
//
// A widget within the popup calls PopupDetour::Go(GetInParents<BaseUIMenu>(), …).
#pragma once
#include "engine/core/Event.h"

class BaseUIMenu;

namespace PopupDetour {
// Closes `from`, then calls `open`. Does nothing if `from` is closing already. Without `from` it only calls `open`.
void Go(BaseUIMenu* from, Action<> open);
// Is any popup still to come back? Whatever opens by itself must wait until then.
bool IsAway();
// The player has tapped on "Play", so no popup comes back. In a level the first one does: it is the level's own popup, which
// leads on.
void PlayOn(bool isInLevel);
}
