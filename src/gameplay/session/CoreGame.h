// CoreGame.h: small things that all in-level code shares: chance, time, layers, pools.
#pragma once
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/scene/Pool.h"
#include "framework/core/Singleton.h"
#include "gameplay/session/CoreGameLayer.h"

// Chance inside a level. After Init with a seed, the same draws in the same order give the same level.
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
// For looks. After an hour it is too coarse for what decides a level's course, which asks the Clock.
inline float time() { return float(Clock::Time()); }
}  // namespace CoreGameTime

class GamePoolManager : public SingletonMono<GamePoolManager> {
  FIELDS(GamePoolManager)
  static Pool* BallPool() { return I->ballPool; }    // balls and their holders
  static Pool* FxPool() { return I->fxPool; }        // effects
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
