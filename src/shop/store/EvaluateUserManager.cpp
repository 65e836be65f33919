// EvaluateUserManager.cpp: keeps the record of the player's skill, payments and videos, and what follows from them.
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

static constexpr double SECONDS_PER_HOUR = 3600, SECONDS_PER_DAY = 86400;

// Milestones that are reported to the statistics: money paid, videos watched, levels won.
static constexpr float ListTotalIAPTrack[] = {0.99f, 4.99f, 9.99f, 19.99f, 49.99f};
static constexpr int ListTotalAdsRewardTrack[] = {1, 5, 10, 20, 40};
static constexpr int ListCompleteLevelTrack[] = {10, 50, 100, 300, 500};

// Reports all milestones up to `reached` that haven't been reported yet. `reported` is how many have been.
template <class T, size_t N>
static void ReportMilestones(const T (&milestones)[N], std::type_identity_t<T> reached, int& reported, void (*report)(T)) {
  while (size_t(reported) < N && milestones[reported] <= reached) {
    report(milestones[reported]);
    reported++;
  }
}

// ---- What the player has paid

void EvaluateUserManager::SetTotalIAPValue(float value) {
  if (value == mData.TotalIAPValue) return;
  const bool isFirstPayment = !IsPU();
  if (isFirstPayment) mData.dayBecomePU = GameData::I->DayPlayed();
  mData.TotalIAPValue = value;
  Log::Info(Text::Format("TotalIAPValue:{0} - DayBecomePU:{1}", value, GetDayCountBeingPU()));
  OnTotalIAPValueChanged(value);
  SetDataChanged();
}

int EvaluateUserManager::GetDayCountBeingPU() const { return IsPU() ? GameData::I->DayPlayed() - mData.dayBecomePU : 0; }

void EvaluateUserManager::TrackTotalIAP() {
  ReportMilestones(ListTotalIAPTrack, mData.TotalIAPValue, mData.IndexTrackIAP, &GameTracking::TrackingUATotalIAP);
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

// Counts all purchases anew, when the store has told its prices for the first time since the start. This adds what was
// bought before this record existed, and the renewals of subscriptions. The value never becomes smaller.
void EvaluateUserManager::ValidateIAPUserState() {
  IAPManager::EventOnIAPPackRefreshed.Remove(this, &EvaluateUserManager::ValidateIAPUserState);
  double paid = SubScriptionManager::I->GetTotalSubscriptionValue();
  for (const auto& [name, purchases] : GameData::I->Data.PurchaseData) {
    const PackageInfo* pack = IAPManager::GetPack(name);
    if (pack && !pack->IsSubscription()) paid += IAPManager::GetPriceConvert(*pack) * purchases;
  }
  if (mData.TotalIAPValue >= float(paid)) return;
  Log::Info(Text::Format("ValidateIAPUserState - oldValue:{0} - newValue:{1}", mData.TotalIAPValue, paid));
  SetTotalIAPValue(float(paid));
  TrackTotalIAP();
}

// ---- Videos and levels

void EvaluateUserManager::UpdateAdsRewardUserState() {
  const int viewed = AdsManager::I->GetRewardAdsViewNumber();
  if (viewed > mData.TotalAdsRewardView) {
    mData.TotalAdsRewardView = viewed;
    ReportMilestones(ListTotalAdsRewardTrack, viewed, mData.IndexTrackAdsReward, &GameTracking::TrackingUATotalRvAds);
  }
  SetDataChanged();
}

void EvaluateUserManager::TrackingUACompleteLevel(int levelView) {
  ReportMilestones(ListCompleteLevelTrack, levelView, mData.IndexTrackCompleteLevel, &GameTracking::TrackingUACompleteLevel);
  SetDataChanged();
}

// ---- How well the player plays

void EvaluateUserManager::SetSkillUser(const LevelTrackingInfo& level) {
  const bool isJudged = level.stage >= 1 && size_t(level.stage) <= JUDGED_LEVELS;
  if (!isJudged) return;
  const size_t index = size_t(level.stage) - 1;
  mData.Star[index] = std::max(mData.Star[index], level.star);
  mData.MoveLeft[index] = std::max(mData.MoveLeft[index], level.move_left);
  float& shortestTime = mData.PlayTime[index];
  const bool isFirstResult = shortestTime < 0;
  shortestTime = isFirstResult ? level.play_time : std::min(shortestTime, level.play_time);
  if (size_t(level.stage) == JUDGED_LEVELS) Evaluate();
  SetDataChanged();
}

static constexpr int STRONG = 1, FAIR = 2, WEAK = 3;

// For results of which more are better. Both limits must be exceeded.
static int ScoreOf(double value, double fairAbove, double strongAbove) {
  if (value > strongAbove) return STRONG;
  return value > fairAbove ? FAIR : WEAK;
}

static int ScoreOfTime(double seconds) {
  constexpr double STRONG_WITHIN = 15, FAIR_WITHIN = 30;
  if (seconds <= STRONG_WITHIN) return STRONG;
  return seconds <= FAIR_WITHIN ? FAIR : WEAK;
}

// `score` is the sum of three scores, so it lies between 3 and 9.
static eSkillUserState SkillOf(int score) {
  if (score <= 4) return eSkillUserState::High;
  return score <= 6 ? eSkillUserState::Mid : eSkillUserState::Low;
}

template <class T>
static double Average(const std::vector<T>& list) {
  return std::accumulate(list.begin(), list.end(), 0.0) / double(list.size());
}

void EvaluateUserManager::Evaluate() {
  if (mData.IsEvaluate) return;
  constexpr int USUAL_MOVES_LEFT = 15;
  constexpr float USUAL_SECONDS = 30;
  for (size_t i = 0; i < JUDGED_LEVELS; i++) {  // Levels that were won before this record existed have no results.
    if (mData.Star[i] < 0) mData.Star[i] = LevelUnlockData::I->GetStar(int(i));
    if (mData.MoveLeft[i] < 0) mData.MoveLeft[i] = USUAL_MOVES_LEFT;
    if (mData.PlayTime[i] < 0) mData.PlayTime[i] = USUAL_SECONDS;
  }
  const int scoreOfMoves = ScoreOf(Average(mData.MoveLeft), 15, 25);
  const int scoreOfStars = ScoreOf(Average(mData.Star), 1.5, 2.5);
  mData.TotalEvalScore = scoreOfMoves + scoreOfStars + ScoreOfTime(Average(mData.PlayTime));
  mData.SkillState = SkillOf(mData.TotalEvalScore);
  mData.IsEvaluate = true;
}

// ---- Times in the record

static std::optional<DateTime> TimeIn(const std::string& text) { return DateTime::Parse(text); }
static std::string TextOfTimeIn(double hours) { return DateTime::UtcNow().AddSeconds(hours * SECONDS_PER_HOUR).Format(); }

// ---- The chest after a won level

static constexpr int USUAL_FACTOR = 2;

// Begins a wait of `hours` hours if `end` notes none. Returns whether a wait that had begun before is over.
static bool BeginOrEndWait(std::string& end, double hours) {
  const std::optional<DateTime> notedEnd = TimeIn(end);
  if (!notedEnd) {
    end = TextOfTimeIn(hours);
    return false;
  }
  const int64_t now = DateTime::UnixNow();
  return now >= Lasting::End(notedEnd->Seconds(), int64_t(hours * SECONDS_PER_HOUR), now);
}

int EvaluateUserManager::GetMultiplyReward() {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  const float firstWait = config.GetTimeCheckNotWatchAds(true), secondWait = config.GetTimeCheckNotWatchAds(false);  // hours
  const int firstFactor = config.GetMultipleRewardWin(true), secondFactor = config.GetMultipleRewardWin(false);
  if (mData.IsApplyMultiplyForever) return config.MultiplyRewardWinForever;
  SetDataChanged();
  if (!mData.IsFirstMultiplyReward) {
    mData.IsFirstMultiplyReward = BeginOrEndWait(mData.NextFirstMultiplyTime, firstWait);
    if (!mData.IsFirstMultiplyReward) return USUAL_FACTOR;
    mData.NextSecondMultiplyTime = TextOfTimeIn(secondWait);
    return firstFactor;
  }
  if (!mData.IsSecondMultiplyReward) mData.IsSecondMultiplyReward = BeginOrEndWait(mData.NextSecondMultiplyTime, secondWait);
  return mData.IsSecondMultiplyReward ? secondFactor : firstFactor;
}

void EvaluateUserManager::WatchAdsMultiply(int multiplyValue) {
  if (mData.IsApplyMultiplyForever) return;
  if (multiplyValue > USUAL_FACTOR) {
    constexpr int VIDEOS_UNTIL_FOREVER = 3;
    mData.NumWatchAdsMultiply++;
    mData.IsApplyMultiplyForever = mData.NumWatchAdsMultiply >= VIDEOS_UNTIL_FOREVER;
  }
  const float firstWait = GameRemoteConfig::I->GetTimeCheckNotWatchAds(true);
  mData.NextFirstMultiplyTime = mData.IsApplyMultiplyForever ? "" : TextOfTimeIn(firstWait);
  mData.NextSecondMultiplyTime.clear();
  mData.IsFirstMultiplyReward = false;
  mData.IsSecondMultiplyReward = false;
  SetDataChanged();
}

// ---- The daily offer for videos

// FreeAgain::DAILY_OFFER knows when the next offer is due.
void EvaluateUserManager::CheckDailyOfferAds() {
  // Older games kept that in this record.
  const std::optional<DateTime> start = TimeIn(mData.StartTimeShowDailyOfferAds);
  const std::optional<DateTime> next = TimeIn(mData.NextTimeShowDailyOfferAds);
  if (start && next) FreeAgain::DAILY_OFFER.Remember(start->Seconds(), next->Seconds() - start->Seconds());
  if (FreeAgain::DAILY_OFFER.IsOpen()) BeginDailyOffer();
}

// The time some hours after `start`, but not later than the next midnight.
static DateTime HoursLaterSameDay(DateTime start, double hours) {
  const DateTime end = start.AddSeconds(hours * SECONDS_PER_HOUR);
  const bool isSameDay = end.DayNumber() == start.DayNumber();
  return isSameDay ? end : end.Date();
}

// When the offer after the one that began at `start` comes: some days later if the player has bought something lately, else
// some hours later.
static DateTime NextOffer(DateTime start, DateTime purchase) {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  const double daysBetween = std::floor(std::abs(start.SecondsSince(purchase)) / SECONDS_PER_DAY);
  const bool hasBoughtLately = daysBetween < config.DayToChangeOfferTimeFrequency;
  if (hasBoughtLately) return start.AddSeconds(config.GetOfferTimeFrequency(true) * SECONDS_PER_DAY).Date();
  return HoursLaterSameDay(start, config.GetOfferTimeFrequency(false));
}

static void SetNextOffer(DateTime next) { FreeAgain::DAILY_OFFER.Take(next.Seconds() - TimeOnline::Now()); }

void EvaluateUserManager::BeginDailyOffer() {
  const DateTime now = TimeOnline::DateUtcNow();
  mData.StartTimeShowDailyOfferAds = now.Format();
  mData.ProgressAdsDailyOffer = 0;
  SetDataChanged();
  const std::optional<DateTime> purchase = TimeIn(GameData::I->Data.LastTimePurchase);
  if (purchase) return SetNextOffer(NextOffer(now, *purchase));

  // A player who has never bought anything gets one offer a day at first, and more of them later.
  if (!TimeIn(mData.TimeCheckNotBuyIAP)) mData.TimeCheckNotBuyIAP = now.Format();
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  const double daysSinceFirst = std::floor(now.SecondsSince(*TimeIn(mData.TimeCheckNotBuyIAP)) / SECONDS_PER_DAY);
  const bool isNewPlayer = daysSinceFirst < config.DayToChangeOfferTimeFrequency;
  SetNextOffer(isNewPlayer ? now.Date().AddDays(1) : HoursLaterSameDay(now, config.GetOfferTimeFrequency(false)));
}

void EvaluateUserManager::UpdateNextTimeShowDailyOfferAds() {
  const std::optional<DateTime> purchase = TimeIn(GameData::I->Data.LastTimePurchase);
  if (!purchase) return;
  const DateTime start = TimeIn(mData.StartTimeShowDailyOfferAds).value_or(TimeOnline::DateUtcNow());
  SetNextOffer(NextOffer(start, *purchase));
}

// An offer lasts for its time, and then until the next one takes its place.
DateTime EvaluateUserManager::GetDailyOfferTimeEnd() {
  if (!TimeIn(mData.StartTimeShowDailyOfferAds)) BeginDailyOffer();
  const DateTime start = *TimeIn(mData.StartTimeShowDailyOfferAds);
  const DateTime end = start.AddSeconds(GameRemoteConfig::I->DailyOfferTime() * SECONDS_PER_HOUR);
  const DateTime next = DateTime(FreeAgain::DAILY_OFFER.NextTime() * DateTime::SECOND);
  return std::max(end, next);
}

int EvaluateUserManager::DailyOfferBonus() const {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  return mData.NumGetDailyOfferAds >= config.NumToGetRewardBonus ? config.AmountRewardBonus : 1;
}
int EvaluateUserManager::DailyOfferPrice() const { return GameRemoteConfig::I->GetOfferPrice(DailyOfferBonus()); }

bool EvaluateUserManager::WatchDailyOfferAds() {
  mData.ProgressAdsDailyOffer++;
  const bool isEarned = HasClaimDailyOfferAds();
  if (isEarned) {
    mData.NumGetDailyOfferAds++;
    // The price may depend on the number of earned offers, and be higher now. This offer has to stay earned.
    mData.ProgressAdsDailyOffer = DailyOfferPrice();
  }
  SetDataChanged();
  return isEarned;
}

// ---- The record

std::string EvaluateUserManager::GetData() { return Json::Write(mData); }

void EvaluateUserManager::SetData(const std::string& data) {
  mData = Json::ReadNew<SaveGameData>(data);
  mData.Star.resize(JUDGED_LEVELS, -1);
  mData.MoveLeft.resize(JUDGED_LEVELS, -1);
  mData.PlayTime.resize(JUDGED_LEVELS, -1);
  SetDataChanged();
}

void EvaluateUserManager::OnAllDataLoaded() {
  // A player who has passed the judged levels without being judged counts as a weak one.
  const bool isTooLateToJudge = size_t(GameData::I->MaxLevelPlayed()) > JUDGED_LEVELS;
  if (!mData.IsEvaluate && isTooLateToJudge) {
    mData.IsEvaluate = true;
    if (mData.SkillState == eSkillUserState::None) mData.SkillState = eSkillUserState::Low;
  }
  UpdateAdsRewardUserState();
  IAPManager::EventOnIAPPackRefreshed.Add(this, &EvaluateUserManager::ValidateIAPUserState);
}

void EvaluateUserManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("evaluate_user_data", this); }
