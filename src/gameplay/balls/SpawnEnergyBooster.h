// SpawnEnergyBooster.h: brings power balls into the chains: at the start of a level those that the player takes along, and
// during the level one for each of the first three combos of a shot. The second job is in SpawnEnergyBooster.Combos.cpp.
#pragma once
#include "config/BoosterType.h"
#include "framework/core/Singleton.h"

class BallController;
class PathController;
enum class BallStyle : int;

class SpawnEnergyBooster : public SingletonMono<SpawnEnergyBooster> {
  FIELDS(SpawnEnergyBooster)
  // How many powers of each kind the level begins with: those that RandomPowwerManager has noted, and one of each kind that
  // is free for the player for a while.
  static inline int ColorBallAmount = 0, BoomerangAmount = 0, RocketBallAmount = 0;
  static inline Event<BoosterType> OnEnergyBoosterSpawned;  // The powers of this kind have got their places in the chains.

  // ---- How a new power ball pops up
  float overshoot = 16;
  float appearTime = 1;  // seconds
  float PowerScaleStart = 0.5f;
  Ref<Object> comboFx;  // a light that flies from the combo to its power ball

  // ---- For testers
  // The next level begins with these numbers of colours balls, thunder balls and rocket balls, in this order. (The names of
  // the first and the last one are swapped.)
  bool enableTest = false;
  int spawnRocketAmount = 0, spawnThunderBoltAmount = 0, spawnColorBrushAmount = 0;

  // ---- Combos
  bool spawnPowerOnCombo = true;  // until the game ends. SpawnPowerOnCombo, below, is what the device remembers.
  int comboCount = 0;             // since the last shot
  bool isUnlockedPowerThunder = false, isUnlockedPowerRocket = false, isUnlockedPowerColours = false;

  // Testers can switch off the powers for combos. The device remembers it.
  static bool SpawnPowerOnCombo();
  static void SetSpawnPowerOnCombo(bool on);
  // The same until the game ends.
  void EnableSpawnPowerOnCombo() { spawnPowerOnCombo = true; }
  void DisableSpawnPowerOnCombo() { spawnPowerOnCombo = false; }

  static bool IsSpawnPower() { return ColorBallAmount > 0 || BoomerangAmount > 0 || RocketBallAmount > 0; }
  static bool IsBoosterUnlocked(BoosterType type);  // in this level
  // Until the powers that the level begins with are in the chains, the level doesn't go on, and takes no touches.
  static void WaitForPowers();
  // Chooses a ball for each power that the level begins with. StreakStartLevel then lets the powers fly there.
  void SpawnPowers();
  // Puts a power ball into the chain, right in front of this ball. Returns null if this ball has left its chain.
  BallController* SpawnBall(BallController* behind, BallStyle style);
  // The power for the latest combo; None if it is still locked, or there were more than three combos.
  BallStyle GetBallStyleOnCombo() const;

  void OnEnable() override;

 private:
  void OnLevelLoaded();
  void OnStartPushDone();
  Routine DelaySpawnPowers();
  void OnShoot() { comboCount = 0; }
  void OnPathCombo(PathController* path, Vec3 comboPos);
  void PopUp(BallController* ball);
  static void LeadLight(Object* light, Ref<BallController> power);
};
