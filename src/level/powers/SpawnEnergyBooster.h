// SpawnEnergyBooster.h: brings power balls into the chains. ("Energy boosters" are powers.) It has two occasions:
//
//   the start of a level   The player takes powers along: from a streak, from the stock, or free for a while.
//   combos                 Each of the first three combos of a shot brings one. See SpawnEnergyBooster.Combos.cpp.
#pragma once
#include "config/BoosterType.h"
#include "framework/core/Singleton.h"

class BallController;
class PathController;
enum class BallStyle : int;

class SpawnEnergyBooster : public SingletonMono<SpawnEnergyBooster> {
  FIELDS(SpawnEnergyBooster)

  // ---- The start of a level
  // How many powers of each kind the level begins with. They are worked out when it is loaded, and 0 once SpawnPowers has
  // chosen their places.
  static inline int ColorBallAmount = 0, BoomerangAmount = 0, RocketBallAmount = 0;
  static bool IsSpawnPower() { return ColorBallAmount > 0 || BoomerangAmount > 0 || RocketBallAmount > 0; }
  // Until the powers that the level begins with are in the chains, the level doesn't go on, and takes no touches.
  static void WaitForPowers();
  // Chooses a ball for each power that the level begins with. StreakStartLevel then lets the powers fly there.
  void SpawnPowers();
  static inline Event<BoosterType> OnEnergyBoosterSpawned;  // The powers of this kind have got their places in the chains.
  // For testers: the next level begins with these numbers of powers.
  bool enableTest = false;
  int spawnRocketAmount = 0;       // These are colours balls, in spite of the name.
  int spawnThunderBoltAmount = 0;
  int spawnColorBrushAmount = 0;   // And these are rocket balls.

  // ---- Combos
  int comboCount = 0;  // since the last shot
  bool isUnlockedPowerThunder = false, isUnlockedPowerRocket = false, isUnlockedPowerColours = false;  // in this level
  // The power for the latest combo; None if it is still locked, or there were more than three combos.
  BallStyle GetBallStyleOnCombo() const;
  // In a test play, designers can switch off the powers for combos. The device remembers what they chose last.
  static bool SpawnPowerOnCombo();
  static void SetSpawnPowerOnCombo(bool on);
  // What holds now. Only a test play takes it from the device.
  bool spawnPowerOnCombo = true;
  void EnableSpawnPowerOnCombo() { spawnPowerOnCombo = true; }
  void DisableSpawnPowerOnCombo() { spawnPowerOnCombo = false; }

  // ---- A power ball comes into a chain
  float overshoot = 16;          // how far it grows beyond its size as it pops up
  float appearTime = 1;          // seconds
  float PowerScaleStart = 0.5f;  // its size at first
  Ref<Object> comboFx;           // a light that flies from the combo to its power ball
  // Puts a power ball into the chain, right in front of this ball. Returns null if this ball has left its chain.
  BallController* SpawnBall(BallController* behind, BallStyle style);

  static bool IsBoosterUnlocked(BoosterType type);  // in this level

  void OnEnable() override;

 private:
  void OnLevelLoaded();
  // The start of a level
  void CountPowers();
  void OnStartPushDone();
  Routine DelaySpawnPowers();
  // Combos
  void BeginCombos();
  void OnShoot() { comboCount = 0; }
  void OnPathCombo(PathController* path, Vec3 comboPos);
  static void LeadLight(Object* light, Ref<BallController> power);

  void PopUp(BallController* ball);
};
