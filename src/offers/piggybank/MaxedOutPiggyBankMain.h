// MaxedOutPiggyBankMain.h: the home's button to what a full pig sells.
#pragma once
#include "menus/widgets/ButtonMainBase.h"

class MaxedOutPiggyBankMain : public ButtonMainBase {
  FIELDS(MaxedOutPiggyBankMain)
  eDynamicEventType eventType() const override { return eDynamicEventType::MaxedOut; }
  void OnButtonClicked() override;
};
