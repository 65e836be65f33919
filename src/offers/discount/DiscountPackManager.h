// DiscountPackManager.h: two packs that cost less for a while, each sold once. The shop calls their places "Lighting Bundle" and
// "Dynamic Bundle"; the table says which packs of the store fill them.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"
#include "shop/PackCard.h"

ENUM(eThemeDiscount, Default, Xmas, NewYear)

struct DiscountPackInfo : RewardLists {
  FIELDS(DiscountPackInfo)
  std::string packName;   // of the store
  int chinaAdsCount = 0;  // videos that pay for it where money can't
};

class DiscountPackManager : public DynamicEvent<DiscountPackManager> {
  FIELDS(DiscountPackManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "DiscountPackSave", *KEY_CONFIG_URL = "ConfigRewardURL", *KEY_THEME_TYPE = "Theme_Type";
  static constexpr const char* PackListToCheck[] = {"Lighting Bundle", "Dynamic Bundle"};
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::vector<std::string> buyPackList;  // places
    Map<std::string, int> watchedAdsCount; // by place
    eThemeDiscount themeType = eThemeDiscount::Default;
  };
  SaveData saveData;
  std::vector<DiscountPackInfo> ConfigPack;  // in the order of the places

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
  const DiscountPackInfo* PackAt(const std::string& place) const;  // none when the table has no row for it, or nothing in it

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
