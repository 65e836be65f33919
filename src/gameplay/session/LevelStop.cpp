/*
 * Holds are counted per kind in one shared table, and each carries the number of its level.
 */
#include "gameplay/session/LevelStop.h"

#include "gameplay/session/BoosterAtWork.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelStatus.h"

Routine LevelSeconds(float seconds) {
  while (seconds > 0) {
    co_await NextFrame();
    if (!LevelStatus::Now().IsStopped()) seconds -= CoreGameTime::deltaTime();
  }
}

int LevelHold::counts[STOPS + BoosterAtWork::PLACES] = {};

LevelHold::LevelHold(int what) : what(what), level(currentLevel) { counts[what]++; }

// The swap hands the old hold to other, which releases it here; the check keeps a self-move from
// dropping its own.
LevelHold& LevelHold::operator=(LevelHold&& other) noexcept {
  std::swap(what, other.what);
  std::swap(level, other.level);
  if (this != &other) other.LetGo();
  return *this;
}

void LevelHold::LetGo() {
  if (level == currentLevel) counts[what]--;
  level = 0;
}

void LevelHold::ForgetAll() {
  currentLevel++;
  for (int& count : counts) count = 0;
}
