#include "player/GameData.h"

#include <algorithm>

#include "config/ePrimitiveRewardType.h"
#include "player/LevelUnlockData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"

// ---- Coins

void GameData::ChangeCoin(int64_t change) {
  int old = Data.Coin;
  Data.Coin = Saturated(old + change);
  SetDataChanged();
  OnCoinChanged(old, Data.Coin);
}

void GameData::CoinEarn(int amount, eTLocationType location, eTEarnLocation reason) {
  ChangeCoin(amount);
  GameTracking::TrackResourceEarn(eTResource::coin, amount, location, reason, "none");
  ExportResourceManager::I->AddEarned(location, reason, ePrimitiveRewardType::Coin, amount);
}

void GameData::CoinEarn(int amount, const TrackSourceInfo& trackSourceInfo) {
  ChangeCoin(amount);
  GameTracking::TrackCoinEarn(amount, trackSourceInfo);
  ExportResourceManager::I->AddSourceData(trackSourceInfo, ePrimitiveRewardType::Coin, amount, ePrimitiveRewardAddType::Item);
}

void GameData::CoinSpend(int amount, eTLocationType location, eTSpendReason reason) {
  ChangeCoin(-int64_t(amount));
  OnCoinSpent(amount);
  GameTracking::TrackResourceSpend(eTResource::coin, amount, location, reason);
  ExportResourceManager::I->AddSpent(reason, ePrimitiveRewardType::Coin, amount);
}

void GameData::CoinSpend(int amount, const std::string& reason) {
  ChangeCoin(-int64_t(amount));
  GameTracking::TrackCoinSpend(amount, reason);
  ExportResourceManager::I->AddSinkData(reason, ePrimitiveRewardType::Coin, amount, ePrimitiveRewardAddType::Item);
}

void GameData::SetCoin(int amount, const TrackSourceInfo& trackSourceInfo) {
  int missing = Saturated(int64_t(amount) - Data.Coin);
  if (missing > 0) CoinEarn(missing, trackSourceInfo);
  if (missing < 0) CoinSpend(Saturated(-int64_t(missing)), trackSourceInfo.reason);
}

void GameData::SetCoin(int amount, eTLocationType location, eTEarnLocation reason) {
  CoinEarn(Saturated(int64_t(amount) - Data.Coin), location, reason);
}

void GameData::PayOwedCoins() {
  int coins = Data.collectCoinCount;
  if (coins <= 0) return;
  SetCollectCoinCount(0);
  CoinEarn(coins, eTLocationType::progression, eTEarnLocation::level_coin);
}

void GameData::OnCoinSpent(int spentAmount) {
  SetTotalCoinSpend(Saturated(int64_t(Data.TotalCoinSpend) + spentAmount));
  // Each milestone is told once, when the sum has passed it.
  for (int i = std::max(Data.SpentVirCoinMilestoneIndex, 0); i < int(std::size(GameTracking::ARR_SPEND_COIN_MILESTONES)); i++) {
    int milestone = GameTracking::ARR_SPEND_COIN_MILESTONES[i];
    if (milestone >= Data.TotalCoinSpend) continue;
    GameTracking::TrackVirtualCoinSpent(milestone);
    SetSpentVirCoinMilestoneIndex(i + 1);
  }
}

void GameData::SetFreeJewelryClaimTodayCount(int count) {
  Store(Data.FreeJewelryTodayClaimCount, count);
  OnFreeJewelryTodayClaimCountChanged(count);
}

// ---- Stars

void GameData::AddStar(int amount, eTLocationType location, eTEarnLocation reason) {
  if (amount < 1) return;
  Store(Data.Star, Saturated(int64_t(Data.Star) + amount));
  GameTracking::TrackResourceEarn(eTResource::star, amount, location, reason, "none");
  OnStarsEarned(Data.Star);
}

void GameData::ValidateStarSave() {
  LevelUnlockData* levels = LevelUnlockData::I;
  // Levels are kept in another file. A win of which only that one was written is no win, or it would never be paid.
  const std::vector<int>& stars = levels->GetAllStarInfo();
  bool halfBooked = int(stars.size()) == Data.MaxLevelPlayed + 1 && stars.back() > 0;
  if (halfBooked) levels->ResetLevel(Data.MaxLevelPlayed, true);
  int total = levels->GetTotalLevelStarCount();
  if (Data.NeedUpdateStar) {
    Data.NeedUpdateStar = false;
    if (total > Data.Star) Store(Data.Star, Saturated(int64_t(Data.Star) + total));
  } else if (total > Data.Star) {
    Store(Data.Star, total);
  }
}
