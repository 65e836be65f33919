#include "events/showdown/EventInstantShowdownManager.h"

#include "liveops/EventRemoteConfigManager.h"

FIELDS_OF(EventInstantShowdownManager)

bool EventInstantShowdownManager::CheckUnlockCondition() const { return HasReached(Gates().Unlock_Level_InstantShowdown); }
