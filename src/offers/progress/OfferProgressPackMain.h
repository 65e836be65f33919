// OfferProgressPackMain.h: the progress bundle's button on the home.
#pragma once
#include "offers/progress/OfferProgressPackPopup.h"
#include "shop/OfferMain.h"

class OfferProgressPackMain : public OfferMain<OfferProgressPackPopup> {
  FIELDS(OfferProgressPackMain)
};
