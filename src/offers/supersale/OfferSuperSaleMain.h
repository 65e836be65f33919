// OfferSuperSaleMain.h: the super sale's button on the home, on days whose pack is still there.
#pragma once
#include "offers/supersale/OfferSuperSalePopup.h"
#include "shop/OfferMain.h"

class OfferSuperSaleMain : public OfferMain<OfferSuperSalePopup> {
  FIELDS(OfferSuperSaleMain)
  bool CanShow() const override;
};
