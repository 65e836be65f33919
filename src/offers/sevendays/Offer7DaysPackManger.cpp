// Offer7DaysPackManger.cpp: counts the days of the week, and gives their rewards.
#include "offers/sevendays/Offer7DaysPackManger.h"

#include "config/rewards/AddRewards.h"
#include "engine/core/Text.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/home/Home.h"
#include "menus/rewards/GlobalRewards.h"
#include "offers/sevendays/Offer7DaysPackPopup.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/SharedDays.h"
#include "services/server/TimeOnline.h"

// Runs the week that follows a purchase. OnPackBought starts the counters, ClaimDay moves them on
// when the player comes home on a new day, and PayOwed settles the rest if the next window begins
// first. While a week runs, counterDaily minus missedDays is the number of days already paid, and
// the methods rely on this to give maxDaily days in total. Rewards from Claim also go into
// `today`, from which the home shows them.
ENUM_NAMES(eOffer7DaysType)
ENUM_NAMES(eOffer7DaysRewardType)
FIELDS_OF(Offer7DaysPackConfig, packageName, offerType, offerRewardType, rewardType, amount, addType, adsChina)
FIELDS_OF(Offer7DaysPackManger::SaveData, lastDateTime, counterDaily, missedDays, offerType)
FIELDS_OF(Offer7DaysPackManger, saveData)
const eDynamicEventType Offer7DaysPackManger::TYPE = eDynamicEventType::Offer7DaysPack;

void Offer7DaysPackManger::Awake() {
  Home::OnStartPass.Add(this, &Offer7DaysPackManger::ClaimDay);
  Offer7DaysPackPopup::HandInStep();
}

Offer7DaysPackManger::Rewards Offer7DaysPackManger::RewardsOf(const std::string& eventId, const std::string& pack,
                                                              eOffer7DaysRewardType when) const {
  // A local variable, since the search takes the address of the name.
  std::string part = NameOf(when);
  return GetRewards(
      ConfigEventItemManager::GetListDataByContent(GetConfigOf<Offer7DaysPackConfig>(eventId, KEY_CONFIG_URL), pack, &part));
}

Offer7DaysPackManger::Rewards Offer7DaysPackManger::DaysOf(const std::string& eventId, const std::string& pack, int days) const {
  return Times(RewardsOf(eventId, pack, eOffer7DaysRewardType::Daily), days);
}

// ---- The week

void Offer7DaysPackManger::OnPackBought(const PackSale& sale) {
  PackListEvent::OnPackBought(sale);
  // A payment may arrive while another week is running. Then all days of this pack come at once.
  const bool isOtherWeekRunning = saveData.offerType != eOffer7DaysType::None;
  // Leaves the counters alone, so the running week goes on unchanged.
  if (isOtherWeekRunning) return GiveAtOnce(CurrentEventId(), sale.content, maxDaily);
  // A content that names none of the packs gives None, and then no week starts.
  saveData.offerType = Parse<eOffer7DaysType>(sale.content).value_or(eOffer7DaysType::None);
  saveData.counterDaily = 0;
  saveData.missedDays = 0;
  saveData.lastDateTime = -1;
  SharedHelper::CheckPassedDays(saveData.lastDateTime, 1, true);  // With -1 it only notes that today was counted.
}

// Lets statistics tell the three packs apart.
static TrackSourceInfo Week(const std::string& pack) { return {.reason = "offer_" + Text::Lower(pack) + "_pack"}; }

bool Offer7DaysPackManger::IsPaidAhead() const { return saveData.offerType != eOffer7DaysType::None; }

void Offer7DaysPackManger::ClaimDay() {
  if (!IsPaidAhead() || !TimeOnline::IsServerTimeReady()) return;
  int passedDays = 0;
  const bool isNewDay = SharedHelper::CheckPassedDays(saveData.lastDateTime, passedDays, 1, true);
  // Without this return, a second way home on the same day would give the reward again.
  if (!isNewDay) return;
  // Cuts a long absence down to the days that are left: with 4 days counted, 10 passed days become
  // 2.
  passedDays = std::min(passedDays, maxDaily - saveData.counterDaily);
  saveData.counterDaily += passedDays;
  // Today is not a missed day, hence the minus one. Coming on days 1, 4, 5 and 6 gives missedDays
  // 0, 2, 2, 2 and pays 1, 1, 1 and 3 days, which makes 6.
  saveData.missedDays += passedDays - 1;
  const bool isLastDay = saveData.counterDaily >= maxDaily;
  const int rewardedDays = isLastDay ? 1 + saveData.missedDays : 1;
  Claim(CurrentEventId(), rewardedDays, isLastDay);
}

void Offer7DaysPackManger::Claim(const std::string& eventId, int days, bool isOver) {
  // Must be read before the reset below, which sets offerType to None.
  std::string pack = NameOf(saveData.offerType);
  if (isOver) ResetAllSetting();
  ExportResourceManager::Detail week(Week(pack));
  const GivenRewards given = GiveMarked(DaysOf(eventId, pack, days), eTLocationType::offer, eTEarnLocation::sevendays_offer);
  // Adds to `today` instead of replacing it, so a gift that the home has not shown yet is kept.
  for (const PrimitiveRewardInfo& reward : given.infos)
    GlobalRewards::AddRewardItem(today, reward.Type, reward.Amount, reward.AddType);
}

// lastDateTime stays as it is, since OnPackBought sets it anew for the next week.
void Offer7DaysPackManger::ResetAllSetting() {
  saveData.counterDaily = 0;
  saveData.missedDays = 0;
  saveData.offerType = eOffer7DaysType::None;
  saveData.listCheckClaimed.clear();
  SetDataChanged();
}

// ---- What is owed when the days are no longer counted

void Offer7DaysPackManger::GiveAtOnce(const std::string& eventId, const std::string& pack, int days) {
  ExportResourceManager::Detail week(Week(pack));
  PrimitiveRewardInfo::ClaimAll(DaysOf(eventId, pack, days), eTLocationType::offer, eTEarnLocation::sevendays_offer);
}

// The next window begins, so all that is left of the week comes at once.
void Offer7DaysPackManger::PayOwed(const std::string& window) {
  if (saveData.offerType == eOffer7DaysType::None) return;
  // With 4 days counted and 2 of them missed, 2 were paid, so 6 - 4 + 2 = 4 are owed. The rewards
  // come from the table of the window passed in, not from the current one.
  const int remainingDays = maxDaily - saveData.counterDaily + saveData.missedDays;
  Claim(window, remainingDays, true);
}

void Offer7DaysPackManger::GrantPack(const PackSale& sale, const std::string& eventId) {
  ExportResourceManager::Detail week(Week(sale.content));
  PackListEvent::GrantPack(sale, eventId);
  // A pack from another window gets no week of its own, so its days come together with the
  // purchase.
  if (eventId != CurrentEventId()) GiveAtOnce(eventId, sale.content, maxDaily);
}
