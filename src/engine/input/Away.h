// Away.h: tells when the player has left a computer whose window keeps the focus.
#pragma once

union SDL_Event;

namespace Away {
void Take(const SDL_Event& event);
// Behind a locked screen, or back in this frame from a computer's sleep. Asked once a frame.
bool Now();
}  // namespace Away
