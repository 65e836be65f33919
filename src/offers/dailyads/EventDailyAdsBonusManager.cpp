// EventDailyAdsBonusManager.cpp: counts the days, and chooses the card for the pack.
#include "offers/dailyads/EventDailyAdsBonusManager.h"

#include <cassert>

#include "cards/CollectionManager.h"
#include "config/remote/RemoteGates.h"
#include "engine/core/Random.h"
#include "liveops/EventTracking.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "offers/dailyads/EventDailyAdsBonusPopup.h"
#include "player/GameData.h"
#include "player/times/FreeAgain.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/SharedDays.h"
#include "services/server/TimeOnline.h"
#include "shop/OfferTag.h"

FIELDS_OF(ConfigEventDailyAdsBonusRecord, id, amount, type, addType)
FIELDS_OF(ConfigEventDailyAdsBonusPackRecord, amount, type, addType, adsChina)
FIELDS_OF(EventDailyAdsBonusManager::SaveData, lastDateTime, checkClaimedPack, listCheckClaimed, trackingIndexData, indexData, day,
          cardId, isFirstRandomCard, needActiveUntilEndEvent, packageName)
FIELDS_OF(EventDailyAdsBonusManager, saveData)
METHODS_OF(EventDailyAdsBonusManager, AddDay)
const eDynamicEventType EventDailyAdsBonusManager::TYPE = eDynamicEventType::DailyBonusAds;

EventDailyAdsBonusManager::EventDailyAdsBonusManager() {
  KeyDict = {{KEY_PACKAGE_NAME, ""}};
  KeyUrlDict = {{KEY_CONFIG_URL, ""}, {KEY_CONFIG_PACK_URL, ""}};
}

void EventDailyAdsBonusManager::Awake() {
  HandInGreeting<EventDailyAdsBonusPopup>(eHomeStep::DailyAdsBonus);
  onDayEnd = Do(this, [this] {
    CheckAvailable();
    OnAvailableChanged(TYPE, IsAvailable());  // One more reward is open.
    OnNotifyShowStatusChanged(TYPE, HasShownNotify());
  });
}

// ---- The days

// Counts today if that hasn't been done. The day opens its reward at once, even while the game is running. Days before the
// offer has begun for the player open nothing.
void EventDailyAdsBonusManager::CheckDay() {
  if (IsClaimedAllList() || !TimeOnline::IsServerTimeReady()) return;
  const bool isFirstDay = saveData.lastDateTime < 0;
  if (!isFirstDay) {
    FreeAgain::VIDEO_GIFT.Remember(DateTime(saveData.lastDateTime * DateTime::SECOND).DayNumber());
    if (!FreeAgain::VIDEO_GIFT.IsOpen()) return;
    if (saveData.needActiveUntilEndEvent) saveData.indexData++;
  }
  FreeAgain::VIDEO_GIFT.Take();
  int daysSinceLast = 0;
  SharedHelper::CheckPassedDays(saveData.lastDateTime, daysSinceLast, 1, true);  // Notes today, too.
  saveData.day += std::max(daysSinceLast, 1);
  SetDataChanged();
}

void EventDailyAdsBonusManager::AddDay(int days) {
  saveData.day += days;
  SetDataChanged();
}

void EventDailyAdsBonusManager::CheckTrackingIndexData() {
  for (; saveData.trackingIndexData <= indexData(); saveData.trackingIndexData++) {
    EventTracking::TrackEventDailyBonusAdsPackMilestone(saveData.trackingIndexData);
    SetDataChanged();
  }
}

// ---- Rewards

// Should two rewards have the same id by mistake, there is a mark for each of them.
bool EventDailyAdsBonusManager::IsTaken(int step) const {
  assert(step >= 0 && step < int(listConfig.size()));
  const auto reward = listConfig.begin() + step;
  const auto earlierOfSameId = std::count_if(listConfig.begin(), reward, [&](const auto& row) { return row.id == reward->id; });
  const auto takenOfSameId = std::ranges::count_if(
      saveData.listCheckClaimed, [&](const ValueClaimInfo& mark) { return mark.isClaimed && mark.value == reward->id; });
  return takenOfSameId > earlierOfSameId;
}

int EventDailyAdsBonusManager::Next() const {
  int step = 0;
  while (step < int(listConfig.size()) && IsTaken(step)) step++;
  return step;
}

void EventDailyAdsBonusManager::MarkTaken(int id) {
  std::vector<ValueClaimInfo>& marks = saveData.listCheckClaimed;
  auto mark = std::ranges::find_if(marks, [id](const ValueClaimInfo& known) { return !known.isClaimed && known.value == id; });
  if (mark == marks.end()) mark = marks.insert(marks.end(), {.value = id});
  mark->isClaimed = true;
}

GivenRewards EventDailyAdsBonusManager::Claim(int step) {
  if (!IsOpen(step)) return {};
  const ConfigEventDailyAdsBonusRecord& row = listConfig[size_t(step)];
  return EndClaim({row.Reward()}, eTLocationType::offer, eTEarnLocation::dailybonus_ads, [&] {
    MarkTaken(row.id);
    EventTracking::TrackEventDailyBonusAdsPackClaim(row.id);
  });
}

// ---- The pack

void EventDailyAdsBonusManager::RandomCard() {
  const bool hasCard = CollectionSetCardConfig::I->cardDict.Find(saveData.cardId);
  if (hasCard) return;
  saveData.cardId = DrawCard();
  SetDataChanged();
}

// The rarest of the cards that the player lacks. The first one has at least 3 stars, so that the pack is worth a look. If
// there is none, any rare card, which the player may have already. -1: no card at all.
int EventDailyAdsBonusManager::DrawCard() {
  constexpr int MOST_STARS = 5, RARE = 4;
  const int leastStars = saveData.isFirstRandomCard ? 3 : 1;
  std::vector<CollectionCardData> missing = CollectionManager::I->GetListCardsInUnlockedSets(true, leastStars, MOST_STARS);
  if (!missing.empty()) {
    saveData.isFirstRandomCard = false;
    Random::Game().Shuffle(missing);
    return std::ranges::max_element(missing, {}, &CollectionCardData::star)->id;
  }
  std::vector<CollectionCardData> rare = CollectionManager::I->GetListCardsInUnlockedSets(false, RARE, MOST_STARS);
  Random::Game().Shuffle(rare);
  return rare.empty() ? -1 : rare[0].id;
}

void EventDailyAdsBonusManager::OnPackBought(const PackSale&) {
  saveData.checkClaimedPack = {};
  saveData.cardId = -1;
  RandomCard();
}

// ---- The life of the event

bool EventDailyAdsBonusManager::CheckUnlockCondition() const {
  return saveData.day > OPEN_TO_ALL || IsOpenFrom(RemoteGates::Now().Unlock_Level_Daily_Ads_Bonus);
}

bool EventDailyAdsBonusManager::CheckEndCondition() const {
  const bool hasPaidBefore = !GameData::I->IsFreeUser() && !saveData.needActiveUntilEndEvent;
  return IsClaimedAllList() || hasPaidBefore;
}

void EventDailyAdsBonusManager::RegisterCallback() {
  ListenUntilOver(IAPManager::EventOnIAPPackRefreshed, &EventDailyAdsBonusManager::CheckEventAvailable);
}

bool EventDailyAdsBonusManager::HandleConfig() {
  if (!KeyDict.Get(KEY_PACKAGE_NAME).empty()) saveData.packageName = KeyDict.Get(KEY_PACKAGE_NAME);
  listConfig = GetConfig<ConfigEventDailyAdsBonusRecord>(KEY_CONFIG_URL);
  listPackConfig = GetConfig<ConfigEventDailyAdsBonusPackRecord>(KEY_CONFIG_PACK_URL);
  // Games from before 1 January 2027, on the player's other device, expect a mark for each reward, with its id.
  std::vector<ValueClaimInfo>& marks = saveData.listCheckClaimed;
  for (const ConfigEventDailyAdsBonusRecord& row : listConfig)
    if (std::ranges::count(marks, row.id, &ValueClaimInfo::value) == 0) marks.push_back({.value = row.id});
  return !listConfig.empty() && !listPackConfig.empty();
}

void EventDailyAdsBonusManager::CheckAvailable() {
  if (EventStatus() == eEventStatus::Running) CheckDay();
  DynamicEvent::CheckAvailable();
  if (IsAvailable()) CheckTrackingIndexData();
}

void EventDailyAdsBonusManager::PrepareAvailable() {
  saveData.needActiveUntilEndEvent = true;
  RandomCard();
}
