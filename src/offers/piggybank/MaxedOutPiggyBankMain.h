// MaxedOutPiggyBankMain.h: the home's button to what a full pig sells.
#pragma once
#include "offers/piggybank/MaxedOutPiggyBankPopup.h"
#include "shop/OfferMain.h"

class MaxedOutPiggyBankMain : public OfferMain<MaxedOutPiggyBankPopup> {
  FIELDS(MaxedOutPiggyBankMain)
};
