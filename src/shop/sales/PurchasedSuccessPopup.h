// PurchasedSuccessPopup.h: thanks for a purchase. Who bought cards before he has an album reads where they are.
#pragma once
#include "menus/popups/SimplePopup.h"

class Label;

class PurchasedSuccessPopup : public SimplePopup {
  FIELDS(PurchasedSuccessPopup)
  static constexpr const char* identifier = "Popup/PurchasedSuccessPopup";
  Ref<Label> text;

  // What follows; whether packs of cards wait.
  void Init(const MenuParams& initParams) override;
};
