// StreakManager.h: rewards for levels that are won in a row.
#pragma once
#include "framework/core/Singleton.h"

class StreakManager : public ManualSingletonMono<StreakManager> {
  FIELDS(StreakManager)
  void RegisterSaveData() {}
};
