// OnlyTopPopup.h: a mode in which only the top popup is shown, and those below it are hidden until it closes. CanvasManager::Init
// can switch it on. This game doesn't: its popups lie above each other.
#pragma once

class BaseUIMenu;
class Object;

namespace OnlyTopPopup {
void SwitchOn(bool isOn);
// This object is shown while any popup is open.
void SetBackground(Object* object);

// CanvasManager calls these. `below` is the popup that lies directly below the top one; null if there is none.
void OnOpened(BaseUIMenu* below);
void OnTopCloses(BaseUIMenu* below);
void OnAllClosed();
// The top popup begins to hide, so the one below it is shown already.
void OnTopBeginsToHide(BaseUIMenu* below);
}  // namespace OnlyTopPopup
