// StreakManager.h: rewards for levels that are won in a row.
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/session/BoosterType.h"

class StreakManager : public ManualSingletonMono<StreakManager> {
  FIELDS(StreakManager)
  static inline constinit Event<> OnStreakChanged;
  bool IsStreakUnlocked() const { return false; }
  int StreakCount() const { return 0; }
  // The powers with which a level begins after so many wins, from 0.
  std::vector<BoosterType> GetListBoosters(int streakIndex) const { return {}; }
  void RegisterSaveData() {}
};
