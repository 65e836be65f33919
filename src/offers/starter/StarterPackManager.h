// StarterPackManager.h: the pack for new players, sold once. If the calendar has no such event, the shop still sells the
// pack, with the goods that the store names.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"
#include "shop/PackCard.h"

// All rows together are the pack.
struct StarterPackConfig {
  FIELDS(StarterPackConfig)
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;  // The price in videos, where packs can't be bought with money. Only the first row counts.
};

class StarterPackManager : public DynamicEvent<StarterPackManager> {
  FIELDS(StarterPackManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "StarterPackSave", *KEY_PACKAGE_NAME = "packageName",
                              *KEY_CONFIG_URL = "ConfigRewardURL";
  static constexpr const char* SHOP_NAME = "Starter Bundle";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::string packageName = SHOP_NAME;  // The pack's name in the store.
    int watchedAdsCount = 0;
  };
  SaveData saveData;
  std::vector<StarterPackConfig> ConfigPack;

  StarterPackManager() {
    KeyDict = {{KEY_PACKAGE_NAME, ""}};
    KeyUrlDict = {{KEY_CONFIG_URL, ""}};
  }

  std::vector<PrimitiveRewardInfo> RewardList() const { return GetRewards(ConfigPack); }
  int AdsNeeded() const { return ConfigPack.empty() ? 0 : ConfigPack[0].adsChina; }
  static bool IsBought();
  // The starter pack and the weekend's pack share a place. The starter pack is there while there is no weekend's pack.
  bool CanShowOffer() const;
  bool CheckShowOffer(bool weekendAvailable) const { return !weekendAvailable && CanShowOffer(); }
  bool IsOfferedAtHome() const;  // Asked by the button, the tag and the greeting.

  void Awake() override;
  bool CheckUnlockCondition() const override { return true; }
  bool CheckEndCondition() const override { return IsBought(); }
  std::optional<PackOffer> OfferInShop(const std::string& shopName) const override;
  bool IsOfferedInShop(const std::string& shopName) const override;
  bool HandleConfig() override;
  std::string PackOf(const std::string& shopName) const override { return shopName == SHOP_NAME ? saveData.packageName : ""; }
  eShopPlace PlaceInShop(const std::string& packName) const override;
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string&) override { return &saveData.watchedAdsCount; }

 private:
  void OnOtherChanged(eDynamicEventType type, bool available);
};
