// CoinFlyPopup.h: coins on their way to the counter.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class CoinFlyPopup : public BaseUIMenu {
  FIELDS(CoinFlyPopup)
  static constexpr const char* identifier = "Popup/CoinFlyPopup";
};
