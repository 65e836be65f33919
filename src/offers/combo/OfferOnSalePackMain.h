// OfferOnSalePackMain.h: what leads to the packs with a chest: their button on the home, and their tag above the popups of levels.
#pragma once
#include "offers/combo/OfferOnSalePackPopup.h"
#include "shop/OfferMain.h"

class OfferOnSalePackMain : public OfferMain<OfferOnSalePackPopup> {
  FIELDS(OfferOnSalePackMain)
};
class HashTagsOfferOnSalePack : public OfferTag<OfferOnSalePackPopup> {
  FIELDS(HashTagsOfferOnSalePack)
};
