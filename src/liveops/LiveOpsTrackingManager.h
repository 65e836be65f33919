// LiveOpsTrackingManager.h: reports how offers and events do.
#pragma once
#include "framework/core/Singleton.h"

class LiveOpsTrackingManager : public SingletonMono<LiveOpsTrackingManager> {
  FIELDS(LiveOpsTrackingManager)
  void RegisterSaveData() {}
};
