/*
 * Keeps the index of the one try that is still open and, once it ends, books it in the player's
 * total and in the level's own play count.
 */
#include "player/levels/LevelTries.h"

#include <utility>

#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"

static constexpr int NO_TRY = -1;
static int levelOfTry = NO_TRY;  // the index of the level whose present try isn't counted yet

void LevelTries::Begin(int levelIndex) { levelOfTry = levelIndex; }
void LevelTries::BeginUncounted() { levelOfTry = NO_TRY; }

void LevelTries::Count() {
  // Cleared before counting, so a second call finds NO_TRY and counts nothing.
  const int level = std::exchange(levelOfTry, NO_TRY);
  if (level != NO_TRY) CountOfLastRun(level);
}

void LevelTries::CountOfLastRun(int levelIndex) {
  GameData::I->SetLevelTryCount(GameData::I->LevelTryCount() + 1);
  LevelUnlockData::I->BookPlay(levelIndex);
}

// With 2 plays booked, the third try gives 2 + 1 while it is open and 3 + 0 once counted.
int LevelTries::Number(int levelIndex) {
  const bool isBeingTried = levelIndex == levelOfTry;
  return LevelUnlockData::I->GetPlayCount(levelIndex) + (isBeingTried ? 1 : 0);
}
