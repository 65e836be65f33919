/*
 * Picks the thank-you text by the second menu parameter, which counts as false if absent, and
 * fills in a level number.
 */
#include "shop/sales/PurchasedSuccessPopup.h"

#include "config/remote/RemoteGates.h"
#include "engine/ui/Label.h"

FIELDS_OF(PurchasedSuccessPopup, text)

void PurchasedSuccessPopup::Init(const MenuParams& initParams) {
  SimplePopup::Init(initParams);
  // With an unlock level of 20 the text names level 19, the last one before it.
  int last = RemoteGates::Now().Unlock_Level_Collection - 1;
  text->SetTerm(initParams.Get(1, false) ? "PurchasedCardsWait_Name" : "PurchasedSuccessContent_Name",
                {{"Level", std::to_string(last)}});
}
