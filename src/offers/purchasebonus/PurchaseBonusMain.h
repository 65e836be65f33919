// PurchaseBonusMain.h: the purchase bonus's button on the home.
#pragma once
#include "offers/purchasebonus/PurchaseBonusPopup.h"
#include "shop/OfferMain.h"

class PurchaseBonusMain : public OfferMain<PurchaseBonusPopup> {
  FIELDS(PurchaseBonusMain)
};
