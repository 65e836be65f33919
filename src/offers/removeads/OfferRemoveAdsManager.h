// OfferRemoveAdsManager.h: two packs that take the ads away, with a gift, for two hours. It also knows the pack that does only that, which a
// popup and the shop always sell.
#pragma once
#include "liveops/BaseLiveOpsEvent.h"

// Rows of one pack stand together.
struct ConfigOfferRemoveAdsRecord {
  FIELDS(ConfigOfferRemoveAdsRecord)
  std::string content;
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  std::string packageName;  // of the store
};

class OfferRemoveAdsManager : public DynamicEvent<OfferRemoveAdsManager, BaseLiveOpsEvent> {
  FIELDS(OfferRemoveAdsManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferRemoveAdsSave", *KEY_CONFIG_URL = "ConfigURL", *KEY_POPUP = "packageNamePopupAds",
                              *KEY_POPUP_SALE = "packageNamePopupAdsSale", *KEY_DURATION = "Duration",
                              *SHOP_NAME = "Remove Pop-up-Ads";
  struct SaveData : BaseLiveOpsEventSaveData {
    FIELDS(SaveData)
    std::string packageNamePopupAds = SHOP_NAME, packageNamePopupAdsSale = "Remove Pop-up-Ads Sale";  // of the store
  };
  SaveData saveData;
  std::vector<ConfigOfferRemoveAdsRecord> listConfig;
  bool hasJustMetAd = false;  // on his way home; the next visit knows nothing of it

  OfferRemoveAdsManager() {
    KeyDict = {{KEY_POPUP, ""}, {KEY_POPUP_SALE, ""}, {KEY_DURATION, ""}};
    KeyUrlDict = {{KEY_CONFIG_URL, ""}};
  }
  const std::string& packageNamePopupAds() const { return saveData.packageNamePopupAds; }
  bool IsShowInMain() const override { return DynamicEvent::IsShowInMain() && IsEventReady(true) && IsOffered(); }
  // Nobody is asked to pay for what he has.
  static bool CanBuy();
  // Nor for ads that never come to him.
  static bool IsOffered();

  void Awake() override;
  void RegisterCallback() override;
  bool CheckUnlockCondition() const override;
  bool IsUnlocked() const override { return CheckUnlockCondition(); }
  bool CheckEndCondition() const override { return StartTime() > 0 && (!CanBuy() || BaseLiveOpsEvent::CheckEndCondition()); }
  bool HandleConfig() override;
  std::string PackOf(const std::string& shopName) const override { return shopName == SHOP_NAME ? packageNamePopupAds() : ""; }
  void OnStartPass();
  // It has a place of its own there.
  bool IsOfferedInShop(const std::string& shopName) const override;
  eShopPlace PlaceInShop(const std::string& packName) const override {
    return packName == packageNamePopupAds() ? eShopPlace::Hidden : eShopPlace::Usual;
  }
};
