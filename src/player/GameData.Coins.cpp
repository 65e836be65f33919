// GameData.Coins.cpp: the balances of coins and stars, and what statistics hear of them.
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
  const int change = Saturated(int64_t(amount) - Data.Coin);
  if (change > 0) CoinEarn(change, trackSourceInfo);
  if (change < 0) CoinSpend(Saturated(-int64_t(change)), trackSourceInfo.reason);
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
  // Statistics hear of each milestone once, when the player has spent more than it says.
  const int firstUnreported = std::max(Data.SpentVirCoinMilestoneIndex, 0);
  for (int i = firstUnreported; i < int(std::size(GameTracking::ARR_SPEND_COIN_MILESTONES)); i++) {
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
  // LevelUnlockData stands in a file of its own. If the game ended after that file was written, but before this record was,
  // the highest level has stars there, though its coins were never given. The player wins it once more, and gets them.
  LevelUnlockData* levels = LevelUnlockData::I;
  const std::vector<int>& stars = levels->GetAllStarInfo();
  const bool isWinHalfSaved = int(stars.size()) == Data.MaxLevelPlayed + 1 && stars.back() > 0;
  if (isWinHalfSaved) levels->ResetLevel(Data.MaxLevelPlayed, true);

  // The first time, the stars of levels that were won before there was a balance are added to it.
  const bool isFirstTime = Data.NeedUpdateStar;
  Data.NeedUpdateStar = false;
  const int starsOfLevels = levels->GetTotalLevelStarCount();
  if (starsOfLevels <= Data.Star) return;
  Store(Data.Star, isFirstTime ? Saturated(int64_t(Data.Star) + starsOfLevels) : starsOfLevels);
}
