#include "gameplay/session/LevelStop.h"

#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"

Routine LevelSeconds(float seconds) {
  while (seconds > 0) {
    co_await NextFrame();
    if (!RollixController::I->IsStopped()) seconds -= CoreGameTime::deltaTime();
  }
}

LevelStop::LevelStop(eStop what) : what(what), level(currentLevel) { counts[int(what)]++; }

LevelStop& LevelStop::operator=(LevelStop&& other) noexcept {
  std::swap(what, other.what);
  std::swap(level, other.level);
  if (this != &other) other.LetGo();
  return *this;
}

LevelStop::~LevelStop() { LetGo(); }

void LevelStop::LetGo() {
  if (level == currentLevel) counts[int(what)]--;
  level = 0;
}

void LevelStop::ForgetAll() {
  currentLevel++;
  for (int& count : counts) count = 0;
}
