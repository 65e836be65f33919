// DailyBonusChangeManager.h: another daily bonus that follows when the first one is finished.
#pragma once
#include "framework/core/Singleton.h"

class DailyBonusChangeManager : public SingletonMono<DailyBonusChangeManager> {
  FIELDS(DailyBonusChangeManager)
  void RegisterSaveData() {}
  void CheckAvailable() {}
};
