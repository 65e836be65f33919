// OfferPromotionManager.h: two packs that are sold, and gifts for who has bought the first one.
#pragma once
#include "offers/PackListEvent.h"

struct ConfigOfferPromotion : EventItemInfo {
  FIELDS(ConfigOfferPromotion)
  bool isPack = false;  // sold; else a gift
  ePrimitiveRewardType rewardType = ePrimitiveRewardType::Coin;
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int cardId = -1;      // of the collection, in place of a reward
  int adsChina = 0;     // videos that pay for it where money can't
};

class OfferPromotionManager : public PackListEvent<OfferPromotionManager, ConfigOfferPromotion> {
  FIELDS(OfferPromotionManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::PromotionPack;
  static constexpr const char* SAVE_NAME = "OfferPromotionSave";
  struct SaveData : PackListSaveData { FIELDS(SaveData) };
  SaveData saveData;

  bool AreGiftsOpen() const;

  void Awake() override;
};
