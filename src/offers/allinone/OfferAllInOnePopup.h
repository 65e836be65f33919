// OfferAllInOnePopup.h: the two packs, and below them both at once.
#pragma once
#include "shop/OfferTag.h"

class PackCard;

class OfferAllInOnePopup : public OfferPopup {
  FIELDS(OfferAllInOnePopup)
  static constexpr const char* identifier = "Popup/OfferAllInOnePopup";
  static const eDynamicEventType TYPE;
  std::vector<Ref<PackCard>> packs;  // in the order of eOfferAllInOneType, the total last

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
};

class OfferAllInOneMain : public PopupMain<OfferAllInOnePopup> {
  FIELDS(OfferAllInOneMain)
};
