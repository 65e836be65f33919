#include "offers/removeads/OfferRemoveAdsManager.h"

#include "liveops/EventRemoteConfigManager.h"

FIELDS_OF(OfferRemoveAdsManager, saveData, packageNamePopupAds)

bool OfferRemoveAdsManager::CheckUnlockCondition() const { return HasReached(Gates().Unlock_Remove_Ads_Offer); }
