// OfferTeamGiftPopup.h: the three packs, each with what the buyer gets, and what every mate gets. They also stand in the shop.
#pragma once
#include "menus/widgets/GlobalRewards.h"
#include "shop/OfferTag.h"
#include "shop/ShopItems.h"

enum class eTeamGiftOfferType : int;

// One of them, on its PackCard.
class OfferTeamGiftItem : public ShopBaseItem {
  FIELDS(OfferTeamGiftItem)
  eTeamGiftOfferType offerType{};
  Ref<Object> mates, mateRewards;  // what each of them gets
  Ref<TimeBoardItem> timeBoard;  // in the shop, where nothing else tells it

  bool IsOffered() const override;
  void UpdateUI() override;

 private:
  void ShowMates(bool any);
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
