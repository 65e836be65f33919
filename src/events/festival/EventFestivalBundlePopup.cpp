// EventFestivalBundlePopup.cpp: puts the festival's bundle on the popup's card, and offers it on the home.
#include "events/festival/EventFestivalBundlePopup.h"

#include "events/festival/EventFestivalManager.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

// Builds the offer from the festival's config and saved data and hands it to the card, which
// closes the popup once it is paid. At home, PriorityAtHome claims a turn until hasShownBundle is
// set, and CRShowAtHome sets it.
FIELDS_OF(EventFestivalBundlePopup, pack)

void EventFestivalBundlePopup::Init(const MenuParams& initParams) {
  FestivalPopup::Init(initParams);
  callback = initParams.Get<Action<>>(0);
  const EventFestivalManager& festival = *EventFestivalManager::I;
  PackOffer offer = OfferOf(EventFestivalManager::SHOP_NAME, festival.ConfigIAP.Rewards(), eTEarnLocation::festival_pack);
  offer.pack = GameIAP::GetPackOr(festival.saveData.packageName, EventFestivalManager::SHOP_NAME);
  offer.price = festival.ConfigIAP.chinaAdsCount;
  pack->onPaid = Do(this, [this] { Close(); });
  pack->SetOffer(offer);
}

// ---- At home

int EventFestivalBundlePopup::PriorityAtHome() {
  const EventFestivalManager& festival = *EventFestivalManager::I;
  return festival.CanShowButtonIAPMain() && !festival.saveData.hasShownBundle ? OfferTurn::NEW : 0;
}

Routine EventFestivalBundlePopup::CRShowAtHome() {
  co_await Home::CRWaitToShowPopup(identifier);
  // The flag is set only after the wait, so a routine that is stopped before then leaves the
  // bundle to be offered again.
  EventFestivalManager::I->saveData.hasShownBundle = true;
  EventFestivalManager::I->SetDataChanged();
}
