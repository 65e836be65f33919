// HangUp.h: what happens when the terminal from which the game was started is closed, or the player logs out.
#pragma once

namespace HangUp {
// From now on the game then ends as when it is asked to, and so saves.
void EndGame();
// The game goes on after all.
void Forget();
}  // namespace HangUp
