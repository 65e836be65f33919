// DefaultLiveOpsManager.cpp: the rules for segments, and the habits that they look at.
#include "liveops/rules/DefaultLiveOpsManager.h"

#include "config/PriceConvertConfig.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "liveops/rules/DynamicLiveOpsConfigHandler.h"
#include "liveops/rules/HabitScores.h"
#include "liveops/rules/LiveOpsAPIsImpl.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "services/server/TimeOnline.h"
#include "services/store/SubScriptionManager.h"

// Loads the rules for segments into LiveOpsAPIsImpl, and keeps the numbers current that these
// rules look at. For content, OnUpdateConfig starts a download, and RefreshLocalData later reads
// the stored archive and reports to DynamicLiveOpsManager's events whether segments can be told.
// For habits, the handlers of purchases, ads, sessions and days change the shared record behind
// Habits(), then call UpdateSegmentProfile, which hands fresh values to the rules. The scores and
// the texts for testers are worked out from the same record and rules on request.
FIELDS_OF(LiveOpsProfile, Pay_TotalDay, Pay_PurchaseTime, Pay_PayLastMonth, Pay_PayPerMonth, Act_AvgTime)
FIELDS_OF(UserSegmentStats, user_info, segments, payment_segment, activity_segment)
FIELDS_OF(DefaultLiveOpsManager)

static constexpr eDynamicLiveOpsType TYPE = eDynamicLiveOpsType::Default;

// The record is saved by DynamicLiveOpsManager.
static LiveOpsUserProfile& Habits() { return DynamicLiveOpsManager::I->SegData(); }

void DefaultLiveOpsManager::Awake() {
  GameIAP::OnPurchaseSuccess.Add(this, &DefaultLiveOpsManager::HandlePurchaseSuccess);
  GameAds::OnWatchAdsSuccess.Add(this, &DefaultLiveOpsManager::HandleWatchAdsSuccess);
  GameData::OnUserSessionChanged.Add(this, &DefaultLiveOpsManager::HandleUserSessionChanged);
  GameData::OnDayPlayedChanged.Add(this, &DefaultLiveOpsManager::HandleDayPlayedChanged);
}

// ---- Its content

void DefaultLiveOpsManager::OnUpdateConfig(LocalDynamicLiveOpsInfo& info) {
  std::string url = info.config.info.GetValue(KEY_CONFIG_URL);
  // Without an address there is nothing to fetch, so this ends like a failed download.
  if (url.empty()) OnFailDownload();
  else DynamicLiveOpsConfigHandler::I->DownloadConfig(TYPE, info.config.id, {{KEY_CONFIG_URL, url}});
}

// The status Error keeps DynamicLiveOpsManager::OnListed from taking the entry as unchanged, so
// the next list leads to a new download. `info` may be null, as when the type has no entry.
static void SetBroken(LocalDynamicLiveOpsInfo* info) {
  if (info) info->status = eEventStatus::Error;
  DynamicLiveOpsManager::I->SetDataChanged();
}

void DefaultLiveOpsManager::OnFailDownload() {
  SetBroken(DynamicLiveOpsManager::I->FindLocal(TYPE));
  DynamicLiveOpsManager::OnEventSegmentDataFailed();
}

// The server has withdrawn the content. Having no rules is a valid state here, so this reports
// readiness and not failure. The caller, OnMissing, raises OnLiveOpsUpdated afterwards.
void DefaultLiveOpsManager::OnInactive() {
  LiveOpsAPIsImpl::I->ClearData();
  DynamicLiveOpsManager::OnEventSegmentDataReady();
}

void DefaultLiveOpsManager::RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged) {
  LocalDynamicLiveOpsInfo* info = DynamicLiveOpsManager::I->FindLocal(TYPE);
  // The name is filled in by DownloadSuccessed. While it is empty, no archive has been stored that
  // could be read.
  if (!info || info->storedDataName.empty()) return;
  if (!HandleConfig(onlineData && isOnlineDataUnchanged)) {
    // With the name cleared, later refreshes stop at the check above and don't try the unreadable
    // archive again, until a download succeeds.
    info->storedDataName.clear();
    SetBroken(info);
    // Before the sign-in, the server may still send good content.
    if (onlineData) DynamicLiveOpsManager::OnEventSegmentDataFailed();
    return;
  }
  // The rules need the present values before the events below are raised, because listeners may
  // ask for segments at once.
  UpdateSegmentProfile();
  if (onlineData) DynamicLiveOpsManager::OnEventSegmentDataReady();
  DynamicLiveOpsManager::OnLiveOpsUpdated(TYPE, onlineData);
}

// Returns whether rules are at hand. The archive is read again unless the server's entry is
// unchanged and the rules are already loaded. If reading fails, the rules in LiveOpsAPIsImpl stay
// as they were.
bool DefaultLiveOpsManager::HandleConfig(bool isDataUnchanged) {
  if (isDataUnchanged && LiveOpsAPIsImpl::I->IsProfileReady()) return true;
  auto files = DynamicLiveOpsConfigHandler::I->LoadConfigData(TYPE, KEY_CONFIG_URL);
  if (files) LiveOpsAPIsImpl::I->SetData(*files);
  return files.has_value();
}

// ---- Habits

void DefaultLiveOpsManager::UpdateSegmentProfile() {
  BeginMonthIfDue();
  // The handlers below change the record without marking it as changed. They rely on this call for
  // that, so a new handler must end up here too.
  DynamicLiveOpsManager::I->SetDataChanged();

  GameData& player = *GameData::I;
  LiveOpsAPIsImpl& segments = *LiveOpsAPIsImpl::I;
  segments.SetProfile(GProfileInt32Keys::Pay_TotalDay, player.TotalDayPlayed());
  segments.SetProfile(GProfileInt32Keys::Pay_PurchaseTime, player.GetTotalPurchaseTime());
  segments.SetProfile(GProfileInt32Keys::Pay_PayLastMonth, player.GetPayIapLastMonth());
  segments.SetProfile(GProfileInt32Keys::Pay_PayPerMonth, player.PayIapPerMonth());
  segments.SetProfile(GProfileInt32Keys::Act_AvgTime, player.GetAveragePlayTimeLastMonth());
}

// A "month" is a period of 30 days. The first one begins when the player first plays.
void DefaultLiveOpsManager::BeginMonthIfDue() {
  LiveOpsUserProfile& habits = Habits();
  const int64_t now = TimeOnline::Stopwatch();
  if (habits.firstPlayTime < 1) habits.firstPlayTime = now;
  if (habits.lastMonthUpdate < 1) habits.lastMonthUpdate = now;
  // Months are counted from the first play, not by the calendar. If the last update was on day 30
  // and now is day 65, these are months 1 and 2, so one month has passed: the count of payments
  // moves to lastMonthPayCount, and lastMonthUpdate becomes day 60.
  auto monthOf = [&habits](int64_t time) { return (time - habits.firstPlayTime) / INTERVAL_30_DAYS_IN_SECS; };
  const int64_t passedMonths = monthOf(now) - monthOf(habits.lastMonthUpdate);
  if (passedMonths == 0) return;
  // A negative difference means that the last update was noted in a later month than the present
  // one. The counts are kept then, and lastMonthUpdate is set back, so that the next change of
  // month is noticed in time.
  const bool wasClockAhead = passedMonths < 0;
  if (!wasClockAhead) {
    // If the last update was in month 1 and now is month 3, the old count belongs to month 1.
    // Month 2, which is now the last one, had no payments.
    const bool wasAwayForMonth = passedMonths > 1;
    habits.lastMonthPayCount = wasAwayForMonth ? 0 : habits.monthPayCount;
    habits.monthPayCount = 0;
  }
  habits.lastMonthUpdate = habits.firstPlayTime + monthOf(now) * INTERVAL_30_DAYS_IN_SECS;
}

void DefaultLiveOpsManager::HandlePurchaseSuccess(const std::string& originPackName, const IapBuyLiveOpsInfo& buyInfo) {
  const PackageInfo* pack = GameIAP::GetPack(originPackName);
  // Such purchases change no habits and are not logged here.
  if (!pack || pack->IsSubscription() || !buyInfo.isCanTrackIAP) return;
  BeginMonthIfDue();  // The purchase belongs to the new month.
  LiveOpsUserProfile& habits = Habits();
  const float price = float(PriceConvertConfig::I->GetPriceConvert(*pack));
  // This must be asked before firstPayTime is set below, and the log needs the answer at the end.
  const bool isFirstPay = habits.firstPayTime < 1;
  habits.lastPayTime = TimeOnline::Stopwatch();
  if (isFirstPay) habits.firstPayTime = habits.lastPayTime;
  habits.monthPayCount++;
  habits.totalPrice += price;
  habits.maxPricePay = std::max(habits.maxPricePay, price);
  UpdateSegmentProfile();

  IapBuyLiveOpsInfo info = buyInfo;
  // A purchase outside an event is logged under the pack's name: "Big Pack" becomes "big_pack". It
  // can't be an event's offer then, so that type turns into a plain offer.
  if (info.eventId.empty()) {
    info.eventId = Text::Lower(Text::Replace(originPackName, " ", "_"));
    if (info.type == eIAPLiveOpsType::EventOffer) info.type = eIAPLiveOpsType::Offer;
  }
  LiveOpsTrackingManager::I->PostLog_Payment(originPackName, price, isFirstPay, info);
}

void DefaultLiveOpsManager::HandleWatchAdsSuccess() {
  LiveOpsUserProfile& habits = Habits();
  habits.lastWatchRVTime = TimeOnline::Stopwatch();
  if (habits.firstWatchRVTime < 1) habits.firstWatchRVTime = habits.lastWatchRVTime;
  habits.totalWatchRV++;
  habits.totalWatchRVDay++;
  UpdateSegmentProfile();
}

// GameData raises these two events while it is still loading the saved records.
Task<> DefaultLiveOpsManager::HandleUserSessionChanged() {
  // Loading replaces the whole record in DynamicLiveOpsManager::SetData. A time noted before that
  // would be lost.
  co_await Until([] { return GameData::IsAllDataLoaded; });
  Habits().lastOpenGameTime = TimeOnline::Stopwatch();
  UpdateSegmentProfile();
}

Task<> DefaultLiveOpsManager::HandleDayPlayedChanged() {
  co_await Until([] { return GameData::IsAllDataLoaded; });
  LiveOpsUserProfile& habits = Habits();
  // The finished day has to be compared before its count is cleared. With a best of 4 and 6 videos
  // on that day, the best becomes 6 and the new day starts at 0.
  habits.maxWatchRVDay = std::max(habits.maxWatchRVDay, habits.totalWatchRVDay);
  habits.totalWatchRVDay = 0;
  UpdateSegmentProfile();
}

// ---- Scores, and texts for testers

int DefaultLiveOpsManager::GetProfile_Recency(int64_t now) const { return HabitScores::LastPayment(Habits(), now); }
int DefaultLiveOpsManager::GetProfile_Frequency(int64_t now) const { return HabitScores::PaymentsInMonth(Habits(), now); }
int DefaultLiveOpsManager::GetProfile_Monetary() const {
  // totalPrice lacks subscriptions, because HandlePurchaseSuccess turns them away. Their value is
  // added here.
  return HabitScores::Money(Habits().totalPrice + SubScriptionManager::I->GetTotalSubscriptionValue());
}
int DefaultLiveOpsManager::GetProfile_MaxOnePay() const { return HabitScores::Money(Habits().maxPricePay); }
int DefaultLiveOpsManager::GetProfile_RewardAdsRecency(int64_t now) const {
  return HabitScores::Absence(Habits().lastWatchRVTime, now);
}
int DefaultLiveOpsManager::GetProfile_RewardAdsDailyFrequency() const { return HabitScores::VideosToday(Habits()); }
int DefaultLiveOpsManager::GetProfile_RewardAdsMonetary() const { return HabitScores::VideosEver(Habits()); }
int DefaultLiveOpsManager::GetProfile_RewardAdsLastLogin(int64_t now) const {
  // DynamicLiveOpsManager::UpdateProfileData notes this time.
  return HabitScores::Absence(Habits().lastCloseGameTime, now);
}

UserStatsInfo DefaultLiveOpsManager::AllocStatInfo() const {
  UserStatsInfo info;
  LiveOpsAPIsImpl& rules = *LiveOpsAPIsImpl::I;
  if (rules.GetSegmentRuleCount() > 0) info.segment.names = rules.AllocateSegmentList();
  if (!info.segment.names.empty()) info.segment.name = info.segment.names.front();
  // This tells testers that there are no rules at all, as opposed to rules of which none fits the
  // player.
  if (rules.GetSegmentRuleCount() == 0) info.segment.name = "(norule)";
  return info;
}

std::string DefaultLiveOpsManager::GetStatInfo() const {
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
  return Json::Write(UserSegmentStats{.user_info = {rules.GetProfile(Pay_TotalDay), rules.GetProfile(Pay_PurchaseTime),
                                                    rules.GetProfile(Pay_PayLastMonth), rules.GetProfile(Pay_PayPerMonth),
                                                    rules.GetProfile(Act_AvgTime)},
                                      .segments = rules.AllocateSegmentList(),
                                      .payment_segment = rules.GetCurrentSegmentByType(USER_SEGMENT_TYPE::PAYMENT),
                                      .activity_segment = rules.GetCurrentSegmentByType(USER_SEGMENT_TYPE::ACTIVITY)},
                     {.indented = true});
}
