// PvpController.cpp: chooses the computer's skill level for each match, and lets it play.
#include "levelscreens/duel/PvpController.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/files/Preferences.h"
#include "framework/core/PlayerPreference.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/duel/AutoPlayController.h"
#include "player/levels/TestPlay.h"

FIELDS_OF(PvpController, botLevel, winCount, loseCount)

static const PlayerPreference PLAY_COUNT("pvp_play_count");

int PvpController::playCount() const { return Preferences::GetInt(PLAY_COUNT, 0); }

void PvpController::Awake() {
  LevelEvents::OnReady.Add(this, &PvpController::OnReady);
  LevelEvents::OnWinPVP.Add(this, &PvpController::OnWinPVP);
  LevelEvents::OnLosePVP.Add(this, &PvpController::OnLosePVP);
}

void PvpController::OnReady() {
  if (!RollixController::I->IsPvp()) return;
  botLevel = GetBotLevel();
  Log::Info("Bot level = " + std::to_string(botLevel));
  AutoPlayController::I->OpponentRunAutoPlay(botLevel);
  if (!TestPlay::On()) Preferences::SetInt(PLAY_COUNT, playCount() + 1);
}

void PvpController::OnWinPVP() {
  winCount++;
  loseCount = 0;
}

void PvpController::OnLosePVP() {
  winCount = 0;
  loseCount++;
}

namespace {
// Of the numbers from 0 to 99, those below `below` give this level, unless an earlier entry of the list has them.
struct LevelChance {
  int below, level;
};

int DrawLevel(std::initializer_list<LevelChance> chances) {
  const int number = Random::Session().Range(0, 100);
  for (const LevelChance& chance : chances)
    if (number < chance.below) return chance.level;
  return 1;  // never reached, since each list ends with 100
}
}  // namespace

int PvpController::GetBotLevel() const {
  if (playCount() == 0) return DrawLevel({{70, 3}, {100, 4}});
  if (winCount == 0 && loseCount == 0) return DrawLevel({{30, 2}, {60, 3}, {90, 4}, {100, 5}});
  if (loseCount == 2 || winCount == 2) return DrawLevel({{40, 1}, {80, 2}, {100, 3}});
  if (loseCount == 1) return DrawLevel({{50, 2}, {100, 3}});
  if (loseCount > 2) return DrawLevel({{60, 1}, {90, 2}, {100, 3}});
  if (winCount == 1) return DrawLevel({{10, 3}, {60, 4}, {80, 5}, {100, 6}});
  return DrawLevel({{20, 4}, {60, 5}, {100, 6}});
}
