// Away.h: tells when the player has left the computer, though the game's window is still open in front of everything.
#pragma once

union SDL_Event;

namespace Away {
void Take(const SDL_Event& event);
// The screen is locked, or dark: nobody sees the window.
bool IsScreenLocked();
// Another program has taken the keyboard from all windows, or the computer has slept until this frame. Asked once a frame.
bool Now();
}  // namespace Away
