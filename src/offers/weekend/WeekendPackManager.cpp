#include "offers/weekend/WeekendPackManager.h"

#include "liveops/EventRemoteConfigManager.h"

FIELDS_OF(WeekendPackManager, packageName)

bool WeekendPackManager::CheckUnlockCondition() const { return HasReached(Gates().Unlock_Level_StartWeekendPack); }
