// OfferOnSalePackPopup.h: shows the packs, and how many of them the player still needs for the chest.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "shop/OfferTag.h"

class Image;
class InstantDuelRewardColumn;
class Label;
class PackCard;

// The part of a pack's card that shows what the same goods cost in the shop, and how much the player saves.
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
  void ShowBonus();  // The player has tapped the chest: shows what is in it.

 private:
  void OnPaid();
  float ShowCount();  // Returns the bought part of all packs, from 0 to 1.
};

class OfferOnSalePackMain : public PopupMain<OfferOnSalePackPopup> {
  FIELDS(OfferOnSalePackMain)
};
class HashTagsOfferOnSalePack : public OfferTag<OfferOnSalePackPopup> {
  FIELDS(HashTagsOfferOnSalePack)
};
