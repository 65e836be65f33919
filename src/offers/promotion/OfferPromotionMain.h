// OfferPromotionMain.h: what leads to the packs with gifts: its button on the home, and its tag above the popups of levels.
#pragma once
#include "offers/promotion/OfferPromotionPopup.h"
#include "shop/OfferMain.h"

class OfferPromotionMain : public OfferMain<OfferPromotionPopup> {
  FIELDS(OfferPromotionMain)
};
class HashTagsOfferPromotion : public OfferTag<OfferPromotionPopup> {
  FIELDS(HashTagsOfferPromotion)
};
