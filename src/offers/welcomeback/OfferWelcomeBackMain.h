// OfferWelcomeBackMain.h: the button on the home that leads to the packs for who has come back, while they are there.
#pragma once
#include "offers/welcomeback/OfferWelcomeBackPopup.h"
#include "shop/OfferMain.h"

class OfferWelcomeBackMain : public OfferMain<OfferWelcomeBackPopup> {
  FIELDS(OfferWelcomeBackMain)
  bool CanShow() const override;
};
