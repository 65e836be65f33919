// OfferAllInOneManager.h: two packs, and both of them together for less, with a pack of cards on top.
#pragma once
#include "offers/PackListEvent.h"

ENUM(eOfferAllInOneType, None = -1, All_In_Pack_1, All_In_Pack_2, All_In_One_Total)

struct OfferAllInOneConfig {
  FIELDS(OfferAllInOneConfig)
  std::string content;      // the type, no column of its own
  std::string packageName;  // of the store
  eOfferAllInOneType offerType = eOfferAllInOneType::None;
  ePrimitiveRewardType rewardType{};  // of the total: what both together bring besides
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;         // videos that pay for it where money can't

  void SetData() { content = NameOf(offerType); }
};

class OfferAllInOneManager : public PackListEvent<OfferAllInOneManager, OfferAllInOneConfig> {
  FIELDS(OfferAllInOneManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "OfferAllInOneSave";
  struct SaveData : PackListSaveData {
    FIELDS(SaveData)
    eOfferAllInOneType offerType = eOfferAllInOneType::None;  // bought last
  };
  SaveData saveData;

  std::vector<float> GetEventProgress() const override;
  void OnPackBought(const PackSale& sale) override;
};
