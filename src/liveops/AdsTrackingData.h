// AdsTrackingData.h: how many ads the player has seen, and when.
#pragma once
#include "framework/core/Singleton.h"

class AdsTrackingData : public ManualSingletonMono<AdsTrackingData> {
  FIELDS(AdsTrackingData)
  void RegisterSaveData() {}
};
