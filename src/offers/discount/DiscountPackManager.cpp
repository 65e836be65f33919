#include "offers/discount/DiscountPackManager.h"

#include "liveops/EventRemoteConfigManager.h"

FIELDS_OF(ConfigDiscountPack, packName)
FIELDS_OF(DiscountPackManager, ConfigPack)

bool DiscountPackManager::CheckUnlockCondition() const { return HasReached(Gates().Unlock_Level_DiscountPack); }
