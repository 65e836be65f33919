// OfferRemoveAdsPopup.h: shows the two packs that remove the ads and bring a gift. Also their button at home.
#pragma once
#include "shop/OfferTag.h"

class PackCard;

class OfferRemoveAdsPopup : public OfferPopup {
  FIELDS(OfferRemoveAdsPopup)
  static constexpr const char* identifier = "Popup/OfferRemoveAdsPopup";
  static const eDynamicEventType TYPE;
  std::vector<Ref<PackCard>> listPackItem;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  static void HandInStep();
};

class OfferRemoveAdsMain : public PopupMain<OfferRemoveAdsPopup> {
  FIELDS(OfferRemoveAdsMain)
};
