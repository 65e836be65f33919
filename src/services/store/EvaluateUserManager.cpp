// EvaluateUserManager.cpp: counts payments and videos, and keeps the record.
#include "services/store/EvaluateUserManager.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "player/GameData.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/GameTracking.h"
#include "services/store/IAPManager.h"
#include "services/store/SubScriptionManager.h"

// Keeps one record, mData, about payments, videos, levels and offers. Payments come in through
// UpdateIAPUserState, or through ValidateIAPUserState when prices arrive; both set the total by
// SetTotalIAPValue and then report milestones by TrackTotalIAP. The methods for skill, chest and
// daily offer pass the work to the parts that the record inherits, and mark the record as changed
// with SetDataChanged. OnAllDataLoaded belongs after SetData, since it works on the loaded record.
FIELDS_OF(EvaluateUserManager::SaveGameData, Star, MoveLeft, PlayTime, IsEvaluate, TotalEvalScore, SkillState, TotalIAPValue,
          IndexTrackIAP, TotalAdsRewardView, IndexTrackAdsReward, IndexTrackCompleteLevel, IsFirstMultiplyReward,
          NextFirstMultiplyTime, IsSecondMultiplyReward, NextSecondMultiplyTime, NumWatchAdsMultiply, IsApplyMultiplyForever,
          StartTimeShowDailyOfferAds, NextTimeShowDailyOfferAds, TimeCheckNotBuyIAP, ProgressAdsDailyOffer, NumGetDailyOfferAds,
          dayBecomePU)
FIELDS_OF(EvaluateUserManager, mData)
METHODS_OF(EvaluateUserManager, TotalIAPValue)

// Milestones that are reported to the statistics: money paid, videos watched, levels won.
static constexpr float ListTotalIAPTrack[] = {0.99f, 4.99f, 9.99f, 19.99f, 49.99f};
// The record keeps only how many milestones were reported, so a new number in the middle would
// shift the meaning of counts already saved.
static constexpr int ListTotalAdsRewardTrack[] = {1, 5, 10, 20, 40};
static constexpr int ListCompleteLevelTrack[] = {10, 50, 100, 300, 500};

// Reports all milestones up to `reached` that haven't been reported yet. `reported` is how many have been.
template <class T, size_t N>
static void ReportMilestones(const T (&milestones)[N], std::type_identity_t<T> reached, int& reported, void (*report)(T)) {
  // The milestones must ascend, because the loop ends at the first one not reached. With 12 videos
  // and one milestone reported, it reports 5 and 10, stops at 20 and leaves `reported` at 3.
  while (size_t(reported) < N && milestones[reported] <= reached) {
    report(milestones[reported]);
    reported++;
  }
}

// ---- What the player has paid

void EvaluateUserManager::SetTotalIAPValue(float value) {
  if (value == mData.TotalIAPValue) return;
  // Asked before the new value is stored, since IsPU looks at that value and would already say
  // yes.
  const bool isFirstPayment = !IsPU();
  if (isFirstPayment) mData.dayBecomePU = GameData::I->DayPlayed();
  mData.TotalIAPValue = value;
  Log::Info(Text::Format("TotalIAPValue:{0} - DayBecomePU:{1}", value, GetDayCountBeingPU()));
  // Raised after the value and the day are stored, so listeners that ask this class get the new
  // state.
  OnTotalIAPValueChanged(value);
  SetDataChanged();
}

// The day of the first payment counts as 0: whoever first paid on day 3 has 4 on day 7.
int EvaluateUserManager::GetDayCountBeingPU() const { return IsPU() ? GameData::I->DayPlayed() - mData.dayBecomePU : 0; }

void EvaluateUserManager::TrackTotalIAP() {
  ReportMilestones(ListTotalIAPTrack, mData.TotalIAPValue, mData.IndexTrackIAP, &GameTracking::TrackingUATotalIAP);
  SetDataChanged();
}

static double PriceOf(const std::string& packageName) {
  const PackageInfo* pack = IAPManager::GetPack(packageName);
  // A pack that isn't sold counts 0; SetTotalIAPValue then sees an equal value and raises no
  // event.
  return pack ? IAPManager::GetPriceConvert(*pack) : 0;
}

void EvaluateUserManager::UpdateIAPUserState(const std::string& packageName, int) {
  SetTotalIAPValue(mData.TotalIAPValue + float(PriceOf(packageName)));
  TrackTotalIAP();
}

// Counts all purchases anew, when the store has told its prices for the first time since the start. This adds what was
// bought before this record existed, and the renewals of subscriptions. The value never becomes smaller.
void EvaluateUserManager::ValidateIAPUserState() {
  // One count is enough: later news of prices or variants doesn't repeat it, until OnAllDataLoaded
  // adds the listener again.
  IAPManager::EventOnIAPPackRefreshed.Remove(this, &EvaluateUserManager::ValidateIAPUserState);
  double paid = SubScriptionManager::I->GetTotalSubscriptionValue();
  for (const auto& [name, purchases] : GameData::I->Data.PurchaseData) {
    const PackageInfo* pack = IAPManager::GetPack(name);
    // Subscriptions are left out here because their sum was the starting value of `paid`. Packs
    // that are no longer sold add nothing.
    if (pack && !pack->IsSubscription()) paid += IAPManager::GetPriceConvert(*pack) * purchases;
  }
  if (mData.TotalIAPValue >= float(paid)) return;
  Log::Info(Text::Format("ValidateIAPUserState - oldValue:{0} - newValue:{1}", mData.TotalIAPValue, paid));
  // Comes before the new total is set, because the difference needs the old one: from 5 to 12 it
  // tells 7.
  OnOlderPaymentsFound(float(paid) - mData.TotalIAPValue);
  SetTotalIAPValue(float(paid));
  TrackTotalIAP();
}

// ---- Videos and levels

void EvaluateUserManager::UpdateAdsRewardUserState() {
  const int viewed = AdsManager::I->GetRewardAdsViewNumber();
  // The count never falls: if AdsManager tells 3 and the record has 8, the 8 stays.
  if (viewed > mData.TotalAdsRewardView) {
    mData.TotalAdsRewardView = viewed;
    ReportMilestones(ListTotalAdsRewardTrack, viewed, mData.IndexTrackAdsReward, &GameTracking::TrackingUATotalRvAds);
  }
  SetDataChanged();
}

void EvaluateUserManager::TrackingUACompleteLevel(int levelView) {
  // The number of the level serves as the count, so level 100 reports 10, 50 and 100 if none of
  // them was reported before.
  ReportMilestones(ListCompleteLevelTrack, levelView, mData.IndexTrackCompleteLevel, &GameTracking::TrackingUACompleteLevel);
  SetDataChanged();
}

// ---- The parts of the record

void EvaluateUserManager::SetSkillUser(const LevelTrackingInfo& level) {
  mData.NoteLevel(level);
  SetDataChanged();
}

int EvaluateUserManager::GetMultiplyReward() {
  // Asking may change the record. One call ends at most one wait, so even after a long absence the
  // factor of the first wait is offered before that of the second.
  mData.AdvanceWaits();
  SetDataChanged();
  return mData.Factor();
}

void EvaluateUserManager::WatchAdsMultiply(int multiplyValue) {
  mData.OnWatched(multiplyValue);
  SetDataChanged();
}

void EvaluateUserManager::CheckDailyOfferAds() {
  if (mData.BeginIfDue()) SetDataChanged();
}

DateTime EvaluateUserManager::GetDailyOfferTimeEnd() {
  // End requires an offer that has begun, and Begin notes its start.
  if (!mData.HasBegun()) {
    mData.Begin();
    SetDataChanged();
  }
  return mData.End();
}

bool EvaluateUserManager::WatchDailyOfferAds() {
  mData.CountVideo();
  SetDataChanged();
  return mData.IsEarned();
}

// ---- The record

std::string EvaluateUserManager::GetData() { return Json::Write(mData); }

void EvaluateUserManager::SetData(const std::string& data) {
  mData = Json::ReadNew<SaveGameData>(data);
  mData.OnLoaded();
  SetDataChanged();
}

void EvaluateUserManager::OnAllDataLoaded() {
  mData.JudgeIfTooLate(GameData::I->MaxLevelPlayed());
  UpdateAdsRewardUserState();
  // The count of older payments needs prices, so it waits for the event instead of running here.
  IAPManager::EventOnIAPPackRefreshed.Add(this, &EvaluateUserManager::ValidateIAPUserState);
}

void EvaluateUserManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("evaluate_user_data", this); }
