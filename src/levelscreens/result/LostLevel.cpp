#include "levelscreens/result/LostLevel.h"

#include "level/difficulty/DifficultyController.h"
#include "level/session/RollixController.h"
#include "player/GameData.h"
#include "player/levels/PaidHelp.h"

void LostLevel::Book(PuzzleState::ePlayingMode playedIn) {
  PaidHelp::I->GiveBack();
  RollixController* session = RollixController::I;
  const bool countsAsLost = playedIn == PuzzleState::ePlayingMode::Normal && session->levelMode != LevelMode::Pvp;
  if (!countsAsLost) return;
  session->UpdatePlayStreakOnLose();
  GameData::I->UpdateStreakWinLose(session->LevelIndex - 1, false);
}

void LostLevel::BookOfLastRun(int level) {
  DifficultyController::I->UpdateStreakOnLose();
  GameData::I->UpdateStreakWinLose(level - 1, false);
}
