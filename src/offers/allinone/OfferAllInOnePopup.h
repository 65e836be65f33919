// OfferAllInOnePopup.h: shows the two packs, and below them a card that sells both together.
#pragma once
#include "shop/OfferTag.h"

class PackCard;

class OfferAllInOnePopup : public OfferPopup {
  FIELDS(OfferAllInOnePopup)
  static constexpr const char* identifier = "Popup/OfferAllInOnePopup";
  static const eDynamicEventType TYPE;
  std::vector<Ref<PackCard>> packs;  // In the order of eOfferAllInOneType. The last card sells both together.

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
};

class OfferAllInOneMain : public PopupMain<OfferAllInOnePopup> {
  FIELDS(OfferAllInOneMain)
};
