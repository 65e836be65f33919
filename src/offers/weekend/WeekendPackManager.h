// WeekendPackManager.h: offers a pack on weekends, which the player can buy once each weekend.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"
#include "shop/PackCard.h"

ENUM(eThemeWeekend, Default, Xmas, NewYear)

// The table has one row for the pack. Further rows don't count.
struct WeekendPackInfo : RewardLists {
  FIELDS(WeekendPackInfo)
  int chinaAdsCount = 0;  // The price in videos, where packs can't be bought with money.
};

class WeekendPackManager : public DynamicEvent<WeekendPackManager> {
  FIELDS(WeekendPackManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "WeekendPackSave", *KEY_PACKAGE_NAME = "packageName",
                              *KEY_CONFIG_URL = "ConfigRewardURL", *KEY_THEME_TYPE = "Theme_Type";
  static constexpr const char* SHOP_NAME = "Weekend Sale";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    bool hasBuyPack = false;
    int watchedAdsCount = 0;
    std::string packageName = SHOP_NAME;  // The pack's name in the store.
    eThemeWeekend themeType = eThemeWeekend::Default;
  };
  SaveData saveData;
  WeekendPackInfo ConfigPack;

  WeekendPackManager() {
    KeyDict = {{KEY_PACKAGE_NAME, ""}, {KEY_THEME_TYPE, ""}};
    KeyUrlDict = {{KEY_CONFIG_URL, ""}};
  }

  static bool IsXmas(eThemeWeekend theme) { return theme == eThemeWeekend::Xmas; }
  static bool IsNewYear(eThemeWeekend theme) { return theme == eThemeWeekend::NewYear; }

  bool CheckEndCondition() const override { return saveData.hasBuyPack; }
  const std::string* OwnTheme() const override { return KeyDict.Find(KEY_THEME_TYPE); }
  std::optional<PackOffer> OfferInShop(const std::string& shopName) const override;
  bool IsOfferedInShop(const std::string& shopName) const override;
  bool HandleConfig() override;
  std::string PackOf(const std::string& shopName) const override { return shopName == SHOP_NAME ? saveData.packageName : ""; }
  eShopPlace PlaceInShop(const std::string& packName) const override;
  void OnPackBought(const PackSale&) override { saveData.hasBuyPack = true; }
  int* AdsOf(const std::string&) override { return &saveData.watchedAdsCount; }
};
