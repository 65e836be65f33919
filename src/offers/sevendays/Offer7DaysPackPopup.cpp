// Offer7DaysPackPopup.cpp: fills the cards of the packs, greets at home, and shows the rewards of the day there.
#include "offers/sevendays/Offer7DaysPackPopup.h"

#include "config/rewards/ChestConfig.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeGift.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "offers/sevendays/Offer7DaysPackManger.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

// Init fills a card for each pack from the tables of Offer7DaysPackManger, with separate rewards
// for now, for each day and for the whole week. Two steps at home work beside it: one shows the
// rewards that ClaimDay has left in `today`, the other opens this popup while no week is running.
// Both read the manager's state, so they follow a purchase or the end of a week without being
// told.
FIELDS_OF(Offer7DaysPackPopup, packs, daily)
const eDynamicEventType Offer7DaysPackPopup::TYPE = eDynamicEventType::Offer7DaysPack;

void Offer7DaysPackPopup::Init(const MenuParams& initParams) {
  static constexpr const char* USUAL_PACKS[] = {GameIAP::Cute7Days, GameIAP::Noble7Days, GameIAP::Majestic7Days};
  using enum eOffer7DaysRewardType;
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  const Offer7DaysPackManger& week = *Offer7DaysPackManger::I;
  std::vector<std::string> names = week.Packs();
  for (size_t i = 0; i < packs.size(); i++) {
    packs[i]->SetActive(i < names.size());
    if (i >= names.size()) continue;
    // Taken without a check, so the names from Packs() must have rows in listConfig. This first
    // row alone decides the store name and the price in videos.
    const Offer7DaysPackConfig& first = *ConfigEventItemManager::GetDataByContent(week.listConfig, names[i]);
    PackOffer offer = OfferOf(names[i], week.RewardsOf(week.CurrentEventId(), names[i], Now), eTEarnLocation::sevendays_offer);
    // A pack beyond the third falls back on the last usual pack: index 3 becomes 2.
    offer.pack = GameIAP::GetPackOr(first.packageName, USUAL_PACKS[std::min(i, std::size(USUAL_PACKS) - 1)]);
    offer.price = first.adsChina;
    offer.title = names[i] + "7Days_Name";
    // One running week marks all cards as sold, not only the card of the pack that was bought.
    if (week.saveData.offerType != eOffer7DaysType::None) offer.state = ePackState::Sold;
    packs[i]->onPaid = Do(this, [this] { Close(); });
    packs[i]->SetOffer(offer);

    std::vector<PrimitiveRewardInfo> total = week.RewardsOf(week.CurrentEventId(), names[i], Total);
    // Only the first Total row of the table is shown; further ones are ignored.
    packs[i]->title->SetValue("Total", total.empty() ? "" : total[0].GetAmountText());
    std::vector<PrimitiveRewardInfo> day = week.RewardsOf(week.CurrentEventId(), names[i], Daily);
    GlobalRewards::Items items;
    // `daily` needs an entry for each card in use, and `items` must come back with at least one
    // item for each reward, since the loop below uses the same index for both.
    GlobalRewards::UpdateRewardItemChest(day, items, daily[i], {});
    for (size_t k = 0; k < day.size(); k++) items[k]->SetUI(day[k]);
  }
}

// ---- At home

// The rewards of the day, which the player has already.
static HomeGift TakeGift() {
  Offer7DaysPackManger& week = *Offer7DaysPackManger::I;
  // On the last day the manager has already reset offerType when the gift is shown, so None means
  // that this is the final gift.
  const bool isOver = week.saveData.offerType == eOffer7DaysType::None;
  // Copied before the clearing, which brings GiftPriority back to 0 so that the same gift isn't
  // shown twice.
  const std::vector<PrimitiveRewardInfo> today = week.today;
  week.today.clear();
  return {{today},
          {.textTitle = "Offer7DaysPack_Name",
           .textInfo = isOver ? "7DaysLastGift_Name" : "7DaysGift_Name",
           .chestType = eChestType::Chest03}};
}

// One above URGENT, so that waiting rewards rank higher than a step that is merely urgent.
static int GiftPriority() { return Offer7DaysPackManger::I->today.empty() ? 0 : HomeStep::URGENT + 1; }

// The offer has no button at home. So it greets again and again until the player buys a week, but new offers go first.
static int PriorityAtHome() {
  const Offer7DaysPackManger& week = *Offer7DaysPackManger::I;
  // During a week there is nothing to sell, since the player can hold one pack at a time.
  if (week.saveData.offerType != eOffer7DaysType::None || !OfferTurn::IsOn(week.TYPE)) return 0;
  return week.HasShownNotify() ? OfferTurn::SEEN : OfferTurn::NEW;
}

static Routine CRShowAtHome() { return Home::CRWaitToShowPopup(Offer7DaysPackPopup::identifier); }

void Offer7DaysPackPopup::HandInStep() {
  Home::SetStep(eHomeStep::WeekGift, {.gift = &TakeGift, .priority = &GiftPriority, .kind = eHomeKind::Gift});
  Home::SetStep(eHomeStep::Offer7Days,
                {.run = &CRShowAtHome, .priority = &PriorityAtHome, .kind = eHomeKind::Offer, .offer = TYPE});
}
