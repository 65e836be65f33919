// EventRemoteConfigManager.h: from which level on features and events are open, and until when.
#pragma once
#include "liveops/BaseDynamicEvent.h"

class EventRemoteConfigManager : public BaseDynamicEvent {
  FIELDS(EventRemoteConfigManager)
  struct SaveData {
    FIELDS(SaveData)
    int Unlock_Level_LuckySpin = 18;
    int Unlock_Level_StarChest = 8, Unlock_Level_LevelChest = 0;
    int End_StarChest = 1000, End_LevelChest = 1000;
  };
  SaveData mSaveData;
};
