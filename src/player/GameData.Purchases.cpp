// GameData.Purchases.cpp: what the player has bought, with money or with videos, and the averages by which offers are chosen.
#include "player/GameData.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "online/transport/TimeOnline.h"
#include "player/PaidToday.h"
#include "shop/store/EvaluateUserManager.h"
#include "shop/store/IAPPackages.h"
#include "shop/store/PackSale.h"
#include "shop/store/SubScriptionManager.h"

// ---- The player's habits

static constexpr int CENTS = 100, SECONDS_IN_MINUTE = 60;

// The mean of the last `newest` entries of a list, or 0 if it is empty.
template <class T>
static float Mean(const std::vector<T>& list, size_t newest) {
  // A shorter list is divided by its own length: 3 entries with `newest` at 30 are divided by 3.
  // An empty one must not reach the division.
  size_t count = std::min(list.size(), newest);
  return count == 0 ? 0 : float(std::accumulate(list.end() - ptrdiff_t(count), list.end(), 0.0)) / float(count);
}

int GameData::GetTotalPurchaseTime() const {
  // Subscriptions are counted apart from PurchaseData. The sum has 64 bits, so that it can't
  // overflow before Saturated narrows it.
  int64_t count = SubScriptionManager::I->GetTotalPurchaseTime();
  for (const auto& [pack, purchases] : Data.PurchaseData) count += purchases;
  return Saturated(count);
}

// In cents, from the recorded daily sums, with the fraction cut off. PayIapPerMonth instead
// spreads the whole paid value over all days since the first opening, and rounds up.
int GameData::GetPayIapLastMonth() const { return int(Mean(Data.totalIAPDaily, MONTH) * CENTS * MONTH); }
float GameData::PayIapPerDay() { return EvaluateUserManager::I->TotalIAPValue() / float(TotalDayPlayed()); }
int GameData::PayIapPerMonth() { return int(std::ceil(PayIapPerDay() * CENTS * MONTH)); }

int GameData::TotalDayPlayed() {
  DateTime now = TimeOnline::DateLocalNow();
  if (Data.firstOpenDay < 1) SetFirstOpenTime(now);
  // Counts calendar days including the first: the same day gives 1, three days later gives 4. If
  // the clock was set back, the result is still 1, so callers can divide by it.
  return int(std::max<int64_t>(now.DayNumber() - FirstOpenTime().DayNumber(), 0)) + 1;
}

int GameData::GetAveragePlayTimeLastMonth() const {
  // Seconds become minutes, rounded up: a mean of 61 gives 2.
  return int(std::ceil(Mean(Data.totalPlayTimeDaily, MONTH) / SECONDS_IN_MINUTE));
}
int GameData::GetAverageSessionNumDaily() { return int(std::ceil(float(Data.UserSession) / float(TotalDayPlayed()))); }
int GameData::GetAverageTimeSession() const {
  return int(std::ceil(Mean(Data.sessionTime, Data.sessionTime.size()) / SECONDS_IN_MINUTE));
}

// ---- Purchases

void GameData::RepairPacks() {
  // Each pack on sale needs an entry, because CountVideoFor refuses packs without one.
  for (const PackageInfo& pack : IAPPackages::I->CurrentData())
    if (!GetIapUnlockInfo(pack.PackageName)) Data.IapUnlockInfo.push_back({pack.PackageName});
  if (Data.PurchaseData.Empty()) Data.LastTimePurchase.clear();
}

void GameData::PurchasePackage(const std::string& packName) {
  int count = ++Data.PurchaseData[packName];
  Store(Data.LastTimePurchase, DateTime::UtcNow().Format());
  // Must be read before UpdateIAPUserState. PaidToday gets only the growth: 10 before and 15 after
  // add 5.
  const float valueBefore = EvaluateUserManager::I->TotalIAPValue();
  EvaluateUserManager::I->UpdateIAPUserState(packName, count);
  PaidToday::Add(EvaluateUserManager::I->TotalIAPValue() - valueBefore);
  EvaluateUserManager::I->UpdateNextTimeShowDailyOfferAds();
}

// The pointer leads into the list itself, so changes through it reach the record. Use it before
// adding entries, which may move the others.
IapUnlockInfo* GameData::GetIapUnlockInfo(const std::string& key) {
  for (::IapUnlockInfo& info : Data.IapUnlockInfo)
    if (info.Key == key) return &info;
  return nullptr;
}

int GameData::VideosFor(const std::string& packName) {
  const ::IapUnlockInfo* info = GetIapUnlockInfo(packName);
  return info ? info->AdsCount : 0;
}

bool GameData::CountVideoFor(const std::string& packName, int price) {
  ::IapUnlockInfo* info = GetIapUnlockInfo(packName);
  if (!info) return false;
  SetDataChanged();
  return CountVideo(info->AdsCount, price);
}

// ---- Ads

void GameData::CheckCoinAdsDay() {
  Data.CoinAdsTime = Today();
  Data.NumCoinAds = 0;
}

void GameData::CountCoinAd() {
  Data.DayNotWatchFreeCoin = 0;
  Store(Data.NumCoinAds, Data.NumCoinAds + 1);
}

void GameData::SetNumLevelNotShowAdsInter(int value, bool forceUpdate) {
  // The first value stays; later calls count only with forceUpdate.
  if (isSetNumLevelNotShowAdsInter && !forceUpdate) return;
  isSetNumLevelNotShowAdsInter = true;
  Store(Data.numLevelNotShowAdsInter, value);
}

bool GameData::CanShowRemoveAdsByAdsPopup() const {
  const ::RemoveAdsByAdsConfig& config = *Data.RemoveAdsByAdsConfig;
  Log::Info("remove_ads_by_ads: " + Json::Write(config));
  return Data.MaxLevelPlayed >= config.level_start && config.enable;
}

bool GameData::CanRemoveAdsByAds() const { return Data.PaidFeeRemoveAdsInter >= Data.RemoveAdsByAdsConfig->price; }

// Doesn't check the price itself, so ask CanRemoveAdsByAds first. The paid count restarts at 0,
// and a surplus isn't carried over: 4 paid at a price of 3 leaves 0.
void GameData::BeginRemoveAdsByAds() {
  SetFreeAdsTime(TimeOnline::Now() + Data.RemoveAdsByAdsConfig->remove_time);
  SetPaidFeeRemoveAdsInter(0);
}
