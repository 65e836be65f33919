// OfferAllInOneMain.h: the button on the home that leads to two packs in one.
#pragma once
#include "offers/allinone/OfferAllInOnePopup.h"
#include "shop/OfferMain.h"

class OfferAllInOneMain : public OfferMain<OfferAllInOnePopup> {
  FIELDS(OfferAllInOneMain)
};
