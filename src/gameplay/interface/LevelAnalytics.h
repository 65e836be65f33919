// LevelAnalytics.h: keeps the record of the level that is played, and tells analytics how it begins and ends.
#pragma once
#include "framework/core/Singleton.h"
#include "services/analytics/LevelTrackingInfo.h"

class LevelAnalytics : public ManualSingletonMono<LevelAnalytics> {
  FIELDS(LevelAnalytics)
  // The present level's, with how it stands now.
  static const LevelTrackingInfo& AtEnd();

  void OnEnable() override;
  void Update() override;

 private:
  void OnLevelLoaded();
  void OnWin();
  void OnLose() { StartRoutine(CREnd("lose")); }
  void OnExit() { StartRoutine(CREnd("exit")); }
  void OnActiveBooster(BoosterType type, bool isBot);
  void OnActiveEnergyBooster(BoosterType type);
  void OnBombCharge(float part);
  void OnBoosterActiveCompleted(bool isBot, BoosterType type, Vec3 position);
  void OnShoot();
  void OnAddMoreMove();
  Routine CREnd(std::string result);
  float bombCharge = 0;
  bool isBombFree = false;
};
