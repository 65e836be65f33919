// FreeAdsPopup.cpp: fills the card, and decides when the button is there.
#include "offers/removeads/FreeAdsPopup.h"

#include "config/remote/RemoteGates.h"
#include "framework/menus/BaseMenu.h"
#include "offers/removeads/OfferRemoveAdsManager.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "shop/PackCard.h"
#include "startup/GameManager.h"

// Sells a single pack on one card, and decides whether the home button that opens this popup is
// there. The store name of the pack comes from OfferRemoveAdsManager, which may have got it from
// its config. That manager's timed offer also takes precedence: while it is available, the button
// is hidden.
FIELDS_OF(FreeAdsPopup, pack)
FIELDS_OF(RemoveAdsButtonMain)

void FreeAdsPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  PackOffer offer{.pack = GameIAP::GetPackOr(OfferRemoveAdsManager::I->packageNamePopupAds(), GameIAP::RemovePopupAds),
                  .location = identifier,
                  .type = eIAPLiveOpsType::Offer};
  // The content is this fixed name, even when the config has chosen another store pack above.
  offer.sale.content = GameIAP::RemovePopupAds;
  pack->onPaid = Do(this, [this] { Close(); });
  pack->SetOffer(offer);
}

bool RemoveAdsButtonMain::CanShow() const {
  const RemoteGates& gates = RemoteGates::Now();
  // The level after the highest one played. With an unlock level of 10 and an end level of 20, the
  // button can show from 9 played levels up to 18, and is gone at 19.
  const int newestLevel = GameData::I->MaxLevelPlayed() + 1;
  const bool isInLevels = newestLevel >= gates.Unlock_Level_RemoveAds_Icon && newestLevel < gates.End_Level_RemoveAds;
  const bool isSold = GameAds::StatusPackRemoveAds && !GameManager::IsChina && OfferRemoveAdsManager::IsOffered();
  const bool isBetterOfferThere = OfferRemoveAdsManager::I->IsAvailable();
  return isSold && isInLevels && !isBetterOfferThere;
}

void RemoveAdsButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(FreeAdsPopup::identifier);
}
