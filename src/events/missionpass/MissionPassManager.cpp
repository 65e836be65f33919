#include "events/missionpass/MissionPassManager.h"

#include "liveops/EventRemoteConfigManager.h"

FIELDS_OF(MissionPassManager)

bool MissionPassManager::CheckUnlockCondition() const { return HasReached(Gates().Unlock_Level_MissionPass); }
