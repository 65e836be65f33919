#include "shop/store/SubScriptionManager.h"

#include <cmath>

#include "config/BoosterType.h"
#include "config/SubScriptionConfig.h"
#include "config/ePrimitiveRewardType.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "online/records/ProfileRecords.h"
#include "player/FreeAgain.h"
#include "player/GameDataProfile.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/IAPManager.h"
#include "startup/GameManager.h"

FIELDS_OF(SubScriptionManager::SubSaveInfo, Id, Name, StartDate, EndDate)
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
  SaveSubInfo(pack.PackageName);
  GameDataProfile::I->AddVipItems();
}

void SubScriptionManager::SaveSubInfo(const std::string& packName) {
  std::string now = DateTime::UtcNow().Format();
  std::vector<SubSaveInfo>& history = mData.SubSaveInfos;
  if (!history.empty() && !DateTime::Parse(history.back().EndDate)) history.back().EndDate = now;
  history.push_back({mData.IdNewSub++, packName, now, ""});
  SetDataChanged();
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
  mData.StatusEventSubScription = status;
  mData.IsSignUpBonus = !status;
  mData.MultipDailyReward = status ? 2 : 1;
  if (status) mData.HasCancelFreeTrial = false;
  else mData.CounterDay = -1;
  if (status) GameDataProfile::I->AddVipItems();
  else GameDataProfile::I->DropVipItems();
  SetDataChanged();
  if (status) AdsManager::I->HideBanner();
  else AdsManager::I->ShowBanner();
  EventOnUpdateUISubScription();
}

void SubScriptionManager::UpdateLastProductInfo(SubProductInfo product) {
  const SubProductInfo& last = mData.LastProductInfo;
  bool isNewCharge = last.expireDate != product.expireDate;
  product.number = last.number + isNewCharge;
  if (product.isCancelled && mData.SubSaveInfos.size() == 1 && mData.SubSaveInfos[0].GetDayPassed() < DAY_FREE_TRIAL)
    mData.HasCancelFreeTrial = true;
  Change(mData.LastProductInfo, product);
  if (!isNewCharge) return;
  if (std::optional<DateTime> end = DateTime::Parse(product.expireDate)) SetExpireDate(*end);
  SubProductInfo told = product;
  told.receipt.clear();  // proves the purchase to whoever has it
  Log::Info("subscription: " + Json::Write(told));
  GameTracking::TrackSubscription(CurrentInfo(), product.number, product.transactionId);
  OnCharged();
}

void SubScriptionManager::SetExpireDate(DateTime date) {
  mData.ExpireDate = date.ToFileTime();
  if (!mData.SubSaveInfos.empty()) mData.SubSaveInfos.back().EndDate = date.Format();
  SetDataChanged();
  expiryWatch.Stop();
  expiryWatch = StartRoutine(CRWatchExpiry());
}

// Renewed or over? The store knows.
Routine SubScriptionManager::CRWatchExpiry() {
  if (mData.ExpireDate < 0) co_return;
  DateTime end = DateTime::FromFileTime(mData.ExpireDate);
  while (DateTime::UtcNow() <= end) co_await Seconds(1);
  co_await Seconds(1);
  OnStoreReport();
}

// ---- The gift of each day

// Each device has a membership of its own, but the player gets one gift a day on all of them.
bool SubScriptionManager::HasDailyGift() const {
  bool isKnown = GameRemoteConfig::I->isNewRewardsVip() || !SubScriptionConfig::I->Data.empty();  // else its table can't be read
  return IsHaveSubScription() && FreeAgain::CLUB_GIFT.IsOpen() && isKnown;
}

static BoosterType TypeOf(BoosterType type) {
  return type == BoosterType::Random
             ? Random::Game().Pick(std::array{BoosterType::Clock, BoosterType::ColorBomb, BoosterType::Hammer})
             : type;
}

std::vector<PrimitiveRewardInfo> SubScriptionManager::GetRewardDailyConfig() const {
  using enum ePrimitiveRewardType;
  if (GameRemoteConfig::I->isNewRewardsVip())
    return {PrimitiveRewardInfo(Random::Game().Pick(std::array{Horseshoe, RocketBall}), 600, ePrimitiveRewardAddType::Time),
            PrimitiveRewardInfo(Coin, 100)};
  const std::vector<SubScriptionConfigItem>& days = SubScriptionConfig::I->Data;
  int day = indexCheatDay >= 0 ? indexCheatDay : mData.CounterDay;
  const SubScriptionConfigItem& row = days.at(size_t(std::clamp(day, 0, int(days.size()) - 1)));
  return {PrimitiveRewardInfo(ConvertToPrimitiveType(TypeOf(row.Booster_Type)), row.Booster_Amount)};
}

GivenRewards SubScriptionManager::TakeDailyGift() {
  std::vector<PrimitiveRewardInfo> gift = GetRewardDailyConfig();
  FreeAgain::CLUB_GIFT.Take();
  Change(mData.CounterDay, mData.CounterDay + 1);
  GivenRewards given = GivenRewards::Give(gift, eTLocationType::sub, eTEarnLocation::login_rewards);
  SaveGameManager::I->SaveAsync();
  return given;
}

// ---- What was paid

// The first charge is due at the start, the next one when a period is over.
int SubScriptionManager::SubSaveInfo::GetTotalChargeNum() const {
  DateTime end = DateTime::Parse(EndDate).value_or(DateTime::UtcNow().Date());
  double days = end.SecondsSince(DateTime::Parse(StartDate).value_or(end)) / 86400;
  if (Id == 0 && days < 0) return 0;
  int period = Text::Contains(Name, "Month") ? 30 : Text::Contains(Name, "Year") ? 365 : 7;
  return std::max(int(std::ceil(days / period)), 1);
}

int SubScriptionManager::SubSaveInfo::GetDayPassed() const {
  std::optional<DateTime> start = DateTime::Parse(StartDate);
  return start ? int(DateTime::Parse(EndDate).value_or(DateTime::UtcNow()).SecondsSince(*start) / 86400) : 0;
}

int SubScriptionManager::GetTotalPurchaseTime() const {
  int charges = 0;
  for (const SubSaveInfo& info : mData.SubSaveInfos) charges += info.GetTotalChargeNum();
  return charges;
}

static float ValueOf(const SubScriptionManager::SubSaveInfo& info) {
  const PackageInfo* pack = IAPManager::GetPack(info.Name);
  return pack ? float(IAPManager::GetPriceConvert(*pack)) * float(info.GetTotalChargeNum()) : 0;
}

float SubScriptionManager::GetTotalSubscriptionValue() const {
  float value = mData.totalPaidBefore;
  for (const SubSaveInfo& info : mData.SubSaveInfos) value += ValueOf(info);
  return value;
}

ProfileSubscriptionInfo SubScriptionManager::GetSubInfoForBackUp() const {
  ProfileSubscriptionInfo info;
  info.totalPaidBefore = mData.totalPaidBefore;
  if (mData.SubSaveInfos.empty()) return info;
  const SubSaveInfo& last = mData.SubSaveInfos.back();
  info.totalPaidBefore = GetTotalSubscriptionValue() - ValueOf(last);
  info.name = last.Name;
  if (std::optional<DateTime> start = DateTime::Parse(last.StartDate)) info.startTime = start->Seconds();
  if (std::optional<DateTime> end = DateTime::Parse(last.EndDate)) info.endTime = end->Seconds();
  return info;
}

void SubScriptionManager::OverrideSubInfoBackUp(const ProfileSubscriptionInfo& info) {
  mData.totalPaidBefore = info.totalPaidBefore;
  mData.SubSaveInfos.clear();
  mData.IdNewSub = 0;
  auto text = [](int64_t seconds) { return DateTime::FromSeconds(double(seconds)).Format(); };
  if (!info.name.empty())
    mData.SubSaveInfos.push_back({mData.IdNewSub++, info.name,
                                  info.startTime > 0 ? text(info.startTime) : DateTime::UtcNow().Format(),
                                  info.endTime > 0 ? text(info.endTime) : ""});
  SetDataChanged();
}

// ---- Its record

std::string SubScriptionManager::GetData() { return Json::Write(mData); }
void SubScriptionManager::SetData(const std::string& data) { mData = Json::ReadNew<SaveGameData>(data); }

void SubScriptionManager::OnAllDataLoaded() {
  expiryWatch.Stop();
  expiryWatch = StartRoutine(CRWatchExpiry());
}

void SubScriptionManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("subscription_data", this); }
