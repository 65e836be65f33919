// OfferTravelDealPopup.cpp: fills the popup and the board of the deal.
#include "offers/traveldeal/OfferTravelDealPopup.h"

#include "engine/ui/Graphic.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "offers/traveldeal/OfferTravelDealManager.h"

// Fills the deal's popup and its board from the same Offer, and gives the home a step that opens
// the popup. PriorityAtHome tells the home whether the deal is new, and CRShowAtHome begins the
// event before it waits for the popup. Init then calls SetShown, without which the board stays
// hidden.
FIELDS_OF(OfferTravelDealPopup, emblem, scenes, pack)
FIELDS_OF(OfferTravelDealMain)
FIELDS_OF(OfferTravelDealBanner, pack, timeBoard)
const eDynamicEventType OfferTravelDealPopup::TYPE = eDynamicEventType::OfferTravelDeal;

void OfferTravelDealPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  OfferTravelDealManager& deal = *OfferTravelDealManager::I;
  // The city's number is the index: Paris is 0 and NewYork is 1, so scenes needs both in this
  // order.
  emblem->SetSprite(scenes.at(size_t(deal.saveData.themeType)));
  pack->onPaid = Do(this, [this] { Close(); });
  pack->SetOffer(deal.Offer(identifier));
  deal.SetShown();
}

// ---- At home. The two hours begin when the popup opens

static int PriorityAtHome() {
  const OfferTravelDealManager& deal = *OfferTravelDealManager::I;
  // All three must hold. Once the notice has been shown, the priority falls to 0.
  const bool isNew = deal.IsEventReady(true) && deal.HasDataDLC() && !deal.HasShownNotify();
  return isNew ? OfferTurn::NEW : 0;
}

static Routine CRShowAtHome() {
  DynamicLiveOpsManager::I->Begin(OfferTravelDealPopup::TYPE);
  co_await Home::CRWaitToShowPopup(OfferTravelDealPopup::identifier);
  DynamicLiveOpsManager::I->OnLiveOpsEventShowStartup(OfferTravelDealPopup::TYPE);
}

void OfferTravelDealPopup::HandInStep() {
  Home::SetStep(eHomeStep::OfferTravelDeal,
                {.run = &CRShowAtHome, .priority = &PriorityAtHome, .kind = eHomeKind::Offer, .offer = TYPE, .byRules = true});
}

// ---- Below the popups of levels

bool OfferTravelDealBanner::CanShow(const std::string&, bool) const { return OfferTravelDealManager::I->IsShowInBanner(); }

void OfferTravelDealBanner::UpdateUI() {
  const OfferTravelDealManager& deal = *OfferTravelDealManager::I;
  // The board must sit inside a BaseUIMenu, whose identifier becomes the offer's location. The
  // popup passes its own identifier instead.
  pack->SetOffer(deal.Offer(GetInParents<BaseUIMenu>()->UIIdentifier));
  deal.ShowTimeOn(*timeBoard);
}
