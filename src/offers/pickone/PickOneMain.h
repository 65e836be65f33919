// PickOneMain.h: what leads to the choice of a pack: its button on the home, and its tag above the popups of levels.
#pragma once
#include "offers/pickone/PickOnePopup.h"
#include "shop/OfferMain.h"

class PickOneMain : public OfferMain<PickOnePopup> {
  FIELDS(PickOneMain)
};
class HashTagsOfferPickOne : public OfferTag<PickOnePopup> {
  FIELDS(HashTagsOfferPickOne)
};
