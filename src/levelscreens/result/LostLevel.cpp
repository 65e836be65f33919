#include "levelscreens/result/LostLevel.h"

#include "engine/files/Preferences.h"
#include "level/difficulty/DifficultyController.h"
#include "level/session/RollixController.h"
#include "player/GameData.h"
#include "player/levels/LevelTries.h"
#include "player/levels/LevelUnlockData.h"
#include "player/levels/PaidHelp.h"

// The level has been tried, so the next try isn't the first one. This is saved now, since the player may close the game.
static void SaveTry() {
  LevelUnlockData::I->Save();
  Preferences::FlushSoon();
}

void LostLevel::Book(PuzzleState::ePlayingMode playedIn) {
  PaidHelp::I->GiveBack();
  RollixController* session = RollixController::I;
  const bool countsAsLost = playedIn == PuzzleState::ePlayingMode::Normal && session->levelMode != LevelMode::Pvp;
  if (!countsAsLost) return;
  session->UpdatePlayStreakOnLose();
  GameData::I->UpdateStreakWinLose(session->LevelIndex - 1, false);
  LevelTries::Count();
  SaveTry();
}

void LostLevel::BookOfLastRun(int level) {
  DifficultyController::I->UpdateStreakOnLose();
  GameData::I->UpdateStreakWinLose(level - 1, false);
  LevelTries::CountOfLastRun(level - 1);
  SaveTry();
}
