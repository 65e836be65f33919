// AdsBreakPopup.h: a moment's notice that an ad is about to come. It closes by itself.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Image;

class AdsBreakPopup : public BaseUIMenu {
  FIELDS(AdsBreakPopup)
  static constexpr const char* identifier = "Popup/AdsBreakPopup";
  Ref<Image> Fill;
  float DelayTime = 1;  // seconds
  Action<> callback;    // when it has closed

  void Init(const MenuParams& initParams) override;

 private:
  Routine CRFill();
};
