// CoreGame.cpp: makes the pools of a level, and gives effects back to them.
#include "level/session/CoreGame.h"

// Creates the pools of a level when the manager awakes, seeds the chance that decides a level, and
// lets an effect go back to its pool after a delay.
ENUM_NAMES(ScoreTextType)
FIELDS_OF(GamePoolManager)
FIELDS_OF(FxAutoDespawn, delayTime)

void CoreGameRandom::Init(int seed) { Random::Session().Seed(uint64_t(seed)); }

void GamePoolManager::Awake() {
  ballPool = Pools::Create("BallPool", object);
  fxPool = Pools::Create("FxPool", object);
  otherPool = Pools::Create("OtherPool", object);
  powerPool = Pools::Create("PowerPool", object);
  uiPool = Pools::Create("UIPool", object);
}

Object* GamePoolManager::SpawnFx(const Object* original, Vec3 position) {
  Object* fx = FxPool()->Spawn(original, position);
  fx->SetLocalAngles(original->LocalAngles());
  fx->SetLocalScale(original->LocalScale());
  return fx;
}

Routine FxAutoDespawn::CRDespawn() {
  co_await Seconds(delayTime);
  // The pools may have gone during the wait, and FxPool reaches through the manager's instance, so
  // that is checked first.
  if (GamePoolManager::IsInstanceValid()) GamePoolManager::FxPool()->Despawn(object);
}
