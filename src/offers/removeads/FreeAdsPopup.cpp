#include "offers/removeads/FreeAdsPopup.h"

#include "config/remote/RemoteGates.h"
#include "framework/ui/BaseMenu.h"
#include "offers/removeads/OfferRemoveAdsManager.h"
#include "player/GameData.h"
#include "shop/PackCard.h"
#include "shop/sales/GameAds.h"
#include "shop/sales/GameIAP.h"
#include "startup/GameManager.h"

FIELDS_OF(FreeAdsPopup, pack)
FIELDS_OF(RemoveAdsButtonMain)

void FreeAdsPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  PackOffer offer{.pack = GameIAP::GetPackOr(OfferRemoveAdsManager::I->packageNamePopupAds(), GameIAP::RemovePopupAds),
                  .location = identifier,
                  .type = eIAPLiveOpsType::Offer};
  offer.sale.content = GameIAP::RemovePopupAds;
  offer.price = GameIAP::VideoPrice(offer.pack);
  pack->onPaid = Do(this, [this] { Close(); });
  pack->SetOffer(offer);
}

bool RemoveAdsButtonMain::CanShow() const {
  const RemoteGates& gates = RemoteGates::Now();
  int won = GameData::I->MaxLevelPlayed();
  return GameAds::StatusPackRemoveAds && !GameManager::IsChina && OfferRemoveAdsManager::IsOffered() &&
         !OfferRemoveAdsManager::I->IsAvailable() && won >= gates.Unlock_Level_RemoveAds_Icon - 1 &&
         won < gates.End_Level_RemoveAds - 1;
}

void RemoveAdsButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(FreeAdsPopup::identifier);
}
