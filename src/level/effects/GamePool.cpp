// GamePool.cpp: makes the pools when the level's scene begins.
#include "level/effects/GamePool.h"

FIELDS_OF(GamePool)

void GamePool::Awake() {
  pool = Pools::Create("ball1", object);
  scorePool = Pools::Create("scorePool1", object);
  emptyNotificationPool = Pools::Create("emptyNotificationPool1", object);
  effectPool = Pools::Create("effectPool1", object);
}
