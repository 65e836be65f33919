// OfferDontGiveUpPopup.h: shows the bundle after the player has given up a level. The way home goes on when it closes.
#pragma once
#include "offers/LevelOfferPopup.h"

class OfferDontGiveUpPopup : public LevelOfferPopup {
  FIELDS(OfferDontGiveUpPopup)
  static constexpr const char* identifier = "Popup/OfferKeepItUpPopup";
  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  static void HandInShow();
};
