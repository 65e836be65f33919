// PopupDetour.h: from a popup to another one and back: it makes room, and comes back when the player has closed what was opened
// instead, unless that has led him on, as into a level. Coming back it is as it was: see MenuAgain.h.
//
//   PopupDetour::Go(this, [] { BaseMenu::Show("Popup/QuestPopup"); });
//
// From a widget inside of it: PopupDetour::Go(GetInParents<BaseUIMenu>(), …).
#pragma once
#include "engine/core/Event.h"

class BaseUIMenu;

namespace PopupDetour {
void Go(BaseUIMenu* from, Action<> open);
// One of them is still to come back: what opens by itself waits for it.
bool IsAway();
// He has tapped "Play": of all that he has left none comes back; in a level only the first one, which is the level's own.
void PlayOn(bool isInLevel);
}
