// SingleBundlePopup.cpp: shows one of the two packs, and greets at home for both.
#include "offers/starter/SingleBundlePopup.h"

#include "engine/ui/Graphic.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "menus/widgets/TitleBannerItem.h"
#include "offers/starter/StarterPackManager.h"
#include "offers/weekend/WeekendPackManager.h"
#include "sales/GameIAP.h"
#include "sales/GlobalStore.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

// One popup serves both the starter pack and the weekend pack, and the shop name in its first
// parameter decides which. Init picks the pictures and the event by that name, and OfferOf builds
// the offer from the matching manager. The steps at home open the same popup, each with the name
// of its own manager.
FIELDS_OF(SingleBundlePopup, ribbon, emblem, velvet, starterScene, weekendScene, starterRibbon, weekendRibbon, starterVelvet,
          weekendVelvet, pack)
eDynamicEventType SingleBundlePopup::eventType() const { return isWeekend ? WeekendPackManager::TYPE : StarterPackManager::TYPE; }

void SingleBundlePopup::Init(const MenuParams& initParams) {
  // Without a name, the popup shows the starter pack.
  std::string name = initParams.Get(0, std::string(StarterPackManager::SHOP_NAME));
  // Set before OfferPopup::Init, because eventType() depends on it and would otherwise answer for
  // the wrong pack while the base class runs.
  isWeekend = name == WeekendPackManager::SHOP_NAME;
  callback = initParams.Get<Action<>>(1);
  OfferPopup::Init(initParams);
  ribbon->SetTitle(name + "_Name");
  ribbon->Get<Image>()->SetSprite(isWeekend ? weekendRibbon : starterRibbon);
  velvet->SetSprite(isWeekend ? weekendVelvet : starterVelvet);
  emblem->SetSprite(isWeekend ? weekendScene : starterScene);

  PackOffer offer = OfferOf(name);
  offer.location = identifier;
  pack->onPaid = Do(this, [this] { Close(); });
  pack->SetOffer(offer);
}

static PackOffer OfferOfWeekend() {
  const WeekendPackManager& weekend = *WeekendPackManager::I;
  PackOffer offer{.event = weekend.TYPE, .price = weekend.ConfigPack.chinaAdsCount};
  offer.sale.reason = eTEarnLocation::weekendsale;
  offer.sale.rewards = weekend.ConfigPack.Rewards();
  // The weekend pack counts as sold whenever its event is not available, while the starter pack
  // below does so only once it is bought.
  if (!weekend.IsAvailable()) offer.state = ePackState::Sold;
  return offer;
}

static PackOffer OfferOfStarter() {
  const StarterPackManager& starter = *StarterPackManager::I;
  PackOffer offer{.event = starter.TYPE, .price = starter.AdsNeeded()};
  offer.sale.reason = eTEarnLocation::starterpack;
  offer.sale.rewards = starter.RewardList();
  if (starter.IsBought()) offer.state = ePackState::Sold;
  return offer;
}

// A name other than the weekend pack's gets the starter pack's rewards and price, though the store
// pack is still looked up by the name itself.
PackOffer SingleBundlePopup::OfferOf(const std::string& name) {
  PackOffer offer = name == WeekendPackManager::SHOP_NAME ? OfferOfWeekend() : OfferOfStarter();
  // The result may be empty, so it is tested before the store is asked for rewards.
  offer.pack = GlobalStore::CheckPackNameDynamic(nullptr, name);
  offer.sale.content = name;
  offer.sale.locationType = eTLocationType::offer;
  // Without a table, the pack holds what the store says.
  if (offer.sale.rewards.empty() && offer.pack) offer.sale.rewards = GameIAP::RewardsOf(*offer.pack);
  return offer;
}

// ---- At home

template <class Manager>
static Routine CRShowAtHome() {
  // The name is wrapped in a std::string, the type that Init reads. No callback is passed along.
  return Home::CRWaitToShowPopup(SingleBundlePopup::identifier, {std::string(Manager::SHOP_NAME)});
}

// The template makes a separate CRShowAtHome for each manager, so a plain function pointer is
// enough to know which pack to open.
template <class Manager>
static void HandIn(eHomeStep step, int (*priority)()) {
  Home::SetStep(step, {.run = &CRShowAtHome<Manager>, .priority = priority, .kind = eHomeKind::Offer, .offer = Manager::TYPE});
}

// The priorities are passed as plain function pointers, so these lambdas can't capture anything
// and read the managers through their globals. The starter pack has one more condition,
// IsOfferedAtHome, and gets priority 0 when that fails.
void SingleBundlePopup::HandInSteps() {
  HandIn<WeekendPackManager>(eHomeStep::OfferWeekendPack, [] { return OfferTurn::OnceInAWindow(WeekendPackManager::TYPE); });
  HandIn<StarterPackManager>(eHomeStep::OfferStarterBundle, [] {
    return StarterPackManager::I->IsOfferedAtHome() ? OfferTurn::OnceInAWindow(StarterPackManager::TYPE) : 0;
  });
}
