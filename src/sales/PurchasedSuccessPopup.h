// PurchasedSuccessPopup.h: thanks the player for a purchase. If cards were bought before the album is open, it says when
// the player will get them.
#pragma once
#include "menus/popups/SimplePopup.h"

class Label;

class PurchasedSuccessPopup : public SimplePopup {
  FIELDS(PurchasedSuccessPopup)
  static constexpr const char* identifier = "Popup/PurchasedSuccessPopup";
  Ref<Label> text;

  // Parameters: an action that comes when the popup has closed, and whether packs of cards wait for the album.
  void Init(const MenuParams& initParams) override;
};
