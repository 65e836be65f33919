// GiftBestLevelManager.h: gifts for the player's best levels.
#pragma once
#include "framework/core/Singleton.h"

class GiftBestLevelManager : public ManualSingletonMono<GiftBestLevelManager> {
  FIELDS(GiftBestLevelManager)
  void RegisterSaveData() {}
};
