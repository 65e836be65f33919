// StreakManager.h: rewards for levels that are won in a row.
#pragma once
#include "framework/core/Singleton.h"

class StreakManager : public ManualSingletonMono<StreakManager> {
  FIELDS(StreakManager)
  static inline constinit Event<> OnStreakChanged;
  bool IsStreakUnlocked() const { return false; }
  int StreakCount() const { return 0; }
  void RegisterSaveData() {}
};
