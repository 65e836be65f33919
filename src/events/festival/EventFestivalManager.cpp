#include "events/festival/EventFestivalManager.h"

#include "liveops/EventRemoteConfigManager.h"

FIELDS_OF(EventFestivalManager)

bool EventFestivalManager::CheckUnlockCondition() const { return HasReached(Gates().Unlock_Level_Fireball); }
