// PickOneManager.h: an offer of several packs side by side, each with a card that was chosen for this player. The player
// buys one of them, or all together. Then the offer is over.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "services/store/PackSale.h"

ENUM(eThemePickOneType, Default, Tropical, Xmas, NewYear, Valentine)

class PickOneManager : public DynamicEvent<PickOneManager> {
  FIELDS(PickOneManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "PickOneSave", *KEY_THEME_TYPE = "Theme_Type", *KEY_CONFIG_URL = "ConfigURL",
                              *KEY_IS_SHOW_BTN_BUY_ALL = "IsShowBtnBuyAll", *KEY_PACKAGE_NAME = "packageName",
                              *KEY_PRICE_TYPE = "priceType", *KEY_PRICE = "price";
  // Orders for all packs together have this name. Orders for a single pack have its index.
  static constexpr const char* ALL = "All";

  struct PackInfo {
    FIELDS(PackInfo)
    int milestone = 0;
    ePrimitiveRewardType reward1Type{}, reward2Type{}, reward3Type{};
    int reward1Amount = 0, reward2Amount = 0, reward3Amount = 0;
    ePrimitiveRewardAddType reward1AddType{}, reward2AddType{}, reward3AddType{};
    std::optional<ePrimitiveRewardType> reward1SecondRewardType, reward2SecondRewardType, reward3SecondRewardType;
    std::string packageName;  // The pack's name in the store.
    ePriceType priceType = ePriceType::IAP;
    int price = 0;  // In coins or videos, as priceType says.

    std::vector<PrimitiveRewardInfo> Rewards() const;
  };

  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    bool isComplete = false;         // The player has bought something.
    std::vector<int> cachedCardIds;  // The card in each pack.
    eThemePickOneType themeType = eThemePickOneType::Default;
    std::vector<int> watchedAdsCount;  // By pack.
    // ---- All packs together
    std::string packageName = "Pick One All Bundle";
    ePriceType priceType = ePriceType::IAP;
    int price = 0, watchedAdsCountAll = 0;
    bool isShowBtnBuyAll = false;
  };
  SaveData saveData;
  std::vector<PackInfo> ConfigPack;

  PickOneManager() {
    KeyDict = {{KEY_THEME_TYPE, ""}, {KEY_IS_SHOW_BTN_BUY_ALL, ""}, {KEY_PACKAGE_NAME, ""}, {KEY_PRICE_TYPE, ""}, {KEY_PRICE, ""}};
    KeyUrlDict = {{KEY_CONFIG_URL, ""}};
  }

  static bool IsXmas(eThemePickOneType theme) { return theme == eThemePickOneType::Xmas; }
  static bool IsNewYear(eThemePickOneType theme) { return theme == eThemePickOneType::NewYear; }
  static bool IsValentine(eThemePickOneType theme) { return theme == eThemePickOneType::Valentine; }

  // Chooses the cards, once in each window. The best are cards that the player lacks, or else duplicates. The last pack
  // gets the best card. False if there aren't enough cards.
  [[nodiscard]] bool TryPrepareCardsForPacks();

  void Awake() override;
  bool IsUnlocked() const override { return CheckUnlockCondition(); }
  bool CheckEndCondition() const override { return saveData.isComplete; }
  const std::string* OwnTheme() const override { return KeyDict.Find(KEY_THEME_TYPE); }
  bool HandleConfig() override;
  void OnPackBought(const PackSale&) override { saveData.isComplete = true; }
  int* AdsOf(const std::string& pack) override;
  void TakeOver(const SaveData& last) { saveData.watchedAdsCountAll = last.watchedAdsCountAll; }
};
