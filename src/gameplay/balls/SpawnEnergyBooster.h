// SpawnEnergyBooster.h: brings power balls onto the chains: those that the player takes into the level, and one for each combo
// of a shot.
#pragma once
#include "config/BoosterType.h"
#include "framework/core/Singleton.h"

class BallController;
class PathController;
enum class BallStyle : int;

class SpawnEnergyBooster : public SingletonMono<SpawnEnergyBooster> {
  FIELDS(SpawnEnergyBooster)
  // Of the next start: those that RandomPowwerManager reserved, those of a streak, and one of each kind that is free for a while.
  static inline int ColorBallAmount = 0, BoomerangAmount = 0, RocketBallAmount = 0;
  static inline Event<BoosterType> OnEnergyBoosterSpawned;  // a kind has its places

  // ---- How a new ball pops up
  float overshoot = 16;
  float appearTime = 1;
  float PowerScaleStart = 0.5f;
  Ref<Object> comboFx;  // flies from the combo to its ball

  // ---- For trials
  bool enableTest = false;  // the next start has these
  int spawnRocketAmount = 0, spawnThunderBoltAmount = 0, spawnColorBrushAmount = 0;

  bool spawnPowerOnCombo = true;
  int comboCount = 0;  // since the last shot
  bool isUnlockedPowerThunder = false, isUnlockedPowerRocket = false, isUnlockedPowerColours = false;

  // A switch of developers that is kept.
  static bool SpawnPowerOnCombo();
  static void SetSpawnPowerOnCombo(bool on);
  void EnableSpawnPowerOnCombo() { spawnPowerOnCombo = true; }
  void DisableSpawnPowerOnCombo() { spawnPowerOnCombo = false; }

  static bool IsSpawnPower() { return ColorBallAmount > 0 || BoomerangAmount > 0 || RocketBallAmount > 0; }
  static bool IsBoosterUnlocked(BoosterType type);
  // Gives each power of this start a ball of the chain, and has them fly in.
  void SpawnPowers();
  // Puts a power ball right before this one. None when that has left its path.
  BallController* SpawnBall(BallController* ballController, BallStyle style);
  // What this combo of the shot brings; None when it is locked, or there were too many.
  BallStyle GetBallStyleOnCombo() const;

  void OnEnable() override;

 private:
  void OnLevelLoaded();
  void OnStartPushDone();
  void OnPathCombo(PathController* path, Vec3 comboPos);
  static void FlyTo(Object* light, Ref<BallController> power);
  void OnShoot() { comboCount = 0; }
  Routine DelaySpawnPowers();
};
