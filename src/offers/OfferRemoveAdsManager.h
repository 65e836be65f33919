// OfferRemoveAdsManager.h: the offer that takes the ads away.
#pragma once
#include "liveops/BaseDynamicEvent.h"

class OfferRemoveAdsManager : public BaseDynamicEvent {
  FIELDS(OfferRemoveAdsManager)
  std::string packageNamePopupAds = "Remove Pop-up-Ads";
};
