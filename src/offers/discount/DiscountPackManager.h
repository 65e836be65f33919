// DiscountPackManager.h: two packs that cost less for a while, each sold once. The shop has two places for them, "Lighting
// Bundle" and "Dynamic Bundle". The event's table says which pack of the store stands in each place.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"
#include "shop/PackCard.h"

ENUM(eThemeDiscount, Default, Xmas, NewYear)

struct DiscountPackInfo : RewardLists {
  FIELDS(DiscountPackInfo)
  std::string packName;   // The pack's name in the store.
  int chinaAdsCount = 0;  // The price in videos, where packs can't be bought with money.
};

class DiscountPackManager : public DynamicEvent<DiscountPackManager> {
  FIELDS(DiscountPackManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "DiscountPackSave", *KEY_CONFIG_URL = "ConfigRewardURL", *KEY_THEME_TYPE = "Theme_Type";
  static constexpr const char* PackListToCheck[] = {"Lighting Bundle", "Dynamic Bundle"};
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::vector<std::string> buyPackList;   // The places whose packs the player has bought.
    Map<std::string, int> watchedAdsCount;  // By place.
    eThemeDiscount themeType = eThemeDiscount::Default;
  };
  SaveData saveData;
  std::vector<DiscountPackInfo> ConfigPack;  // In the order of PackListToCheck.

  DiscountPackManager() {
    KeyDict = {{KEY_THEME_TYPE, ""}};
    KeyUrlDict = {{KEY_CONFIG_URL, ""}};
  }

  bool isShowPopupFirstTime() const { return HasShownNotify(); }
  static bool IsXmas(eThemeDiscount theme) { return theme == eThemeDiscount::Xmas; }
  static bool IsNewYear(eThemeDiscount theme) { return theme == eThemeDiscount::NewYear; }
  bool HasBuyPack(const std::string& place) const { return std::ranges::count(saveData.buyPackList, place) > 0; }
  bool HasBuyAllPack() const {
    return HasBuyPack(PackListToCheck[0]) && (HasBuyPack(PackListToCheck[1]) || ConfigPack.size() == 1);
  }
  const DiscountPackInfo* PackAt(const std::string& place) const;  // None if the table has no pack for this place.

  void Awake() override;
  bool CheckEndCondition() const override { return HasBuyAllPack(); }
  const std::string* OwnTheme() const override { return KeyDict.Find(KEY_THEME_TYPE); }
  std::optional<PackOffer> OfferInShop(const std::string& shopName) const override;
  bool IsOfferedInShop(const std::string& shopName) const override;
  bool HandleConfig() override;
  std::string PackOf(const std::string& shopName) const override;
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string& place) override { return &saveData.watchedAdsCount[place]; }
};
