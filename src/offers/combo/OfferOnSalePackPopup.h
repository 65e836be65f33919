// OfferOnSalePackPopup.h: the packs, and how many of them are missing for the chest.
#pragma once
#include "shop/OfferPopup.h"

class Image;
class Label;
class PackCard;

class OfferOnSalePackPopup : public OfferPopup {
  FIELDS(OfferOnSalePackPopup)
  static constexpr const char* identifier = "Popup/OfferOnSalePackPopup";
  static constexpr eDynamicEventType TYPE = eDynamicEventType::ComboPack;
  std::vector<Ref<PackCard>> packs;
  Ref<Image> imgProgress;
  Ref<Label> textCount;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;

 private:
  void OnPaid();
  float ShowCount();
};
