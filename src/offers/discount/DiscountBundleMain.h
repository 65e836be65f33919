// DiscountBundleMain.h: what leads to the discount: its button on the home, and its tag above the popups of levels.
#pragma once
#include "offers/discount/DiscountBundlePopup.h"
#include "shop/OfferMain.h"

class DiscountBundleMain : public OfferMain<DiscountBundlePopup> {
  FIELDS(DiscountBundleMain)
};
class HashTagsOfferDiscountPack : public OfferTag<DiscountBundlePopup> {
  FIELDS(HashTagsOfferDiscountPack)
};
