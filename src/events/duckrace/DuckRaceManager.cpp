#include "events/duckrace/DuckRaceManager.h"

#include "liveops/EventRemoteConfigManager.h"

FIELDS_OF(DuckRaceManager)

bool DuckRaceManager::CheckUnlockCondition() const { return HasReached(Gates().Unlock_Level_TopRace); }
