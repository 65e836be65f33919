#include "offers/traveldeal/OfferTravelDealPopup.h"

#include "engine/ui/Graphic.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "offers/traveldeal/OfferTravelDealManager.h"

FIELDS_OF(OfferTravelDealPopup, emblem, scenes, pack)
FIELDS_OF(OfferTravelDealMain)
FIELDS_OF(OfferTravelDealBanner, pack, timeBoard)

void OfferTravelDealPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  OfferTravelDealManager& deal = *OfferTravelDealManager::I;
  emblem->SetSprite(scenes.at(size_t(deal.saveData.themeType)));
  pack->onPaid = Do(this, [this] { Close(); });
  pack->SetOffer(deal.Offer(identifier));
  deal.SetShown();
}

// ---- At home, once in its time

static Routine CRShowAtHome() {
  if (!OfferPopup::MayGreet(OfferTravelDealPopup::TYPE)) co_return;
  co_await OfferPopup::CROpenAtHome(OfferTravelDealPopup::TYPE, OfferTravelDealPopup::identifier, MenuParams::Empty());
  DynamicLiveOpsManager::I->OnLiveOpsEventShowStartup(OfferTravelDealPopup::TYPE);
}

void OfferTravelDealPopup::HandInStep() {
  AreaMenuMain::SetStep(eHomeStep::OfferTravelDeal, {.run = &CRShowAtHome, .kind = eHomeKind::Offer, .trigger = TYPE});
}

bool OfferTravelDealMain::CanShow() const { return OfferTravelDealManager::I->IsShowInMain(); }

// ---- Below the popups of levels

bool OfferTravelDealBanner::CanShow(const std::string&, bool) const { return OfferTravelDealManager::I->IsShowInBanner(); }

void OfferTravelDealBanner::UpdateUI() {
  const OfferTravelDealManager& deal = *OfferTravelDealManager::I;
  pack->SetOffer(deal.Offer(GetInParents<BaseUIMenu>()->UIIdentifier));
  deal.ShowTimeOn(*timeBoard);
}
