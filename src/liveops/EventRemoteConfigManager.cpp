#include "liveops/EventRemoteConfigManager.h"

FIELDS_OF(EventRemoteConfigManager::SaveData, Unlock_Level_LuckySpin, Unlock_Level_StarChest, Unlock_Level_LevelChest, End_StarChest,
          End_LevelChest)
FIELDS_OF(EventRemoteConfigManager, mSaveData)
