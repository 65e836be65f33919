// SubScriptionManager.cpp: follows what the store says of the subscription, and gives the daily gift.
#include "services/store/SubScriptionManager.h"

#include <cassert>

#include "config/BoosterType.h"
#include "config/SubScriptionConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "player/GameDataProfile.h"
#include "player/times/FreeAgain.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "services/messages/ProfileRecords.h"
#include "services/store/IAPManager.h"
#include "startup/GameManager.h"

FIELDS_OF(SubScriptionManager::SaveGameData, CounterDay, MultipDailyReward, StatusEventSubScription, IsViewSubScription,
          IsSignUpBonus, currentInfo, ExpireDate, HasCancelFreeTrial, IdNewSub, totalPaidBefore, SubSaveInfos, LastProductInfo)
FIELDS_OF(SubScriptionManager, mData, indexCheatDay)
METHODS_OF(SubScriptionManager, IsHaveSubScription, GetCounterDay, GetTotalPurchaseTime)

bool SubScriptionManager::IsHaveSubScription() const { return GameManager::IsPremium || mData.StatusEventSubScription; }

bool SubScriptionManager::HasUserPaidForSubscription() const {
  return mData.StatusEventSubScription || (!mData.HasCancelFreeTrial && !mData.SubSaveInfos.empty());
}

int SubScriptionManager::GetMultipDailyReward() const {
  return GameRemoteConfig::I->isNewRewardsVip() ? 1 : mData.MultipDailyReward;
}

void SubScriptionManager::SetCurrentInfo(const PackageInfo& pack) {
  Change(mData.currentInfo, std::make_shared<PackageInfo>(pack));
}

// ---- Bought

void SubScriptionManager::OnPaid(const PackageInfo& pack) {
  SetCurrentInfo(pack);
  mData.CounterDay = -1;  // A new membership begins with the first daily gift.
  mData.SaveSubInfo(pack.PackageName);
  SetDataChanged();
  GameDataProfile::I->AddVipItems();
}

// ---- What the store says

void SubScriptionManager::OnStoreReport() {
  std::optional<SubProductInfo> product = IAPManager::I->Subscription();
  bool hasBegun = product && !mData.StatusEventSubScription;
  bool hasEnded = !product && mData.StatusEventSubScription;
  if (product) UpdateLastProductInfo(*product);
  if (hasBegun || hasEnded) SetStatusHaveSubScription(product.has_value());
}

void SubScriptionManager::SetStatusHaveSubScription(bool status) {
  constexpr int MEMBERS_FACTOR = 2;
  mData.StatusEventSubScription = status;
  mData.IsSignUpBonus = !status;
  if (status) {
    mData.MultipDailyReward = MEMBERS_FACTOR;
    mData.HasCancelFreeTrial = false;
    GameDataProfile::I->AddVipItems();
  } else {
    // The days of the gifts go on if the membership is there again: a clock may only have been wrong for an evening.
    mData.MultipDailyReward = 1;
    GameDataProfile::I->DropVipItems();
  }
  SetDataChanged();
  if (status) AdsManager::I->HideBanner();
  else AdsManager::I->ShowBanner();
  EventOnUpdateUISubScription();
}

void SubScriptionManager::UpdateLastProductInfo(SubProductInfo product) {
  const SubProductInfo& last = mData.LastProductInfo;
  const bool isNewCharge = last.expireDate != product.expireDate;  // Each charge moves the end.
  product.number = last.number;
  if (isNewCharge) product.number++;
  const bool isFirstSubscription = mData.SubSaveInfos.size() == 1;
  if (product.isCancelled && isFirstSubscription && mData.SubSaveInfos[0].GetDayPassed() < DAY_FREE_TRIAL)
    mData.HasCancelFreeTrial = true;
  Change(mData.LastProductInfo, product);
  if (!isNewCharge) return;
  const std::optional<DateTime> end = DateTime::Parse(product.expireDate);
  if (end) SetExpireDate(*end);
  SubProductInfo logged = product;
  logged.receipt.clear();  // With the receipt, anybody who reads the log could claim the purchase.
  Log::Info("subscription: " + Json::Write(logged));
  GameTracking::TrackSubscription(CurrentInfo(), product.number, product.transactionId);
  OnCharged();
}

void SubScriptionManager::SetExpireDate(DateTime date) {
  mData.ExpireDate = date.ToFileTime();
  mData.SetEnd(date);
  SetDataChanged();
  expiryWatch.Stop();
  expiryWatch = StartRoutine(CRWatchExpiry());
}

// When the paid period is over, the store tells whether it was renewed.
Routine SubScriptionManager::CRWatchExpiry() {
  if (mData.ExpireDate < 0) co_return;
  DateTime end = DateTime::FromFileTime(mData.ExpireDate);
  while (DateTime::UtcNow() <= end) co_await Seconds(1);
  co_await Seconds(1);
  OnStoreReport();
}

// ---- The daily gift. The server's settings say which rules hold: the newer ones, or the older ones with a table of days.

// Each device has a membership of its own, but the player gets only one gift a day on all of them together.
bool SubScriptionManager::HasDailyGift() const {
  const bool hasTable = !SubScriptionConfig::I->Data.empty();
  const bool isGiftKnown = GameRemoteConfig::I->isNewRewardsVip() || hasTable;
  return IsHaveSubScription() && FreeAgain::CLUB_GIFT.IsOpen() && isGiftKnown;
}

static BoosterType DrawIfRandom(BoosterType type) {
  if (type != BoosterType::Random) return type;
  return Random::Game().Pick(std::array{BoosterType::Clock, BoosterType::ColorBomb, BoosterType::Hammer});
}

std::vector<PrimitiveRewardInfo> SubScriptionManager::GetRewardDailyConfig() const {
  if (GameRemoteConfig::I->isNewRewardsVip()) {
    using enum ePrimitiveRewardType;
    constexpr int BOOSTER_SECONDS = 600, COINS = 100;
    const ePrimitiveRewardType booster = Random::Game().Pick(std::array{Horseshoe, RocketBall});
    return {PrimitiveRewardInfo(booster, BOOSTER_SECONDS, ePrimitiveRewardAddType::Time), PrimitiveRewardInfo(Coin, COINS)};
  }
  const std::vector<SubScriptionConfigItem>& days = SubScriptionConfig::I->Data;
  const int wantedDay = indexCheatDay >= 0 ? indexCheatDay : mData.CounterDay;
  const int day = std::clamp(wantedDay, 0, int(days.size()) - 1);  // After the last day, its gift comes again each day.
  const SubScriptionConfigItem& row = days.at(size_t(day));
  return {PrimitiveRewardInfo(ConvertToPrimitiveType(DrawIfRandom(row.Booster_Type)), row.Booster_Amount)};
}

GivenRewards SubScriptionManager::TakeDailyGift() {
  assert(HasDailyGift());
  std::vector<PrimitiveRewardInfo> gift = GetRewardDailyConfig();
  FreeAgain::CLUB_GIFT.Take();
  Change(mData.CounterDay, mData.CounterDay + 1);
  GivenRewards given = GivenRewards::Give(gift, eTLocationType::sub, eTEarnLocation::login_rewards);
  SaveGameManager::I->SaveAsync();
  return given;
}

// ---- What was paid

ProfileSubscriptionInfo SubScriptionManager::GetSubInfoForBackUp() const { return mData.ForCopy(); }
void SubScriptionManager::OverrideSubInfoBackUp(const ProfileSubscriptionInfo& info) {
  mData.TakeOver(info);
  SetDataChanged();
}

// ---- The record

std::string SubScriptionManager::GetData() { return Json::Write(mData); }
void SubScriptionManager::SetData(const std::string& data) { mData = Json::ReadNew<SaveGameData>(data); }

void SubScriptionManager::OnAllDataLoaded() {
  expiryWatch.Stop();
  expiryWatch = StartRoutine(CRWatchExpiry());
}

void SubScriptionManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("subscription_data", this); }
