// Away.h: notices that the player has left the computer, though the game's window is still open in front of all others.
#pragma once

#include <SDL_events.h>

namespace Away {
// Gets every event of the window.
void Take(const SDL_Event& event);
// True while the screen is locked or dark, so that nobody can see the window.
bool IsScreenLocked();
// True while another program has taken the keyboard from all windows, and in the first frame after the computer has slept. To be
// asked once a frame.
bool Now();
}  // namespace Away
