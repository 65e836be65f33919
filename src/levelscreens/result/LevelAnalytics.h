// LevelAnalytics.h: keeps a record of the level that is played, for statistics: shots, boosters, time. It reports how the
// level begins and ends. Only levels of the map and challenges are recorded: neither matches nor what a designer tries.
#pragma once
#include "framework/core/Singleton.h"
#include "services/analytics/LevelTrackingInfo.h"

class LevelAnalytics : public ManualSingletonMono<LevelAnalytics> {
  FIELDS(LevelAnalytics)
  static LevelTrackingInfo AtEnd();  // the record as if the level ended now

  void OnEnable() override;
  void Update() override;

 private:
  void OnLevelLoaded();
  void OnWin();
  void OnLose() { StartRoutine(CREnd("lose")); }
  void OnExit() { StartRoutine(CREnd("exit")); }
  void OnActiveBooster(BoosterType type, bool isBot);
  void OnActiveEnergyBooster(BoosterType type) { CountBooster(type); }
  void OnBoosterActiveCompleted(bool isBot, BoosterType type, Vec3 position);
  void OnShoot();
  void OnAddMoreMove();
  void CountBooster(BoosterType type);
  Routine CREnd(std::string result);

  bool isRecording = false;  // The record is that of the running level. Otherwise the one of an earlier level stays.
};
