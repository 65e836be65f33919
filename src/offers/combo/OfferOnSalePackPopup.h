// OfferOnSalePackPopup.h: the packs, and how many of them are missing for the chest.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "shop/OfferTag.h"

class Image;
class InstantDuelRewardColumn;
class Label;
class PackCard;

// On the card of a pack: what the same goods cost in the shop, and how much of that is saved.
class OfferOnSalePackItem : public BaseUIComp {
  FIELDS(OfferOnSalePackItem)
  Ref<Label> textFakePrice, textValueBonus;
  Ref<Object> badge;
  void ShowSaving();
};

class OfferOnSalePackPopup : public OfferPopup {
  FIELDS(OfferOnSalePackPopup)
  static constexpr const char* identifier = "Popup/OfferOnSalePackPopup";
  static const eDynamicEventType TYPE;
  std::vector<Ref<PackCard>> packs;
  Ref<Image> imgProgress;
  Ref<Label> textCount;
  Ref<Object> chest;
  Ref<InstantDuelRewardColumn> rewardColumn;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  void OnDisable() override;
  void ShowBonus();  // what the chest holds

 private:
  void OnPaid();
  float ShowCount();
};

class OfferOnSalePackMain : public PopupMain<OfferOnSalePackPopup> {
  FIELDS(OfferOnSalePackMain)
};
class HashTagsOfferOnSalePack : public OfferTag<OfferOnSalePackPopup> {
  FIELDS(HashTagsOfferOnSalePack)
};
