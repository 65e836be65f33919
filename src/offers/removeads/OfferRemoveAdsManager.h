// OfferRemoveAdsManager.h: for two hours, offers two packs that remove the ads and bring a gift. This manager also knows
// the pack that only removes the ads, which the shop and a popup (FreeAdsPopup) always sell.
#pragma once
#include "liveops/rules/BaseLiveOpsEvent.h"

// Rows with the same `content` are one pack.
struct ConfigOfferRemoveAdsRecord {
  FIELDS(ConfigOfferRemoveAdsRecord)
  std::string content;
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  std::string packageName;  // The pack's name in the store.
};

class OfferRemoveAdsManager : public DynamicEvent<OfferRemoveAdsManager, BaseLiveOpsEvent> {
  FIELDS(OfferRemoveAdsManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferRemoveAdsSave", *KEY_CONFIG_URL = "ConfigURL", *KEY_POPUP = "packageNamePopupAds",
                              *KEY_POPUP_SALE = "packageNamePopupAdsSale", *KEY_DURATION = "Duration",
                              *SHOP_NAME = "Remove Pop-up-Ads";
  struct SaveData : BaseLiveOpsEventSaveData {
    FIELDS(SaveData)
    std::string packageNamePopupAds = SHOP_NAME, packageNamePopupAdsSale = "Remove Pop-up-Ads Sale";  // Names in the store.
  };
  SaveData saveData;
  std::vector<ConfigOfferRemoveAdsRecord> listConfig;
  bool hasJustMetAd = false;  // An ad was shown on the player's present way home.

  OfferRemoveAdsManager() {
    KeyDict = {{KEY_POPUP, ""}, {KEY_POPUP_SALE, ""}, {KEY_DURATION, ""}};
    KeyUrlDict = {{KEY_CONFIG_URL, ""}};
  }
  const std::string& packageNamePopupAds() const { return saveData.packageNamePopupAds; }
  bool IsShowInMain() const override { return DynamicEvent::IsShowInMain() && IsEventReady(true) && IsOffered(); }
  // False if the player has no ads any more.
  static bool CanBuy();
  // True if the player can buy the pack, and gets to see ads at all.
  static bool IsOffered();

  void Awake() override;
  void RegisterCallback() override;
  bool CheckUnlockCondition() const override;
  bool IsUnlocked() const override { return CheckUnlockCondition(); }
  bool CheckEndCondition() const override { return StartTime() > 0 && (!CanBuy() || BaseLiveOpsEvent::CheckEndCondition()); }
  bool HandleConfig() override;
  std::string PackOf(const std::string& shopName) const override { return shopName == SHOP_NAME ? packageNamePopupAds() : ""; }
  void OnStartPass();
  // The shop has a place of its own for this pack, so the pack is hidden among the others.
  bool IsOfferedInShop(const std::string& shopName) const override;
  eShopPlace PlaceInShop(const std::string& packName) const override {
    return packName == packageNamePopupAds() ? eShopPlace::Hidden : eShopPlace::Usual;
  }
};
