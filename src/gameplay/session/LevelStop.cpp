#include "gameplay/session/LevelStop.h"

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
