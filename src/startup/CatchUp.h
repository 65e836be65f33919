// CatchUp.h: brings the game up to date when a new day begins, and when the player comes back to a game that was in the
// background, perhaps for days.
#pragma once
#include "engine/routines/Routine.h"

namespace CatchUp {
// Begins the day as soon as the server has told which one it is. From then on, each new day asks the server for news.
Routine CRBeginDay();
// Call it before the player can tap anything.
void AfterAbsence(double secondsAway);
}  // namespace CatchUp
