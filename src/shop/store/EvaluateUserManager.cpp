#include "shop/store/EvaluateUserManager.h"

#include <cmath>
#include <numeric>

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "online/transport/TimeOnline.h"
#include "player/FreeAgain.h"
#include "player/GameData.h"
#include "player/Lasting.h"
#include "player/LevelUnlockData.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/LevelTrackingInfo.h"
#include "shop/store/IAPManager.h"
#include "shop/store/SubScriptionManager.h"

ENUM_NAMES(eSkillUserState)
FIELDS_OF(EvaluateUserManager::SaveGameData, Star, MoveLeft, PlayTime, IsEvaluate, TotalEvalScore, SkillState, TotalIAPValue,
          IndexTrackIAP, TotalAdsRewardView, IndexTrackAdsReward, IndexTrackCompleteLevel, IsFirstMultiplyReward,
          NextFirstMultiplyTime, IsSecondMultiplyReward, NextSecondMultiplyTime, NumWatchAdsMultiply, IsApplyMultiplyForever,
          StartTimeShowDailyOfferAds, NextTimeShowDailyOfferAds, TimeCheckNotBuyIAP, ProgressAdsDailyOffer, NumGetDailyOfferAds,
          dayBecomePU)
FIELDS_OF(EvaluateUserManager, mData)
METHODS_OF(EvaluateUserManager, TotalIAPValue)

static constexpr float ListTotalIAPTrack[] = {0.99f, 4.99f, 9.99f, 19.99f, 49.99f};
static constexpr int ListTotalAdsRewardTrack[] = {1, 5, 10, 20, 40}, ListCompleteLevelTrack[] = {10, 50, 100, 300, 500};

// Tells each milestone once, and all that a leap has passed.
template <class T, size_t N>
static void Track(const T (&milestones)[N], std::type_identity_t<T> reached, int& told, void (*tell)(T)) {
  for (; size_t(told) < N && milestones[told] <= reached; told++) tell(milestones[told]);
}

// ---- What he has paid

void EvaluateUserManager::SetTotalIAPValue(float value) {
  if (value == mData.TotalIAPValue) return;
  if (!IsPU()) mData.dayBecomePU = GameData::I->DayPlayed();
  mData.TotalIAPValue = value;
  Log::Info(Text::Format("TotalIAPValue:{0} - DayBecomePU:{1}", value, GetDayCountBeingPU()));
  OnTotalIAPValueChanged(value);
  SetDataChanged();
}

int EvaluateUserManager::GetDayCountBeingPU() const { return IsPU() ? GameData::I->DayPlayed() - mData.dayBecomePU : 0; }

void EvaluateUserManager::TrackTotalIAP() {
  Track(ListTotalIAPTrack, mData.TotalIAPValue, mData.IndexTrackIAP, &GameTracking::TrackingUATotalIAP);
  SetDataChanged();
}

static double PriceOf(const std::string& packageName) {
  const PackageInfo* pack = IAPManager::GetPack(packageName);
  return pack ? IAPManager::GetPriceConvert(*pack) : 0;
}

void EvaluateUserManager::UpdateIAPUserState(const std::string& packageName, int) {
  SetTotalIAPValue(mData.TotalIAPValue + float(PriceOf(packageName)));
  TrackTotalIAP();
}

// Once the store has told its prices: what was bought before this record existed, and the renewals of subscriptions.
void EvaluateUserManager::ValidateIAPUserState() {
  IAPManager::EventOnIAPPackRefreshed.Remove(this, &EvaluateUserManager::ValidateIAPUserState);
  double paid = SubScriptionManager::I->GetTotalSubscriptionValue();
  for (const auto& [name, purchases] : GameData::I->Data.PurchaseData)
    if (const PackageInfo* pack = IAPManager::GetPack(name); pack && !pack->IsSubscription())
      paid += IAPManager::GetPriceConvert(*pack) * purchases;
  if (mData.TotalIAPValue >= float(paid)) return;
  Log::Info(Text::Format("ValidateIAPUserState - oldValue:{0} - newValue:{1}", mData.TotalIAPValue, paid));
  SetTotalIAPValue(float(paid));
  TrackTotalIAP();
}

void EvaluateUserManager::UpdateAdsRewardUserState() {
  if (int viewed = AdsManager::I->GetRewardAdsViewNumber(); viewed > mData.TotalAdsRewardView) {
    mData.TotalAdsRewardView = viewed;
    Track(ListTotalAdsRewardTrack, viewed, mData.IndexTrackAdsReward, &GameTracking::TrackingUATotalRvAds);
  }
  SetDataChanged();
}

void EvaluateUserManager::TrackingUACompleteLevel(int levelView) {
  Track(ListCompleteLevelTrack, levelView, mData.IndexTrackCompleteLevel, &GameTracking::TrackingUACompleteLevel);
  SetDataChanged();
}

// ---- How he plays

void EvaluateUserManager::SetSkillUser(const LevelTrackingInfo& level) {
  if (level.stage < 1 || size_t(level.stage) > JUDGED_LEVELS) return;
  size_t index = size_t(level.stage) - 1;
  mData.Star[index] = std::max(mData.Star[index], level.star);
  mData.MoveLeft[index] = std::max(mData.MoveLeft[index], level.move_left);
  float& best = mData.PlayTime[index];
  best = best < 0 ? level.play_time : std::min(best, level.play_time);
  if (size_t(level.stage) == JUDGED_LEVELS) Evaluate();
  SetDataChanged();
}

// 1 is strong, 3 is weak.
static int ScoreOf(double value, double strong, double fair) { return value > strong ? 1 : value > fair ? 2 : 3; }

template <class T>
static double Average(const std::vector<T>& list) {
  return std::accumulate(list.begin(), list.end(), 0.0) / double(list.size());
}

void EvaluateUserManager::Evaluate() {
  if (mData.IsEvaluate) return;
  for (size_t i = 0; i < JUDGED_LEVELS; i++) {
    if (mData.Star[i] < 0) mData.Star[i] = LevelUnlockData::I->GetStar(int(i));
    if (mData.MoveLeft[i] < 0) mData.MoveLeft[i] = 15;
    if (mData.PlayTime[i] < 0) mData.PlayTime[i] = 30;
  }
  double time = Average(mData.PlayTime);
  int timeScore = time <= 15 ? 1 : time <= 30 ? 2 : 3;
  mData.TotalEvalScore = ScoreOf(Average(mData.MoveLeft), 25, 15) + ScoreOf(Average(mData.Star), 2.5, 1.5) + timeScore;
  mData.SkillState = mData.TotalEvalScore <= 4   ? eSkillUserState::High
                     : mData.TotalEvalScore <= 6 ? eSkillUserState::Mid
                                                 : eSkillUserState::Low;
  mData.IsEvaluate = true;
}

// ---- Times in its record

static std::optional<DateTime> TimeIn(const std::string& text) { return DateTime::Parse(text); }
static std::string In(double hours) { return DateTime::UtcNow().AddSeconds(hours * 3600).Format(); }

// ---- After a won level

// Has a wait of so many hours ended? The first question begins it.
static bool HasEnded(std::string& end, double hours) {
  std::optional<DateTime> noted = TimeIn(end);
  if (!noted) end = In(hours);
  int64_t now = DateTime::UnixNow();
  return noted && now >= Lasting::End(noted->Seconds(), int64_t(hours * 3600), now);
}

int EvaluateUserManager::GetMultiplyReward() {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  if (mData.IsApplyMultiplyForever) return config.MultiplyRewardWinForever;
  SetDataChanged();
  if (!mData.IsFirstMultiplyReward) {
    if (!HasEnded(mData.NextFirstMultiplyTime, config.GetTimeCheckNotWatchAds(true))) return 2;
    mData.IsFirstMultiplyReward = true;
    mData.NextSecondMultiplyTime = In(config.GetTimeCheckNotWatchAds(false));
    return config.GetMultipleRewardWin(true);
  }
  if (!mData.IsSecondMultiplyReward)
    mData.IsSecondMultiplyReward = HasEnded(mData.NextSecondMultiplyTime, config.GetTimeCheckNotWatchAds(false));
  return config.GetMultipleRewardWin(!mData.IsSecondMultiplyReward);
}

void EvaluateUserManager::WatchAdsMultiply(int multiplyValue) {
  if (mData.IsApplyMultiplyForever) return;
  constexpr int FOR_GOOD = 3;  // videos for more than the usual
  if (multiplyValue > 2) mData.IsApplyMultiplyForever = ++mData.NumWatchAdsMultiply >= FOR_GOOD;
  mData.NextFirstMultiplyTime = mData.IsApplyMultiplyForever ? "" : In(GameRemoteConfig::I->GetTimeCheckNotWatchAds(true));
  mData.IsFirstMultiplyReward = mData.IsSecondMultiplyReward = false;
  mData.NextSecondMultiplyTime.clear();
  SetDataChanged();
}

// ---- The daily offer for videos

void EvaluateUserManager::CheckDailyOfferAds() {
  std::optional<DateTime> start = TimeIn(mData.StartTimeShowDailyOfferAds), next = TimeIn(mData.NextTimeShowDailyOfferAds);
  if (start && next) FreeAgain::DAILY_OFFER.Remember(start->Seconds(), next->Seconds() - start->Seconds());
  if (FreeAgain::DAILY_OFFER.IsOpen()) BeginDailyOffer();
}

// After so many hours; but a new day begins with a new offer.
static DateTime HoursLater(DateTime start, double hours) {
  DateTime end = start.AddSeconds(hours * 3600);
  return end.DayNumber() == start.DayNumber() ? end : end.Date();
}

// Who has bought something lately is asked on other days than who hasn't.
static DateTime NextOffer(DateTime start, DateTime purchase) {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  bool isLately = std::floor(std::abs(start.SecondsSince(purchase)) / 86400) < config.DayToChangeOfferTimeFrequency;
  if (isLately) return start.AddSeconds(config.GetOfferTimeFrequency(true) * 86400.0).Date();
  return HoursLater(start, config.GetOfferTimeFrequency(false));
}

static void SetNextOffer(DateTime next) { FreeAgain::DAILY_OFFER.Take(next.Seconds() - TimeOnline::Now()); }

void EvaluateUserManager::BeginDailyOffer() {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  DateTime now = TimeOnline::DateUtcNow();
  mData.StartTimeShowDailyOfferAds = now.Format();
  mData.ProgressAdsDailyOffer = 0;
  SetDataChanged();
  if (std::optional<DateTime> bought = TimeIn(GameData::I->Data.LastTimePurchase)) return SetNextOffer(NextOffer(now, *bought));
  if (!TimeIn(mData.TimeCheckNotBuyIAP)) mData.TimeCheckNotBuyIAP = now.Format();
  bool isNew = std::floor(now.SecondsSince(*TimeIn(mData.TimeCheckNotBuyIAP)) / 86400) < config.DayToChangeOfferTimeFrequency;
  SetNextOffer(isNew ? now.Date().AddDays(1) : HoursLater(now, config.GetOfferTimeFrequency(false)));
}

void EvaluateUserManager::UpdateNextTimeShowDailyOfferAds() {
  std::optional<DateTime> bought = TimeIn(GameData::I->Data.LastTimePurchase);
  if (!bought) return;
  SetNextOffer(NextOffer(TimeIn(mData.StartTimeShowDailyOfferAds).value_or(TimeOnline::DateUtcNow()), *bought));
}

// It can be earned until the next one takes its place.
DateTime EvaluateUserManager::GetDailyOfferTimeEnd() {
  if (!TimeIn(mData.StartTimeShowDailyOfferAds)) BeginDailyOffer();
  DateTime end = TimeIn(mData.StartTimeShowDailyOfferAds)->AddSeconds(GameRemoteConfig::I->DailyOfferTime() * 3600.0);
  return std::max(end, DateTime(FreeAgain::DAILY_OFFER.NextTime() * DateTime::SECOND));
}

int EvaluateUserManager::DailyOfferBonus() const {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  return mData.NumGetDailyOfferAds >= config.NumToGetRewardBonus ? config.AmountRewardBonus : 1;
}
int EvaluateUserManager::DailyOfferPrice() const { return GameRemoteConfig::I->GetOfferPrice(DailyOfferBonus()); }

bool EvaluateUserManager::WatchDailyOfferAds() {
  mData.ProgressAdsDailyOffer++;
  bool isEarned = HasClaimDailyOfferAds();
  if (isEarned) {
    mData.NumGetDailyOfferAds++;
    mData.ProgressAdsDailyOffer = DailyOfferPrice();  // from now on they may cost more, but this one is earned
  }
  SetDataChanged();
  return isEarned;
}

// ---- Its record

std::string EvaluateUserManager::GetData() { return Json::Write(mData); }

void EvaluateUserManager::SetData(const std::string& data) {
  mData = Json::ReadNew<SaveGameData>(data);
  mData.Star.resize(JUDGED_LEVELS, -1);
  mData.MoveLeft.resize(JUDGED_LEVELS, -1);
  mData.PlayTime.resize(JUDGED_LEVELS, -1);
  SetDataChanged();
}

// Who came further before he could be judged counts as a beginner.
void EvaluateUserManager::OnAllDataLoaded() {
  if (!mData.IsEvaluate && size_t(GameData::I->MaxLevelPlayed()) > JUDGED_LEVELS) {
    mData.IsEvaluate = true;
    if (mData.SkillState == eSkillUserState::None) mData.SkillState = eSkillUserState::Low;
  }
  UpdateAdsRewardUserState();
  IAPManager::EventOnIAPPackRefreshed.Add(this, &EvaluateUserManager::ValidateIAPUserState);
}

void EvaluateUserManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("evaluate_user_data", this); }
