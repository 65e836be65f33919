// DefaultLiveOpsManager.cpp: the rules for segments, and the habits that they look at.
#include "liveops/DefaultLiveOpsManager.h"

#include "config/PriceConvertConfig.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "liveops/DynamicLiveOpsConfigHandler.h"
#include "liveops/LiveOpsAPIsImpl.h"
#include "liveops/LiveOpsTrackingManager.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "shop/sales/GameAds.h"
#include "shop/sales/GameIAP.h"
#include "shop/store/SubScriptionManager.h"

FIELDS_OF(LiveOpsProfile, Pay_TotalDay, Pay_PurchaseTime, Pay_PayLastMonth, Pay_PayPerMonth, Act_AvgTime)
FIELDS_OF(UserSegmentStats, user_info, segments, payment_segment, activity_segment)
FIELDS_OF(DefaultLiveOpsManager)

static constexpr eDynamicLiveOpsType TYPE = eDynamicLiveOpsType::Default;

// The last two handlers are coroutines that may wait for the saved records; the first two run at
// once. Whatever they count, they finish by passing fresh values to the rules.
void DefaultLiveOpsManager::Awake() {
  GameIAP::OnPurchaseSuccess.Add(this, &DefaultLiveOpsManager::HandlePurchaseSuccess);
  GameAds::OnWatchAdsSuccess.Add(this, &DefaultLiveOpsManager::HandleWatchAdsSuccess);
  GameData::OnUserSessionChanged.Add(this, &DefaultLiveOpsManager::HandleUserSessionChanged);
  GameData::OnDayPlayedChanged.Add(this, &DefaultLiveOpsManager::HandleDayPlayedChanged);
}

// ---- Its content

void DefaultLiveOpsManager::OnUpdateConfig(LocalDynamicLiveOpsInfo& info) {
  std::string url = info.config.info.GetValue(KEY_CONFIG_URL);
  // Without an address there is nothing to wait for, so it counts as a failed download at once and
  // listeners still get an answer.
  if (url.empty()) OnFailDownload();
  else DynamicLiveOpsConfigHandler::I->DownloadConfig(TYPE, info.config.id, {{KEY_CONFIG_URL, url}});
}

// The failure is announced even if there is no local record to mark.
void DefaultLiveOpsManager::OnFailDownload() {
  if (LocalDynamicLiveOpsInfo* info = DynamicLiveOpsManager::I->FindLocal(TYPE)) info->status = eEventStatus::Error;
  DynamicLiveOpsManager::I->SetDataChanged();
  DynamicLiveOpsManager::OnEventSegmentDataFailed();
}

void DefaultLiveOpsManager::OnInactive() {
  // The old rules go before listeners hear that the data is ready. Having no rules counts as a
  // valid state here, not as a failure.
  LiveOpsAPIsImpl::I->ClearData();
  DynamicLiveOpsManager::OnEventSegmentDataReady();
}

void DefaultLiveOpsManager::RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged) {
  LocalDynamicLiveOpsInfo* info = DynamicLiveOpsManager::I->FindLocal(TYPE);
  if (!info || info->storedDataName.empty()) return;
  // The shortcut for unchanged data is open only to online refreshes; a local one loads the files
  // again.
  if (!HandleConfig(onlineData && isOnlineDataUnchanged)) {
    // With the name cleared, later refreshes stop at the check above until new data has been
    // stored.
    info->storedDataName.clear();
    info->status = eEventStatus::Error;
    DynamicLiveOpsManager::I->SetDataChanged();
    // Before the sign-in, the server may still send good content.
    if (onlineData) DynamicLiveOpsManager::OnEventSegmentDataFailed();
    return;
  }
  // The rules need the player's current values before listeners are told, since those may ask for
  // his segments right away.
  UpdateSegmentProfile();
  if (onlineData) DynamicLiveOpsManager::OnEventSegmentDataReady();
  DynamicLiveOpsManager::OnLiveOpsUpdated(TYPE, onlineData);
}

bool DefaultLiveOpsManager::HandleConfig(bool isDataUnchanged) {
  // Unchanged content is skipped only if the rules already have a profile; otherwise the files
  // have to be read even so. If loading fails, SetData isn't called and the caller deals with the
  // error.
  if (isDataUnchanged && LiveOpsAPIsImpl::I->IsProfileReady()) return true;
  auto files = DynamicLiveOpsConfigHandler::I->LoadConfigData(TYPE, KEY_CONFIG_URL);
  if (files) LiveOpsAPIsImpl::I->SetData(*files);
  return files.has_value();
}

// ---- Habits

void DefaultLiveOpsManager::UpdateSegmentProfile() {
  LiveOpsUserProfile& profile = DynamicLiveOpsManager::I->SegData();
  int64_t now = TimeOnline::Stopwatch();
  // Both times must be set before CheckMonth, which counts its periods from firstPlayTime. On a
  // first run both equal now, so no month has passed.
  if (profile.firstPlayTime < 1) profile.firstPlayTime = now;
  if (profile.lastMonthUpdate < 1) profile.lastMonthUpdate = now;
  CheckMonth(profile, now);
  DynamicLiveOpsManager::I->SetDataChanged();

  GameData& player = *GameData::I;
  LiveOpsAPIsImpl& segments = *LiveOpsAPIsImpl::I;
  // The rules get these totals from GameData, while the scores further down are computed from the
  // habits in SegData.
  segments.SetProfile(GProfileInt32Keys::Pay_TotalDay, player.TotalDayPlayed());
  segments.SetProfile(GProfileInt32Keys::Pay_PurchaseTime, player.GetTotalPurchaseTime());
  segments.SetProfile(GProfileInt32Keys::Pay_PayLastMonth, player.GetPayIapLastMonth());
  segments.SetProfile(GProfileInt32Keys::Pay_PayPerMonth, player.PayIapPerMonth());
  segments.SetProfile(GProfileInt32Keys::Act_AvgTime, player.GetAveragePlayTimeLastMonth());
}

// A "month" is a period of 30 days. The first one begins when the player first plays.
void DefaultLiveOpsManager::CheckMonth(LiveOpsUserProfile& profile, int64_t now) {
  // Numbers the periods from 0: 65 days after the first play is month 2.
  auto monthOf = [&](int64_t time) { return (time - profile.firstPlayTime) / INTERVAL_30_DAYS_IN_SECS; };
  const int64_t passedMonths = monthOf(now) - monthOf(profile.lastMonthUpdate);
  if (passedMonths == 0) return;
  // The last update lies in a later month than now, so the clock was ahead then. The counts are
  // kept and only the mark moves back.
  const bool wasClockAhead = passedMonths < 0;
  if (!wasClockAhead) {
    const bool wasAwayForMonth = passedMonths > 1;
    // After one month, 3 payments move to lastMonthPayCount and the new count starts at 0. After
    // two or more, the month just before this one had no payments, so both become 0.
    profile.lastMonthPayCount = wasAwayForMonth ? 0 : profile.monthPayCount;
    profile.monthPayCount = 0;
  }
  // The mark is the start of the current month, not now: on day 65 it is day 60. Further calls in
  // the same month then find no month passed.
  profile.lastMonthUpdate = profile.firstPlayTime + monthOf(now) * INTERVAL_30_DAYS_IN_SECS;
}

void DefaultLiveOpsManager::HandlePurchaseSuccess(const std::string& originPackName, const IapBuyLiveOpsInfo& buyInfo) {
  const PackageInfo* pack = GameIAP::GetPack(originPackName);
  // Subscriptions aren't added to the totals here; GetProfile_Monetary adds their value itself.
  if (!pack || pack->IsSubscription() || !buyInfo.isCanTrackIAP) return;
  LiveOpsUserProfile& profile = DynamicLiveOpsManager::I->SegData();
  int64_t now = TimeOnline::Stopwatch();
  float price = float(PriceConvertConfig::I->GetPriceConvert(*pack));
  // Has to be read before firstPayTime is set, because the payment log below needs it too.
  bool isFirstPay = profile.firstPayTime < 1;
  if (isFirstPay) profile.firstPayTime = now;
  profile.lastPayTime = now;
  profile.monthPayCount++;
  profile.totalPrice += price;
  profile.maxPricePay = std::max(profile.maxPricePay, price);
  UpdateSegmentProfile();

  IapBuyLiveOpsInfo info = buyInfo;
  // A purchase without an event is logged under its pack's name, so "Big Pack" becomes "big_pack",
  // and it can't remain an event offer.
  if (info.eventId.empty()) {
    info.eventId = Text::Lower(Text::Replace(originPackName, " ", "_"));
    if (info.type == eIAPLiveOpsType::EventOffer) info.type = eIAPLiveOpsType::Offer;
  }
  LiveOpsTrackingManager::I->PostLog_Payment(originPackName, price, isFirstPay, info);
}

void DefaultLiveOpsManager::HandleWatchAdsSuccess() {
  LiveOpsUserProfile& profile = DynamicLiveOpsManager::I->SegData();
  profile.lastWatchRVTime = TimeOnline::Stopwatch();
  if (profile.firstWatchRVTime < 1) profile.firstWatchRVTime = profile.lastWatchRVTime;
  profile.totalWatchRV++;
  // Counts the current day only; HandleDayPlayedChanged sets it back to 0.
  profile.totalWatchRVDay++;
  UpdateSegmentProfile();
}

// GameData raises these two events while it is still loading the saved records.
Task<> DefaultLiveOpsManager::HandleUserSessionChanged() {
  // UpdateSegmentProfile reads totals from GameData and writes to the saved habits, so both have
  // to be loaded first.
  co_await Until([] { return GameData::IsAllDataLoaded; });
  DynamicLiveOpsManager::I->SegData().lastOpenGameTime = TimeOnline::Stopwatch();
  UpdateSegmentProfile();
}

Task<> DefaultLiveOpsManager::HandleDayPlayedChanged() {
  co_await Until([] { return GameData::IsAllDataLoaded; });
  LiveOpsUserProfile& profile = DynamicLiveOpsManager::I->SegData();
  // The day that ended must be compared before its count is cleared: with a record of 7 and 12
  // videos watched, the record becomes 12.
  profile.maxWatchRVDay = std::max(profile.maxWatchRVDay, profile.totalWatchRVDay);
  profile.totalWatchRVDay = 0;
  UpdateSegmentProfile();
}

// ---- Scores

static LiveOpsUserProfile& Habits() { return DynamicLiveOpsManager::I->SegData(); }

// The number of steps that the value has reached.
static int CountReached(int64_t value, std::initializer_list<int64_t> steps) {
  // A value of 9 against 1, 4, 8 and 15 gives 3. With five steps the result is 0 to 5.
  return int(std::ranges::count_if(steps, [value](int64_t step) { return value >= step; }));
}
static int MoneyScore(float paid) {
  constexpr float LEAST_PAYMENT = 0.01f;
  if (paid < LEAST_PAYMENT) return 0;
  int score = 1;
  for (float step : {5.0f, 20.0f, 50.0f, 100.0f})
    if (paid > step) score++;
  return score;
}
// `time` is the last time that something was done, or below 1 if it never was.
static int AbsenceScore(int64_t time, int64_t now) {
  // Only whole days count, so 3 days give 2. Less than one day gives 0, the same as never, and so
  // does a time in the future.
  return time < 1 ? 0 : CountReached((now - time) / DefaultLiveOpsManager::INTERVAL_1_DAY_IN_SECS, {1, 2, 4, 8, 15});
}

int DefaultLiveOpsManager::GetProfile_Recency(int64_t now) const {
  const bool hasPaid = Habits().lastPayTime >= 1;
  const int64_t days = (now - Habits().lastPayTime) / INTERVAL_1_DAY_IN_SECS;
  // A payment a day or more in the future, as after the clock was set back, scores like none at
  // all.
  if (!hasPaid || days < 0) return 0;
  // Runs against the count: a payment today gives 5, one 5 days ago gives 3, and from 15 days on
  // it stays at 1.
  return 5 - CountReached(days, {1, 4, 8, 15});
}
int DefaultLiveOpsManager::GetProfile_Frequency(int64_t now) const {
  // In his first 30 days there is no finished month to judge by, so the running one is used. Later
  // only the month before counts: 3 payments in it give 2.
  bool isFirstMonth = now - Habits().firstPlayTime < INTERVAL_30_DAYS_IN_SECS;
  return CountReached(isFirstMonth ? Habits().monthPayCount : Habits().lastMonthPayCount, {1, 2, 4, 11, 21});
}
int DefaultLiveOpsManager::GetProfile_Monetary() const {
  // Subscriptions count in this sum but not in GetProfile_MaxOnePay, as maxPricePay leaves them
  // out.
  return MoneyScore(Habits().totalPrice + SubScriptionManager::I->GetTotalSubscriptionValue());
}
int DefaultLiveOpsManager::GetProfile_MaxOnePay() const { return MoneyScore(Habits().maxPricePay); }
int DefaultLiveOpsManager::GetProfile_RewardAdsRecency(int64_t now) const { return AbsenceScore(Habits().lastWatchRVTime, now); }
int DefaultLiveOpsManager::GetProfile_RewardAdsDailyFrequency() const {
  return CountReached(Habits().totalWatchRVDay, {1, 2, 6, 21, 51});
}
int DefaultLiveOpsManager::GetProfile_RewardAdsMonetary() const { return CountReached(Habits().totalWatchRV, {1, 2, 11, 31, 101}); }
int DefaultLiveOpsManager::GetProfile_RewardAdsLastLogin(int64_t now) const {
  // Measured from when the game was last closed, not from a log-in.
  return AbsenceScore(Habits().lastCloseGameTime, now);
}

UserStatsInfo DefaultLiveOpsManager::AllocStatInfo() const {
  UserStatsInfo info;
  LiveOpsAPIsImpl& rules = *LiveOpsAPIsImpl::I;
  if (rules.GetSegmentRuleCount() > 0) info.segment.names = rules.AllocateSegmentList();
  // The first segment in the list stands for the player. If rules exist but none fits, the name
  // stays empty, which tells that case from "(norule)".
  if (!info.segment.names.empty()) info.segment.name = info.segment.names.front();
  if (rules.GetSegmentRuleCount() == 0) info.segment.name = "(norule)";
  return info;
}

std::string DefaultLiveOpsManager::GetStatInfo() const {
  // One time for all scores, so that they can't fall on different sides of a day's end.
  int64_t now = TimeOnline::Stopwatch();
  UserStatsInfo info = AllocStatInfo();
  info.payment = {GetProfile_Recency(now), GetProfile_Frequency(now), GetProfile_Monetary(), GetProfile_MaxOnePay()};
  info.ads = {GetProfile_RewardAdsRecency(now), GetProfile_RewardAdsDailyFrequency(), GetProfile_RewardAdsMonetary()};
  info.common = {GetProfile_RewardAdsLastLogin(now)};
  return Json::Write(info, {.indented = true});
}

std::string DefaultLiveOpsManager::GetSegmentInfo() const {
  LiveOpsAPIsImpl& rules = *LiveOpsAPIsImpl::I;
  using namespace GProfileInt32Keys;
  // Shows the values last handed to the rules, not fresh ones from GameData, so they match what
  // the segments were judged by.
  return Json::Write(UserSegmentStats{.user_info = {rules.GetProfile(Pay_TotalDay), rules.GetProfile(Pay_PurchaseTime),
                                                    rules.GetProfile(Pay_PayLastMonth), rules.GetProfile(Pay_PayPerMonth),
                                                    rules.GetProfile(Act_AvgTime)},
                                      .segments = rules.AllocateSegmentList(),
                                      .payment_segment = rules.GetCurrentSegmentByType(USER_SEGMENT_TYPE::PAYMENT),
                                      .activity_segment = rules.GetCurrentSegmentByType(USER_SEGMENT_TYPE::ACTIVITY)},
                     {.indented = true});
}
