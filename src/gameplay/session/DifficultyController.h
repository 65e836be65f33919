// DifficultyController.h: makes each level easier or harder by how many levels the player has won or lost in a row, and by what
// the player pays. It changes the speed of the chains, the danger point, the number of colors, and how often tokens come.
//
// All this is decided once, when a level is loaded, and saved until it is decided anew. Levels that a designer tries run as their
// records say, and change nothing here.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "gameplay/balls/BallColors.h"

struct DifficultyControlRemoteConfig;

// ---- Settings. They change only levels after `unlockLevel`

struct SpeedPaymentModifier {
  FIELDS(SpeedPaymentModifier)
  eUserPaySegment userType = eUserPaySegment::Ads;
  float speedModifier = 0;  // 0.1 for a tenth faster
};
struct LoseModifier {
  FIELDS(LoseModifier)
  int loseStreak = 0;            // from so many losses in a row on
  float nearSpeed = 0;           // factor of the speed near the hole
  float ballSpeedIncrement = 0;  // below 0: slower
};
struct BallSpeedConfig {
  FIELDS(BallSpeedConfig)
  int unlockLevel = 20;
  int winStreakActiveReq = 5;  // After each so many wins in a row the chains get faster by `winIncrPercent`.
  float winIncrPercent = 0.015f;
  float maxWinPercent = 1.15f;
  float minLoseSpdMod = 0.8f;
  float winPayModInc = 0.01f;
  std::vector<SpeedPaymentModifier> payModifierList;
  std::vector<LoseModifier> loseModifierList = {{1, 1, -0.02f}, {3, 0.9f, -0.03f}, {5, 0.8f, -0.05f}};
};

struct DangerPaymentModifier {
  FIELDS(DangerPaymentModifier)
  eUserPaySegment userType = eUserPaySegment::Ads;
  int dotUnit = 0;
};
struct DangerZoneConfig {
  FIELDS(DangerZoneConfig)
  int unlockLevel = 10;
  float distancePerDot = 0.05f;
  std::vector<DangerPaymentModifier> paymentModifiers;
};

struct PowerUpConfigItem {
  FIELDS(PowerUpConfigItem)
  int loseStreak = 0;
  int spawnCount = 0;               // powers that come together
  std::vector<int> listSpawnTimes;  // at which times of a level, counted from 0
};
struct PowerUpConfig {
  FIELDS(PowerUpConfig)
  int unlockLevel = 20;
  int winStreakActiveReq = 5;
  float winStreakSpawnChance = 0.8f;
  std::vector<PowerUpConfigItem> listConfigItem;
};

struct BallColorConfig {
  FIELDS(BallColorConfig)
  int unlockLevel = 20;
  int loseStreakActiveReq = 6;
  int colorChangeCount = 1;  // how many colors are left out
};

struct DifficultySaveData {
  FIELDS(DifficultySaveData)
  int AdjustedLevelIndex = 0;
  int Streak = 0;            // wins in a row, or less than 0 for losses in a row
  bool IsStepTaken = false;  // The chains have already become faster for this number of wins.
  float BallSpdPayMod = 0;
  float BallSpdWinBase = 1;
  float AddedWinMod = 0;
  float BallSpdLoseBase = 1;
  float AddedLoseMod = 0;
  float NearSpeedLoseMod = 1;
  float DangerZoneOffset = 0;
  float PowerUpChance = 1;
  std::vector<BallStyle> RemovedColors;
};

class DifficultyController : public SingletonMono<DifficultyController>, public ISaveData {
  FIELDS(DifficultyController)
  BallSpeedConfig ballSpeedConfig;
  DangerZoneConfig dangerZoneConfig;
  PowerUpConfig powerUpConfig;
  BallColorConfig ballColorConfig;
  DifficultySaveData saveData;  // Only Set changes it, so that each change is saved.
  eUserPaySegment paySegment = eUserPaySegment::Ads;
  bool isLoadedRemoteConfig = false;
  static inline eUserPaySegment (*askPaySegment)() = nullptr;  // set by liveops, which knows the server's rules

  void Awake() override;
  void OnConfigLoaded();

  float GetBallSpeed(float baseSpeed) const;
  float GetNearSpeed(float baseSpeed) const;
  float GetDangerLength(float baseLength) const { return Current().DangerZoneOffset + baseLength; }
  const std::vector<BallStyle>& GetRemovedColors() const { return Current().RemovedColors; }
  float PowerUpChance() const { return Current().PowerUpChance; }
  int GetPowerUpSpawnCount(int spawnTimes) const;  // how many tokens come together at this time of the level, counted from 0
  int Streak() const { return saveData.Streak; }
  eUserPaySegment PaySegment() const { return paySegment; }
  // Show developers how a speed is worked out.
  std::string GetBallSpeedString(float baseSpeed) const;
  std::string GetNearSpeedString(float baseSpeed) const;

  void UpdateStreakOnWin();
  void UpdateStreakOnLose();
  void LoadConfig(const DifficultyControlRemoteConfig* remote);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  template <class T>
  void Set(T DifficultySaveData::* field, const std::type_identity_t<T>& value) {
    if (saveData.*field == value) return;
    saveData.*field = value;
    SetDataChanged();
  }
  const DifficultySaveData& Current() const;
  bool Pays() const { return paySegment >= eUserPaySegment::New_Payer; }
  void SetStreak(int streak);
  float TotalWinMod() const;
  float TotalLoseMod() const;
  void UpdatePaySegment();
  void UpdateBallSpeed(int level);
  void UpdatePaySpeed();
  void UpdateWinSpeed();
  void UpdateLoseSpeed();
  void UpdateDangerZone(int level);
  void UpdatePowerUpChance(int level);
  void UpdateRemovedColors(int level);
};
