// OfferWelcomeBackManager.cpp: notices that the player has been away, and sells the packs for a day.
#include "offers/welcomeback/OfferWelcomeBackManager.h"

#include "config/remote/RemoteGates.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/home/Home.h"
#include "offers/welcomeback/OfferWelcomeBackPopup.h"
#include "player/times/Lasting.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/SharedDays.h"
#include "services/server/TimeOnline.h"
#include "services/store/PackSale.h"

FIELDS_OF(ConfigOfferWelcomeBackRecord, Named(content, "namePack"), tagValue, rewardType, amount, addType, adsChina)
FIELDS_OF(OfferWelcomeBackManager::SaveData, saveDateWelcomeBackPack, visitOfThisDay, dateShowWelcomeBackPack, isClaimPack_1,
          isClaimPack_2, isFirstReward, listCheckClaimedChina)
FIELDS_OF(OfferWelcomeBackManager, saveData, hasShowWelcomebackPack)
const eDynamicEventType OfferWelcomeBackManager::TYPE = eDynamicEventType::WelcomeBack;

void OfferWelcomeBackManager::Awake() {
  OfferWelcomeBackPopup::HandInStep();
  Home::OnStartPass.Add(this, &OfferWelcomeBackManager::NoteVisit);
}

bool OfferWelcomeBackManager::HandleConfig() {
  listConfig = GetConfig<ConfigOfferWelcomeBackRecord>(KEY_CONFIG_URL);
  return !listConfig.empty();
}

// ---- The player comes back

// Visits are noted on all days, also while there is no such offer: otherwise it would greet players who come every day.
void OfferWelcomeBackManager::NoteVisit() {
  const auto dayOf = [](int64_t time) { return int(TimeOnline::FromTimeStamp(time).DayNumber()); };
  int64_t &former = saveData.saveDateWelcomeBackPack, &latest = saveData.visitOfThisDay;
  if (dayOf(latest) == TimeOnline::Today()) return;
  // The greeting calls SetDateNow. If it couldn't come at the latest visit, as without the server's time, it is still due.
  const bool isGreetingDue = IsAvailable() && former > 0 && dayOf(latest) - dayOf(former) >= RemoteGates::Now().Cheat_Welcome_Back;
  if (latest > 0 && !isGreetingDue) former = latest;
  latest = TimeOnline::WallClock();
  SetDataChanged();
}

int OfferWelcomeBackManager::OfflineTimeDay() const {
  if (saveData.saveDateWelcomeBackPack < 0) return 0;
  const int64_t awaySeconds = TimeOnline::WallClock() - saveData.saveDateWelcomeBackPack;
  return int(awaySeconds / DateTime::SECONDS_PER_DAY);
}

bool OfferWelcomeBackManager::HasBeenAway() const {
  int64_t lastVisit = saveData.saveDateWelcomeBackPack;  // A copy, since CheckPassedDays changes what it is given.
  return IsAvailable() && SharedHelper::CheckPassedDays(lastVisit, RemoteGates::Now().Cheat_Welcome_Back, true);
}
bool OfferWelcomeBackManager::IsReturning() const { return HasBeenAway() && TimeOnline::IsServerTimeReady(); }

void OfferWelcomeBackManager::SetDateNow() {
  saveData.saveDateWelcomeBackPack = TimeOnline::WallClock();
  SetDataChanged();
}

std::vector<PrimitiveRewardInfo> OfferWelcomeBackManager::GetWelcomeBackGift() {
  std::vector<PrimitiveRewardInfo> gift;
  constexpr int SECONDS_OF_POWERS = 1800;
  for (auto type : {ePrimitiveRewardType::Horseshoe, ePrimitiveRewardType::RocketBall, ePrimitiveRewardType::Colours})
    gift.emplace_back(type, SECONDS_OF_POWERS, ePrimitiveRewardAddType::Time);
  return gift;
}

GivenRewards OfferWelcomeBackManager::ClaimGift() {
  if (!saveData.isFirstReward) return {};
  saveData.isFirstReward = false;
  return GiveMarked(GetWelcomeBackGift(), eTLocationType::progression, eTEarnLocation::welcomegift);
}

// ---- The packs

int64_t OfferWelcomeBackManager::PacksTimeLeft() const {
  int64_t now = TimeOnline::Stopwatch();
  return Lasting::End(saveData.dateShowWelcomeBackPack, DateTime::SECONDS_PER_DAY, now) - now;
}

void OfferWelcomeBackManager::OpenPacks() {
  if (PacksTimeLeft() > 0) return;
  saveData.dateShowWelcomeBackPack = TimeOnline::Stopwatch() + DateTime::SECONDS_PER_DAY;
  SetDataChanged();
  PrepareAvailable();
  OnAvailableChanged(TYPE, IsAvailable());  // The home must look at the button again.
}

void OfferWelcomeBackManager::PrepareAvailable() {
  crWatchPacks.Stop();
  if (PacksTimeLeft() > 0) crWatchPacks = StartRoutine(CRWatchPacks());
}

Routine OfferWelcomeBackManager::CRWatchPacks() {
  while (PacksTimeLeft() > 0) co_await Seconds(1);
  OnAvailableChanged(TYPE, IsAvailable());
}

int64_t OfferWelcomeBackManager::GetRemainTime() const {
  const int64_t timeOfEvent = DynamicEvent::GetRemainTime();
  const int64_t timeOfPacks = PacksTimeLeft();
  return timeOfPacks > 0 ? std::min(timeOfEvent, timeOfPacks) : timeOfEvent;
}

void OfferWelcomeBackManager::OnPackBought(const PackSale& sale) {
  // The table may have renamed the pack while the player paid for it. Then it is the one that the player didn't have yet.
  const bool isKnown = std::ranges::count(listConfig, sale.content, &ConfigOfferWelcomeBackRecord::content) > 0;
  const bool isFirstPack = isKnown ? sale.content == listConfig[0].content : !saveData.isClaimPack_1;
  if (isFirstPack) saveData.isClaimPack_1 = true;
  else saveData.isClaimPack_2 = true;
}
