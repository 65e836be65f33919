// MaxedOutPiggyBankPopup.h: the popup that sells four times the coins in the full pig, and its button at home.
#pragma once
#include "shop/OfferTag.h"

class PackCard;

class MaxedOutPiggyBankPopup : public OfferPopup {
  FIELDS(MaxedOutPiggyBankPopup)
  static constexpr const char* identifier = "Popup/MaxedOutPiggyBankPopup";
  static const eDynamicEventType TYPE;
  Ref<PackCard> pack;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  static void HandInStep();
};

class MaxedOutPiggyBankMain : public PopupMain<MaxedOutPiggyBankPopup> {
  FIELDS(MaxedOutPiggyBankMain)
};
