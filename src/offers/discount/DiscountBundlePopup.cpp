// DiscountBundlePopup.cpp: fills the cards of the packs, and greets at home.
#include "offers/discount/DiscountBundlePopup.h"

#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "offers/discount/DiscountPackManager.h"
#include "sales/GameIAP.h"
#include "sales/GlobalStore.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

FIELDS_OF(DiscountBundlePopup, GroupMessage, GroupBundle, PackList)
FIELDS_OF(DiscountBundleMain)
FIELDS_OF(HashTagsOfferDiscountPack)
METHODS_OF(DiscountBundlePopup, OnOk)
const eDynamicEventType DiscountBundlePopup::TYPE = eDynamicEventType::DiscountPack;

// Opens in one of two states: the greeting with the packs hidden, or the packs at once. OnOk leads
// from the first to the second.
void DiscountBundlePopup::Init(const MenuParams& initParams) {
  bool greets = initParams.Get(0, false);
  callback = initParams.Get<Action<>>(1);
  OfferPopup::Init(initParams);
  GroupMessage->SetActive(greets);
  GroupBundle->SetActive(!greets);
  ShowPacks();
}

void DiscountBundlePopup::OnOk() {
  GroupMessage->SetActive(false);
  GroupBundle->SetActive(true);
  ShowPacks();
}

// Describes the pack in one place for both this popup and the shop, so it leaves the location for
// the caller to set.
PackOffer DiscountBundlePopup::OfferOf(const std::string& place) {
  const DiscountPackManager& discount = *DiscountPackManager::I;
  const DiscountPackInfo* row = discount.PackAt(place);
  PackOffer offer{.pack = GlobalStore::CheckPackNameDynamic(nullptr, place), .event = discount.TYPE, .title = place + "_Name"};
  offer.sale.content = place;
  offer.sale.locationType = eTLocationType::offer;
  offer.sale.reason = eTEarnLocation::discountpack;
  if (row) offer.sale.rewards = row->Rewards();
  if (row) offer.price = row->chinaAdsCount;
  // A place without a pack is marked as sold, too. Its offer has no rewards and keeps the default
  // price, so it must not look as if it could be bought.
  if (!row || discount.HasBuyPack(place)) offer.state = ePackState::Sold;
  return offer;
}

void DiscountBundlePopup::ShowPacks() {
  // The loop runs over the cards and uses the same index for PackListToCheck, so there must not be
  // more cards than places.
  for (size_t i = 0; i < PackList.size(); i++) {
    PackOffer offer = OfferOf(DiscountPackManager::PackListToCheck[i]);
    offer.location = identifier;
    // Hides the card if the table has no pack for its place. A pack that was bought stays visible
    // and is shown as sold.
    PackList[i]->SetActive(DiscountPackManager::I->PackAt(DiscountPackManager::PackListToCheck[i]));
    PackList[i]->onPaid = Do(this, [this] { OnPaid(); });
    PackList[i]->SetOffer(offer);
  }
}

void DiscountBundlePopup::OnPaid() {
  // After the first of two purchases the popup stays open for the other pack. With a single row in
  // the table, buying the pack in the first place is enough to close it.
  if (DiscountPackManager::I->HasBuyAllPack()) Close();
}

// ---- At home

static int PriorityAtHome() {
  const DiscountPackManager& discount = *DiscountPackManager::I;
  // Asks for a turn as long as the event is shown at home and its first notice hasn't been given.
  // After that the priority is 0.
  return discount.IsShowInMain() && !discount.isShowPopupFirstTime() ? OfferTurn::NEW : 0;
}

static Routine CRShowAtHome() {
  // True opens the popup with its greeting instead of the packs.
  MenuParams parameters = {true};
  co_await Home::CRWaitToShowPopup(DiscountBundlePopup::identifier, parameters);
}

void DiscountBundlePopup::HandInStep() {
  Home::SetStep(eHomeStep::DiscountPack,
                {.run = &CRShowAtHome, .priority = &PriorityAtHome, .kind = eHomeKind::Offer, .offer = DiscountPackManager::TYPE});
}
