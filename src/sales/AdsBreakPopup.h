// AdsBreakPopup.h: announces an ad between two levels. Its ring fills up, and then it closes by itself. Its first parameter
// is called when it has closed.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Image;

class AdsBreakPopup : public BaseUIMenu {
  FIELDS(AdsBreakPopup)
  static constexpr const char* identifier = "Popup/AdsBreakPopup";
  Ref<Image> Fill;
  float DelayTime = 3;  // Seconds until it closes.
  Action<> callback;

  void Init(const MenuParams& initParams) override;

 private:
  Routine CRFill();
};
