// DifficultyController.h: makes each level easier or harder by how many levels the player has won or lost in a row, and by
// what the player pays. It changes the speed of the chains, the danger point, the number of colors, and how often tokens
// come.
//
// All this is decided once, when a level is loaded, and saved until it is decided anew (DifficultySaveData.h). Levels that a
// designer tries run as their records say, and change nothing here.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "level/difficulty/DifficultySaveData.h"
#include "level/difficulty/DifficultySettings.h"

class DifficultyController : public SingletonMono<DifficultyController>, public ISaveData {
  FIELDS(DifficultyController)
  BallSpeedConfig ballSpeedConfig;
  DangerZoneConfig dangerZoneConfig;
  PowerUpConfig powerUpConfig;
  BallColorConfig ballColorConfig;
  DifficultySaveData saveData;
  // While a recorded game is played, saveData holds its difficulty, and this the player's own, which is saved.
  std::optional<DifficultySaveData> own;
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
  const DifficultySaveData& Current() const;  // what holds for the level that is played now
  // To be called after changes, with a copy from before them.
  void SaveIfChanged(const DifficultySaveData& before);
  void SetStreak(int streak);
  float TotalWinMod() const;
  float TotalLoseMod() const;
  void UpdatePaySegment();
  void UpdateDangerZone(int level);
  void UpdatePowerUpChance(int level);
  void UpdateRemovedColors(int level);
};
