// LevelStop.cpp: counts for each thing how many objects hold it. Objects of earlier levels don't count any more.
#include "level/session/LevelStop.h"

#include <cassert>

#include "level/boosters/BoosterAtWork.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelStatus.h"

Routine LevelSeconds(float seconds) {
  while (seconds > 0) {
    co_await NextFrame();
    if (!LevelStatus::Now().IsStopped()) seconds -= CoreGameTime::deltaTime();
  }
}

int LevelHold::counts[STOPS + BoosterAtWork::PLACES] = {};

LevelHold::LevelHold(int what) : what(what), level(currentLevel) {
  assert(what >= 0 && what < int(std::size(counts)));
  counts[what]++;
}

LevelHold& LevelHold::operator=(LevelHold&& other) noexcept {
  if (this == &other) return *this;
  LetGo();
  what = other.what;
  level = other.level;
  other.level = 0;  // The hold is this object's now.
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
