// WindowEvents.h: tells Input what the player does with the game's window, and lets the game stand still while nobody can see
// it. The library SDL hears of all that from the system.
#pragma once
#include "engine/input/Input.h"

// None of these does anything without a window.
namespace WindowEvents {
// To be called at the start of each frame. While the window is hidden, this doesn't return.
void Read();
// The player wants to type. On a phone it opens the keyboard, which leaves `place` free.
void SetTextInput(bool on, const Rect& place);
}  // namespace WindowEvents
