// Offer7DaysPackPopup.h: shows the three packs, with what each gives at once and what it gives on each day.
#pragma once
#include "shop/OfferPopup.h"

class PackCard;

class Offer7DaysPackPopup : public OfferPopup {
  FIELDS(Offer7DaysPackPopup)
  static constexpr const char* identifier = "Popup/Offer7DaysPackPopup";
  static const eDynamicEventType TYPE;
  std::vector<Ref<PackCard>> packs;  // In the order of the table.
  std::vector<Ref<Object>> daily;    // On each card, the room for the rewards of a day.

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  static void HandInStep();
};
