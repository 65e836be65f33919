// OfferWelcomeBackPopup.h: shows the two packs for a player who has come back. The second one can be bought after the
// first.
#pragma once
#include "shop/OfferTag.h"

class PackChain;

class OfferWelcomeBackPopup : public OfferPopup {
  FIELDS(OfferWelcomeBackPopup)
  static constexpr const char* identifier = "Popup/OfferWelcomeBackPopup";
  static const eDynamicEventType TYPE;
  Ref<PackChain> chain;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  static void HandInStep();
};

class OfferWelcomeBackMain : public PopupMain<OfferWelcomeBackPopup> {
  FIELDS(OfferWelcomeBackMain)
  bool CanShow() const override;
};
