// OfferPromotionManager.h: two packs that are sold, and gifts for who has bought the first one.
#pragma once
#include "offers/PackListEvent.h"
#include "offers/TrackOffer.h"

struct EventSlip;

struct ConfigOfferPromotion : EventItemInfo {
  FIELDS(ConfigOfferPromotion)
  bool isPack = false;  // sold; else a gift
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int cardId = -1;      // of the collection, in place of a reward
  int adsChina = 0;     // videos that pay for it where money can't
  bool GivesAnything() const {
    return amount != PrimitiveRewardInfo::WITHHELD && (amount > 0 || PrimitiveRewardInfo::Card(cardId).GivesAnything());
  }
};

class OfferPromotionManager
    : public TrackOffer<PackListEvent<OfferPromotionManager, ConfigOfferPromotion>, eTEarnLocation::promotionpack> {
  FIELDS(OfferPromotionManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "OfferPromotionSave";
  struct SaveData : PackListSaveData {
    FIELDS(SaveData)
    std::optional<bool> areGiftsOpen;  // whatever the table says later; none in records of older games
  };
  SaveData saveData;

  using Rows = std::vector<ConfigOfferPromotion>;

  bool AreGiftsOpen() const;
  int CountOpen() const override { return int(OpenGifts().size()); }
  // Puts what is in a pack into the sale.
  static void Fill(PackSale& sale, const Rows& pack);

  bool IsPaidAhead() const override;
  void OnPackBought(const PackSale& sale) override;
  void TakeOver(const SaveData& last);
  void Awake() override;
  EventSlip Problem() const;

 protected:
  PackSale TakeOpen() override;
  PackSale OpenedBy(const PackSale& sale, const std::string& eventId) const override;

 private:
  Rows Table() const { return TableOf(Window(), listConfig); }
  std::vector<std::string> OpenGifts() const;
};
