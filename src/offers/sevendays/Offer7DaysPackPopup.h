// Offer7DaysPackPopup.h: three packs, with what each gives now and what on each day.
#pragma once
#include "shop/OfferPopup.h"

class PackCard;

class Offer7DaysPackPopup : public OfferPopup {
  FIELDS(Offer7DaysPackPopup)
  static constexpr const char* identifier = "Popup/Offer7DaysPackPopup";
  static const eDynamicEventType TYPE;
  std::vector<Ref<PackCard>> packs;  // in the order of the table
  std::vector<Ref<Object>> daily;    // room on each card for a day's part

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  static void HandInStep();
};
