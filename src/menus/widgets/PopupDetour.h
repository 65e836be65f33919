// PopupDetour.h: from a popup to another one and back: the first one hides, and returns when the player has closed what was opened
// instead, unless that has led him on.
//
//   PopupDetour::Go(Do(this, [] { BaseMenu::Show("Popup/QuestPopup"); }));
#pragma once
#include "engine/core/Event.h"

namespace PopupDetour {
void Go(Action<> open);
}
