// OfferSuperSaleManager.h: one pack a day, each better than the one before. Days on which the game isn't started don't count.
#pragma once
#include "offers/PackListEvent.h"

ENUM(eFourSeasons, None = -1, Spring, Summer, Autumn, Winter, Length)

// A day's rows stand together; `content` is its pack of the store.
struct ConfigOfferSuperSaleRecord {
  FIELDS(ConfigOfferSuperSaleRecord)
  std::string content;
  eFourSeasons seasonsType = eFourSeasons::None;  // how that day looks
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;  // videos that pay for it where money can't
};

class OfferSuperSaleManager : public PackListEvent<OfferSuperSaleManager, ConfigOfferSuperSaleRecord> {
  FIELDS(OfferSuperSaleManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "OfferSuperSaleSave";
  static constexpr int DAYS = 7;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int64_t lastDateTime = -1;  // when a day was counted last
    int day = 0;                // 1 from the first one on
    std::vector<ValueClaimInfo> listCheckClaimed, listCheckClaimedChina;
  };
  SaveData saveData;

  // Today's pack; the last one when there are no more. "" without a table.
  std::string currentPackToday() const { return listConfig.empty() ? "" : Packs()[size_t(IndexToday())]; }
  int IndexToday() const { return std::clamp(saveData.day, 1, std::max(1, int(Packs().size()))) - 1; }
  void UpdateDate();
  static inline constinit Event<> OnNewPack;

  void Awake() override;
  bool CheckEndCondition() const override { return saveData.day > DAYS; }
  void PrepareAvailable() override { UpdateDate(); }
  void OnPackBought(const PackSale& sale) override;
};
