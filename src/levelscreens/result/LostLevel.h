// LostLevel.h: books what a lost level costs the player: a row of wins ends, the next try isn't the first one any more, and the
// next levels become easier. Its twin is WonLevel.h.
#pragma once
#include "player/levels/PuzzleState.h"

namespace LostLevel {
// The player has lost the running level, or has left it. What was paid for and hasn't helped yet comes back.
void Book(PuzzleState::ePlayingMode playedIn);
// The player has closed the game instead of deciding whether to go on with the level of this number. This run of the game
// finds the loss: see UndecidedLoss. (GameManager gives back what was paid at each start.)
void BookOfLastRun(int level);
}  // namespace LostLevel
