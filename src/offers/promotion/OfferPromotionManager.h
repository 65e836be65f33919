// OfferPromotionManager.h: an offer of two packs, and gifts for players who have bought the first one.
#pragma once
#include "offers/PackListEvent.h"
#include "offers/TrackOffer.h"

struct EventSlip;

struct ConfigOfferPromotion : EventItemInfo {
  FIELDS(ConfigOfferPromotion)
  bool isPack = false;  // True: the pack is sold. False: it is a gift.
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int cardId = -1;      // A card of the collection, in place of another reward. -1: none.
  int adsChina = 0;     // The price in videos, where packs can't be bought with money.
  bool GivesAnything() const {
    return PrimitiveRewardInfo(rewardType, amount, addType).GivesAnything() || PrimitiveRewardInfo::Card(cardId).GivesAnything();
  }
};

class OfferPromotionManager
    : public TrackOffer<PackListEvent<OfferPromotionManager, ConfigOfferPromotion>, eTEarnLocation::promotionpack> {
  FIELDS(OfferPromotionManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "OfferPromotionSave";
  struct SaveData : PackListSaveData {
    FIELDS(SaveData)
    // The purchase has opened the gifts, whatever the table says later. None in records of games from before 26 December 2026.
    std::optional<bool> areGiftsOpen;
  };
  SaveData saveData;

  using Rows = std::vector<ConfigOfferPromotion>;

  bool AreGiftsOpen() const;
  int CountOpen() const override { return int(OpenGifts().size()); }
  // Adds the goods of a pack, given by its rows, to the sale.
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
