/*
 * Sets the popup's text once the base class has done its own setup, choosing between two terms by
 * whether bought cards still wait for the album.
 */
#include "sales/PurchasedSuccessPopup.h"

#include "config/remote/RemoteGates.h"
#include "engine/ui/Label.h"

FIELDS_OF(PurchasedSuccessPopup, text)

void PurchasedSuccessPopup::Init(const MenuParams& initParams) {
  SimplePopup::Init(initParams);
  const bool doCardsWait = initParams.Get(1, false);
  // If the album unlocks at level 20, the text gets 19, the last level to be finished before it.
  const int lastLevelBeforeAlbum = RemoteGates::Now().Unlock_Level_Collection - 1;
  text->SetTerm(doCardsWait ? "PurchasedCardsWait_Name" : "PurchasedSuccessContent_Name",
                {{"Level", std::to_string(lastLevelBeforeAlbum)}});
}
