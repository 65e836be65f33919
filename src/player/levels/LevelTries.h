// LevelTries.h: counts how often the player has tried each level of the map. A try counts when the level is won, lost or left.
// So a player whose game is closed during a level loses nothing: the next try is still the first one.
#pragma once

namespace LevelTries {
// The player begins this level. The try of the level before doesn't count any more if it hasn't been counted yet.
void Begin(int levelIndex);
// The player begins a match, a challenge or another level whose tries nobody counts.
void BeginUncounted();
// The level is won, lost or left. Only the first call for a try counts it.
void Count();
// The last run of the game has ended with a loss that only this run finds. See UndecidedLoss.
void CountOfLastRun(int levelIndex);
// How often the player has tried this level, with the try that goes on now.
int Number(int levelIndex);
}  // namespace LevelTries
