// OfferRemoveAdsManager.h: the offer that takes the ads away.
#pragma once
#include "liveops/BaseLiveOpsEvent.h"

class OfferRemoveAdsManager : public DynamicEvent<OfferRemoveAdsManager, BaseLiveOpsEvent> {
  FIELDS(OfferRemoveAdsManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::RemoveAds;
  static constexpr const char* SAVE_NAME = "OfferRemoveAdsSave";
  SaveData saveData;

  std::string packageNamePopupAds = "Remove Pop-up-Ads";

  bool CheckUnlockCondition() const override;
  std::string PackOf(const std::string& shopName) const override { return shopName == "Remove Pop-up-Ads" ? packageNamePopupAds : ""; }
  // It has a place of its own there.
  eShopPlace PlaceInShop(const std::string& packName) const override { return packName == packageNamePopupAds ? eShopPlace::Hidden : eShopPlace::Usual; }
};
