// OfferTeamGiftPopup.h: shows the three packs, each with what the buyer gets and what every other member of the team gets.
// The shop shows them, too.
#pragma once
#include "menus/rewards/GlobalRewards.h"
#include "shop/OfferTag.h"
#include "shop/ShopItems.h"

enum class eTeamGiftOfferType : int;

// A pack on its PackCard.
class OfferTeamGiftItem : public ShopBaseItem {
  FIELDS(OfferTeamGiftItem)
  eTeamGiftOfferType offerType{};
  Ref<Object> mates, mateRewards;  // What every other member of the team gets.
  Ref<TimeBoardItem> timeBoard;    // Only in the shop: the popup has a board of its own.

  bool IsOffered() const override;
  void UpdateUI() override;

 protected:
  PackOffer MakeOffer() const override;

 private:
  void ShowMates(bool hasMates);
  GlobalRewards::Items mateItems;
};

class OfferTeamGiftPopup : public OfferPopup {
  FIELDS(OfferTeamGiftPopup)
  static constexpr const char* identifier = "Popup/OfferTeamGiftPopup";
  static const eDynamicEventType TYPE;
  std::vector<Ref<OfferTeamGiftItem>> listPackItem;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;

 private:
  void OnPaid();
};

class OfferTeamGiftMain : public PopupMain<OfferTeamGiftPopup> {
  FIELDS(OfferTeamGiftMain)
  bool CanShow() const override;
};
class HashTagsOfferTeamGift : public OfferTag<OfferTeamGiftPopup> {
  FIELDS(HashTagsOfferTeamGift)
  bool CanShow() const override;
};
