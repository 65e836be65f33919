// DifficultyController.h: makes each level easier or harder by how many levels the player has won or lost in a row, and by
// what the player pays. It changes the speed of the chains, the danger point, the number of colors, and how often tokens
// come.
//
// All this is decided once, when a level is loaded, and saved until it is decided anew. Levels that a designer tries run as
// their records say, and change nothing here.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "gameplay/session/DifficultySettings.h"

// What was decided last. A factor of 1.1 makes chains a tenth faster.
struct DifficultySaveData {
  FIELDS(DifficultySaveData)
  int AdjustedLevelIndex = 0;  // the level for which all this was decided
  int Streak = 0;  // wins in a row, or less than 0 for losses in a row
  bool IsStepTaken = false;  // The chains have already become faster for this number of wins.
  float BallSpdPayMod = 0;  // what payers get on top: 0.1 for a tenth faster
  float BallSpdWinBase = 1, AddedWinMod = 0;  // Their sum is the factor for wins.
  float BallSpdLoseBase = 1, AddedLoseMod = 0;  // Their sum is the factor for losses.
  float NearSpeedLoseMod = 1;  // the factor for losses near the hole
  float DangerZoneOffset = 0;  // how much later on a path the danger begins, in units
  float PowerUpChance = 1;  // that tokens come when they can, from 0 to 1
  std::vector<BallStyle> RemovedColors;  // that are left out of the level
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
  void TakeBackHelp();
  void UpdateLoseSpeed();
  void UpdateDangerZone(int level);
  void UpdatePowerUpChance(int level);
  void UpdateRemovedColors(int level);
};
