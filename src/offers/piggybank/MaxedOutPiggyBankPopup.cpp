// MaxedOutPiggyBankPopup.cpp: fills the card, and greets at home.
#include "offers/piggybank/MaxedOutPiggyBankPopup.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "offers/piggybank/MaxedOutPiggyBankManager.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

// Builds the popup's only offer from the manager's save, and lets the home open the popup by
// itself. Init chooses the pack, the price and the coins, and hands them to the card, which closes
// the popup when it is paid. For the home, the priority is 0 as soon as canShowPopup is false, so
// the routine has no turn then.
FIELDS_OF(MaxedOutPiggyBankPopup, pack)
FIELDS_OF(MaxedOutPiggyBankMain)
const eDynamicEventType MaxedOutPiggyBankPopup::TYPE = eDynamicEventType::MaxedOut;

void MaxedOutPiggyBankPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  const auto& data = MaxedOutPiggyBankManager::I->saveData;
  PackOffer offer{.pack = GameIAP::GetPack(data.packageName), .event = eventType(), .location = identifier};
  // A package name that GetPack doesn't find falls back to the standard pack.
  if (!offer.pack) offer.pack = GameIAP::GetPack(MaxedOutPiggyBankManager::PACK_NAME);
  // The saved price is 0 by default. For videos that becomes 9, while prices of other types stay
  // as they are.
  const bool isVideoPriceMissing = data.priceType == ePriceType::Ads && data.price < 1;
  offer.price = isVideoPriceMissing ? MaxedOutPiggyBankManager::ADS_PRICE : data.price;
  offer.sale = {.content = MaxedOutPiggyBankManager::PACK_NAME,
                .rewards = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, MaxedOutPiggyBankManager::valueRewardCoin())},
                .locationType = eTLocationType::offer,
                .reason = eTEarnLocation::maxed_out,
                .priceType = data.priceType};
  // After the purchase, the card can still be filled, but as sold.
  if (data.isClaimed) offer.state = ePackState::Sold;
  pack->onPaid = Do(this, [this] { Close(); });
  pack->SetOffer(offer);
}

// ---- At home, once in each window

static int MaxedOutPriority() { return MaxedOutPiggyBankManager::I->canShowPopup() ? OfferTurn::NEW : 0; }
static Routine CRShowMaxedOut() { return Home::CRWaitToShowPopup(MaxedOutPiggyBankPopup::identifier); }

void MaxedOutPiggyBankPopup::HandInStep() {
  Home::SetStep(
      eHomeStep::OfferMaxedOut,
      {.run = &CRShowMaxedOut, .priority = &MaxedOutPriority, .kind = eHomeKind::Offer, .offer = eDynamicEventType::MaxedOut});
}
