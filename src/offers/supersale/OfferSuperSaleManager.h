// OfferSuperSaleManager.h: offers one pack a day, each better than the one before. Days on which the player doesn't come
// don't count.
#pragma once
#include "offers/PackListEvent.h"

ENUM(eFourSeasons, None = -1, Spring, Summer, Autumn, Winter, Length)

// Rows with the same `content` are the pack of one day. It is also the pack's name in the store.
struct ConfigOfferSuperSaleRecord {
  FIELDS(ConfigOfferSuperSaleRecord)
  std::string content;
  eFourSeasons seasonsType = eFourSeasons::None;  // The look of the popup on that day.
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;  // The price in videos, where packs can't be bought with money.
};

class OfferSuperSaleManager : public PackListEvent<OfferSuperSaleManager, ConfigOfferSuperSaleRecord> {
  FIELDS(OfferSuperSaleManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "OfferSuperSaleSave";
  static constexpr int DAYS = 7;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int64_t lastDateTime = -1;  // The last day that was counted.
    int day = 0;                // The number of the present day, from 1 on.
    std::vector<ValueClaimInfo> listCheckClaimed;
    int watchedAdsCount = 0;  // The videos that were watched. They count for the pack of the present day, whichever that is.
    std::vector<ValueClaimInfo> listCheckClaimedChina;  // Games from before 3 January 2027 counted them here, by pack.
  };
  SaveData saveData;

  // Today's pack. After the last pack of the table, that one stays. "" without a table.
  std::string currentPackToday() const { return listConfig.empty() ? "" : Packs()[size_t(IndexToday())]; }
  int IndexToday() const { return std::clamp(saveData.day, 1, std::max(1, int(Packs().size()))) - 1; }
  void UpdateDate();  // Counts today if that hasn't been done.
  static inline constinit Event<> OnNewPack;

  void Awake() override;
  bool CheckEndCondition() const override { return saveData.day > DAYS; }
  void PrepareAvailable() override { UpdateDate(); }
  bool HandleConfig() override;
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string&) override { return &saveData.watchedAdsCount; }
};
