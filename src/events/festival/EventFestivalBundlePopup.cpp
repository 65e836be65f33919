#include "events/festival/EventFestivalBundlePopup.h"

#include "events/festival/EventFestivalManager.h"
#include "menus/main/AreaMenuMain.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/GameIAP.h"
#include "shop/PackCard.h"
#include "startup/records/GameData.h"

FIELDS_OF(EventFestivalBundlePopup, pack)

void EventFestivalBundlePopup::Init(const MenuParams& initParams) {
  FestivalPopup::Init(initParams);
  callback = initParams.Get<Action<>>(0);
  const EventFestivalManager& festival = *EventFestivalManager::I;
  const PackageInfo* sold = GameIAP::GetPack(festival.saveData.packageName);
  PackOffer offer{.pack = sold ? sold : GameIAP::GetPack(EventFestivalManager::SHOP_NAME), .event = eventType(), .location = identifier};
  offer.sale.content = EventFestivalManager::SHOP_NAME;
  offer.sale.locationType = eTLocationType::offer;
  offer.sale.reason = eTEarnLocation::festival_pack;
  offer.sale.rewards = festival.ConfigIAP.Rewards();
  offer.price = festival.ConfigIAP.chinaAdsCount;
  pack->onPaid = Do(this, [this] { Close(); });
  pack->SetOffer(offer);
}

// ---- At home

bool EventFestivalBundlePopup::MayGreet() {
  const EventFestivalManager& festival = *EventFestivalManager::I;
  return !HasGreetedToday() && festival.CanShowButtonIAPMain() && !festival.saveData.hasShownBundle && GameData::I->MaxLevelPlayed() >= GREETS_FROM;
}

Routine EventFestivalBundlePopup::CRShowAtHome() {
  if (!MayGreet()) co_return;
  NoteGreeting();
  EventFestivalManager::I->saveData.hasShownBundle = true;
  EventFestivalManager::I->SetDataChanged();
  MenuParams none;
  co_await AreaMenuMain::I->CRWaitToShowPopup(identifier);
}
