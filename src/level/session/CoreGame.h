// CoreGame.h: small things that all code of a level shares: chance, time, layers and pools.
#pragma once
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/scene/Pool.h"
#include "framework/core/Singleton.h"
#include "level/session/CoreGameLayer.h"

// Chance that decides how a level goes on. After Init with a seed, the same draws in the same order give the same level, so
// a record can be played again. Looks use Random::Engine() instead, so that they never change the order of these draws.
namespace CoreGameRandom {
void Init(int seed);
inline int Range(int min, int max) { return Random::Session().Range(min, max); }
inline float Range(float min, float max) { return Random::Session().Range(min, max); }
template <class List>
auto CRandomItem(const List& list) {
  return Random::Session().Pick(list);
}
template <class List>
void CShuffle(List& list) {
  Random::Session().Shuffle(list);
}
}  // namespace CoreGameRandom

namespace CoreGameTime {
inline float deltaTime() { return Clock::DeltaTime(); }
// Only for looks. After an hour a float is too coarse for what decides a level; that asks the Clock.
inline float time() { return float(Clock::Time()); }
}  // namespace CoreGameTime

class GamePoolManager : public SingletonMono<GamePoolManager> {
  FIELDS(GamePoolManager)
  static Pool* BallPool() { return I->ballPool; }  // balls and their holders
  static Pool* FxPool() { return I->fxPool; }  // effects
  static Pool* OtherPool() { return I->otherPool; }  // paths, guns, gates, decorations, bosses
  static Pool* UI() { return I->uiPool; }
  static Pool* PowerPool() { return I->powerPool; }  // power balls

  // Turned and scaled as the template.
  static Object* SpawnFx(const Object* original, Vec3 position);

  void Awake() override;

 private:
  Ref<Pool> ballPool, fxPool, otherPool, powerPool, uiPool;
};

// FxAutoDespawn: gives its effect back after a while.
class FxAutoDespawn : public Component {
  FIELDS(FxAutoDespawn)
  float delayTime = 1;
  void OnEnable() override { StartRoutine(CRDespawn()); }
  Routine CRDespawn();
};

ENUM(ScoreTextType, number, strike, combo, powerup, endgame, gapClear, aceClear)
