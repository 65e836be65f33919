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

void DefaultLiveOpsManager::Awake() {
  GameIAP::OnPurchaseSuccess.Add(this, &DefaultLiveOpsManager::HandlePurchaseSuccess);
  GameAds::OnWatchAdsSuccess.Add(this, &DefaultLiveOpsManager::HandleWatchAdsSuccess);
  GameData::OnUserSessionChanged.Add(this, &DefaultLiveOpsManager::HandleUserSessionChanged);
  GameData::OnDayPlayedChanged.Add(this, &DefaultLiveOpsManager::HandleDayPlayedChanged);
}

// ---- Its content

void DefaultLiveOpsManager::OnUpdateConfig(LocalDynamicLiveOpsInfo& info) {
  std::string url = info.config.info.GetValue(KEY_CONFIG_URL);
  if (url.empty()) OnFailDownload();
  else DynamicLiveOpsConfigHandler::I->DownloadConfig(TYPE, info.config.id, {{KEY_CONFIG_URL, url}});
}

void DefaultLiveOpsManager::OnFailDownload() {
  if (LocalDynamicLiveOpsInfo* info = DynamicLiveOpsManager::I->FindLocal(TYPE)) info->status = eEventStatus::Error;
  DynamicLiveOpsManager::I->SetDataChanged();
  DynamicLiveOpsManager::OnEventSegmentDataFailed();
}

void DefaultLiveOpsManager::OnInactive() {
  LiveOpsAPIsImpl::I->ClearData();
  DynamicLiveOpsManager::OnEventSegmentDataReady();
}

void DefaultLiveOpsManager::RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged) {
  LocalDynamicLiveOpsInfo* info = DynamicLiveOpsManager::I->FindLocal(TYPE);
  if (!info || info->storedDataName.empty()) return;
  if (!HandleConfig(onlineData && isOnlineDataUnchanged)) {
    info->storedDataName.clear();
    info->status = eEventStatus::Error;
    DynamicLiveOpsManager::I->SetDataChanged();
    // Before the sign-in nothing is settled: the server may still send good ones.
    if (onlineData) DynamicLiveOpsManager::OnEventSegmentDataFailed();
    return;
  }
  UpdateSegmentProfile();
  if (onlineData) DynamicLiveOpsManager::OnEventSegmentDataReady();
  DynamicLiveOpsManager::OnLiveOpsUpdated(TYPE, onlineData);
}

bool DefaultLiveOpsManager::HandleConfig(bool isDataUnchanged) {
  if (isDataUnchanged && LiveOpsAPIsImpl::I->IsProfileReady()) return true;
  auto files = DynamicLiveOpsConfigHandler::I->LoadConfigData(TYPE, KEY_CONFIG_URL);
  if (files) LiveOpsAPIsImpl::I->SetData(*files);
  return files.has_value();
}

// ---- Habits

void DefaultLiveOpsManager::UpdateSegmentProfile() {
  LiveOpsUserProfile& profile = DynamicLiveOpsManager::I->SegData();
  int64_t now = TimeOnline::Stopwatch();
  if (profile.firstPlayTime < 1) profile.firstPlayTime = now;
  if (profile.lastMonthUpdate < 1) profile.lastMonthUpdate = now;
  CheckMonth(profile, now);
  DynamicLiveOpsManager::I->SetDataChanged();

  GameData& player = *GameData::I;
  LiveOpsAPIsImpl& segments = *LiveOpsAPIsImpl::I;
  segments.SetProfile(GProfileInt32Keys::Pay_TotalDay, player.TotalDayPlayed());
  segments.SetProfile(GProfileInt32Keys::Pay_PurchaseTime, player.GetTotalPurchaseTime());
  segments.SetProfile(GProfileInt32Keys::Pay_PayLastMonth, player.GetPayIapLastMonth());
  segments.SetProfile(GProfileInt32Keys::Pay_PayPerMonth, player.PayIapPerMonth());
  segments.SetProfile(GProfileInt32Keys::Act_AvgTime, player.GetAveragePlayTimeLastMonth());
}

// Periods of 30 days since the first one. After a long absence the one before was empty.
void DefaultLiveOpsManager::CheckMonth(LiveOpsUserProfile& profile, int64_t now) {
  auto period = [&](int64_t time) { return (time - profile.firstPlayTime) / INTERVAL_30_DAYS_IN_SECS; };
  int64_t passed = period(now) - period(profile.lastMonthUpdate);
  if (passed == 0) return;
  if (passed > 0) {  // else the clock was ahead
    profile.lastMonthPayCount = passed == 1 ? profile.monthPayCount : 0;
    profile.monthPayCount = 0;
  }
  profile.lastMonthUpdate = profile.firstPlayTime + period(now) * INTERVAL_30_DAYS_IN_SECS;
}

void DefaultLiveOpsManager::HandlePurchaseSuccess(const std::string& originPackName, const IapBuyLiveOpsInfo& buyInfo) {
  const PackageInfo* pack = GameIAP::GetPack(originPackName);
  if (!pack || pack->IsSubscription() || !buyInfo.isCanTrackIAP) return;
  LiveOpsUserProfile& profile = DynamicLiveOpsManager::I->SegData();
  int64_t now = TimeOnline::Stopwatch();
  float price = float(PriceConvertConfig::I->GetPriceConvert(*pack));
  bool isFirstPay = profile.firstPayTime < 1;
  if (isFirstPay) profile.firstPayTime = now;
  profile.lastPayTime = now;
  profile.monthPayCount++;
  profile.totalPrice += price;
  profile.maxPricePay = std::max(profile.maxPricePay, price);
  UpdateSegmentProfile();

  IapBuyLiveOpsInfo info = buyInfo;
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
  profile.totalWatchRVDay++;
  UpdateSegmentProfile();
}

// Both are told while the records are being loaded, this one last.
Task<> DefaultLiveOpsManager::HandleUserSessionChanged() {
  co_await Until([] { return GameData::IsAllDataLoaded; });
  DynamicLiveOpsManager::I->SegData().lastOpenGameTime = TimeOnline::Stopwatch();
  UpdateSegmentProfile();
}

Task<> DefaultLiveOpsManager::HandleDayPlayedChanged() {
  co_await Until([] { return GameData::IsAllDataLoaded; });
  LiveOpsUserProfile& profile = DynamicLiveOpsManager::I->SegData();
  profile.maxWatchRVDay = std::max(profile.maxWatchRVDay, profile.totalWatchRVDay);
  profile.totalWatchRVDay = 0;
  UpdateSegmentProfile();
}

// ---- Scores

static LiveOpsUserProfile& Habits() { return DynamicLiveOpsManager::I->SegData(); }

// How many of the steps it has reached.
static int Reached(int64_t value, std::initializer_list<int64_t> steps) {
  return int(std::ranges::count_if(steps, [value](int64_t step) { return value >= step; }));
}
static int MoneyScore(float paid) {
  constexpr float LEAST = 0.01f;
  return (paid >= LEAST) + (paid > 5) + (paid > 20) + (paid > 50) + (paid > 100);
}
static int AbsenceScore(int64_t since, int64_t now) {
  return since < 1 ? 0 : Reached((now - since) / DefaultLiveOpsManager::INTERVAL_1_DAY_IN_SECS, {1, 2, 4, 8, 15});
}

int DefaultLiveOpsManager::GetProfile_Recency(int64_t now) const {
  int64_t days = (now - Habits().lastPayTime) / INTERVAL_1_DAY_IN_SECS;
  return Habits().lastPayTime < 1 || days < 0 ? 0 : 5 - Reached(days, {1, 4, 8, 15});
}
int DefaultLiveOpsManager::GetProfile_Frequency(int64_t now) const {
  bool isFirstMonth = now - Habits().firstPlayTime < INTERVAL_30_DAYS_IN_SECS;
  return Reached(isFirstMonth ? Habits().monthPayCount : Habits().lastMonthPayCount, {1, 2, 4, 11, 21});
}
int DefaultLiveOpsManager::GetProfile_Monetary() const {
  return MoneyScore(Habits().totalPrice + SubScriptionManager::I->GetTotalSubscriptionValue());
}
int DefaultLiveOpsManager::GetProfile_MaxOnePay() const { return MoneyScore(Habits().maxPricePay); }
int DefaultLiveOpsManager::GetProfile_RewardAdsRecency(int64_t now) const { return AbsenceScore(Habits().lastWatchRVTime, now); }
int DefaultLiveOpsManager::GetProfile_RewardAdsDailyFrequency() const {
  return Reached(Habits().totalWatchRVDay, {1, 2, 6, 21, 51});
}
int DefaultLiveOpsManager::GetProfile_RewardAdsMonetary() const { return Reached(Habits().totalWatchRV, {1, 2, 11, 31, 101}); }
int DefaultLiveOpsManager::GetProfile_RewardAdsLastLogin(int64_t now) const {
  return AbsenceScore(Habits().lastCloseGameTime, now);
}

UserStatsInfo DefaultLiveOpsManager::AllocStatInfo() const {
  UserStatsInfo info;
  LiveOpsAPIsImpl& rules = *LiveOpsAPIsImpl::I;
  if (rules.GetSegmentRuleCount() > 0) info.segment.names = rules.AllocateSegmentList();
  if (!info.segment.names.empty()) info.segment.name = info.segment.names.front();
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
