#include "offers/sevendays/Offer7DaysPackManger.h"

#include "config/AddRewards.h"
#include "engine/core/Text.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/widgets/GlobalRewards.h"
#include "offers/sevendays/Offer7DaysPackPopup.h"
#include "online/transport/SharedDays.h"
#include "online/transport/TimeOnline.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"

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
  if (saveData.offerType != eOffer7DaysType::None)
    return GiveAtOnce(CurrentEventId(), sale.content, maxDaily);  // paid while another week runs
  saveData.offerType = Parse<eOffer7DaysType>(sale.content).value_or(eOffer7DaysType::None);
  saveData.counterDaily = saveData.missedDays = 0;
  saveData.lastDateTime = -1;
  SharedHelper::CheckPassedDays(saveData.lastDateTime, 1, true);
}

// Which of the weeks it is, for designers.
static TrackSourceInfo Week(const std::string& pack) { return {.reason = "offer_" + Text::Lower(pack) + "_pack"}; }

// While the table lacks his days, they wait for another one.
bool Offer7DaysPackManger::IsPaidAhead() const {
  return saveData.offerType != eOffer7DaysType::None && !DaysOf(CurrentEventId(), NameOf(saveData.offerType), 1).empty();
}

void Offer7DaysPackManger::ClaimDay() {
  int days = 0;
  if (!IsPaidAhead() || !TimeOnline::IsServerTimeReady()) return;
  if (!SharedHelper::CheckPassedDays(saveData.lastDateTime, days, 1, true)) return;
  days = std::min(days, maxDaily - saveData.counterDaily);
  saveData.counterDaily += days;
  saveData.missedDays += days - 1;
  bool isOver = saveData.counterDaily >= maxDaily;
  Claim(CurrentEventId(), isOver ? 1 + saveData.missedDays : 1, isOver);
}

void Offer7DaysPackManger::Claim(const std::string& eventId, int days, bool isOver) {
  std::string pack = NameOf(saveData.offerType);
  if (isOver) ResetAllSetting();
  ExportResourceManager::Detail week(Week(pack));
  for (const PrimitiveRewardInfo& given :
       EndClaim(DaysOf(eventId, pack, days), eTLocationType::offer, eTEarnLocation::sevendays_offer).infos)
    GlobalRewards::AddRewardItem(today, given.Type, given.Amount, given.AddType);
}

void Offer7DaysPackManger::ResetAllSetting() {
  saveData.counterDaily = saveData.missedDays = 0;
  saveData.offerType = eOffer7DaysType::None;
  saveData.listCheckClaimed.clear();
  saveData.listCheckClaimedChina.clear();
  SetDataChanged();
}

// ---- What is owed when nobody will count the days any more

void Offer7DaysPackManger::GiveAtOnce(const std::string& eventId, const std::string& pack, int days) {
  ExportResourceManager::Detail week(Week(pack));
  PrimitiveRewardInfo::ClaimAll(DaysOf(eventId, pack, days), eTLocationType::offer, eTEarnLocation::sevendays_offer);
}

// The next window begins: all that is left of the week comes at once. If its own table still lacks it, then by the next one's.
void Offer7DaysPackManger::PayOwed(const std::string& window) {
  if (saveData.offerType == eOffer7DaysType::None) return;
  bool isHere = !DaysOf(window, NameOf(saveData.offerType), 1).empty();
  Claim(isHere ? window : EventInfo->id, maxDaily - saveData.counterDaily + saveData.missedDays, true);
}

void Offer7DaysPackManger::GrantPack(const PackSale& sale, const std::string& eventId) {
  ExportResourceManager::Detail week(Week(sale.content));
  PackListEvent::GrantPack(sale, eventId);
  if (eventId != CurrentEventId()) GiveAtOnce(eventId, sale.content, maxDaily);
}
