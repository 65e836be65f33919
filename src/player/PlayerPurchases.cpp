// PlayerPurchases.cpp: counts purchases, and the videos that pay for packs.
#include "player/PlayerPurchases.h"

#include <algorithm>

#include "engine/core/DateTime.h"
#include "player/Saturated.h"
#include "player/times/TodaysTotals.h"
#include "services/store/EvaluateUserManager.h"
#include "services/store/IAPPackages.h"
#include "services/store/PackSale.h"
#include "services/store/SubScriptionManager.h"

// The pointer leads into the vector, so don't hold it while packs are added: growth may move the
// entries.
IapUnlockInfo* PurchaseRecord::FindUnlockInfo(const std::string& packName) {
  // Within this struct the member IapUnlockInfo hides the type of that name, hence the leading
  // colons.
  const auto info = std::ranges::find(IapUnlockInfo, packName, &::IapUnlockInfo::Key);
  return info == IapUnlockInfo.end() ? nullptr : &*info;
}

// CountVideoFor refuses a pack without an entry, so each pack on sale gets one here, locked and
// with 0 videos. Entries of packs no longer sold remain.
void PlayerPurchases::RepairPacks() {
  for (const PackageInfo& pack : IAPPackages::I->CurrentData())
    if (!record.FindUnlockInfo(pack.PackageName)) record.IapUnlockInfo.push_back({pack.PackageName});
  if (record.PurchaseData.Empty()) record.LastTimePurchase.clear();
}

void PlayerPurchases::PurchasePackage(const std::string& packName) {
  int count = ++record.PurchaseData[packName];
  Store(record.LastTimePurchase, DateTime::UtcNow().Format());
  // The payment is the growth of the total: 10 before and 15 after add 5 to today. So this must be
  // read before UpdateIAPUserState.
  const float valueBefore = EvaluateUserManager::I->TotalIAPValue();
  EvaluateUserManager::I->UpdateIAPUserState(packName, count);
  TodaysTotals::AddPayment(EvaluateUserManager::I->TotalIAPValue() - valueBefore);
  EvaluateUserManager::I->UpdateNextTimeShowDailyOfferAds();
}

int PlayerPurchases::GetTotalPurchaseTime() const {
  // The sum is kept in 64 bits, so that adding many counts can't overflow before Saturated makes
  // it an int.
  int64_t count = SubScriptionManager::I->GetTotalPurchaseTime();
  for (const auto& [pack, purchases] : record.PurchaseData) count += purchases;
  return Saturated(count);
}

int PlayerPurchases::VideosFor(const std::string& packName) {
  const IapUnlockInfo* info = record.FindUnlockInfo(packName);
  return info ? info->AdsCount : 0;
}

bool PlayerPurchases::CountVideoFor(const std::string& packName, int price) {
  IapUnlockInfo* info = record.FindUnlockInfo(packName);
  if (!info) return false;
  MarkForSave();
  const bool isPaid = CountVideo(info->AdsCount, price);
  // Videos leave no trace in PurchaseData, so HasEverBought relies on this flag for packs paid
  // this way.
  if (isPaid) info->IsUnlocked = true;
  return isPaid;
}

bool PlayerPurchases::HasEverBought(const std::string& packName) {
  const IapUnlockInfo* info = record.FindUnlockInfo(packName);
  return GetPurchaseTime(packName) > 0 || (info && info->IsUnlocked);
}
