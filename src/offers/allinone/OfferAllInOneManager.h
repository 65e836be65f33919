// OfferAllInOneManager.h: an offer of two packs. The player can also buy both together for less, with a pack of cards on
// top.
#pragma once
#include "offers/PackListEvent.h"

ENUM(eOfferAllInOneType, None = -1, All_In_Pack_1, All_In_Pack_2, All_In_One_Total)

struct OfferAllInOneConfig {
  FIELDS(OfferAllInOneConfig)
  std::string content;      // The name of `offerType`. SetData fills it in.
  std::string packageName;  // The pack's name in the store.
  eOfferAllInOneType offerType = eOfferAllInOneType::None;
  ePrimitiveRewardType rewardType{};  // In rows of All_In_One_Total: what both packs together bring besides.
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;         // The price in videos, where packs can't be bought with money.

  void SetData() { content = NameOf(offerType); }
};

class OfferAllInOneManager : public PackListEvent<OfferAllInOneManager, OfferAllInOneConfig> {
  FIELDS(OfferAllInOneManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "OfferAllInOneSave";
  struct SaveData : PackListSaveData {
    FIELDS(SaveData)
    eOfferAllInOneType offerType = eOfferAllInOneType::None;  // The pack that was bought last.
  };
  SaveData saveData;

  std::vector<float> GetEventProgress() const override;
  void OnPackBought(const PackSale& sale) override;
};
