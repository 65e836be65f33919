// PlayerCoins.cpp: changes the balances of coins and stars, and tells statistics.
#include "player/PlayerCoins.h"

#include <algorithm>
#include <cassert>

#include "config/rewards/ePrimitiveRewardType.h"
#include "player/Saturated.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"

// ---- Coins

void PlayerCoins::ChangeCoin(int64_t change) {
  // Kept for the event, which tells both balances. Taking 150 from 100 leaves -50, and listeners
  // get 100 and -50.
  int old = record.Coin;
  // The sum has 64 bits because change does, so it can't overflow before Saturated turns it into
  // an int.
  record.Coin = Saturated(old + change);
  MarkForSave();
  OnCoinChanged(old, record.Coin);
}

void PlayerCoins::CoinEarn(int amount, eTLocationType location, eTEarnLocation reason) {
  ChangeCoin(amount);
  GameTracking::TrackResourceEarn(eTResource::coin, amount, location, reason, "none");
  ExportResourceManager::I->AddEarned(location, reason, ePrimitiveRewardType::Coin, amount);
}

void PlayerCoins::CoinEarn(int amount, const TrackSourceInfo& trackSourceInfo) {
  ChangeCoin(amount);
  GameTracking::TrackCoinEarn(amount, trackSourceInfo);
  ExportResourceManager::I->AddSourceData(trackSourceInfo, ePrimitiveRewardType::Coin, amount, ePrimitiveRewardAddType::Item);
}

void PlayerCoins::CoinSpend(int amount, eTLocationType location, eTSpendReason reason) {
  assert(amount >= 0 && "a payment never gives coins");
  ChangeCoin(-int64_t(amount));
  // Counts the payment towards the milestones, after the balance has changed.
  OnCoinSpent(amount);
  GameTracking::TrackResourceSpend(eTResource::coin, amount, location, reason);
  ExportResourceManager::I->AddSpent(reason, ePrimitiveRewardType::Coin, amount);
}

// OnCoinSpent isn't called here, so TotalCoinSpend and its milestones stay as they are.
void PlayerCoins::CoinSpend(int amount, const std::string& reason) {
  assert(amount >= 0 && "a payment never gives coins");
  ChangeCoin(-int64_t(amount));
  GameTracking::TrackCoinSpend(amount, reason);
  ExportResourceManager::I->AddSinkData(reason, ePrimitiveRewardType::Coin, amount, ePrimitiveRewardAddType::Item);
}

void PlayerCoins::SetCoin(int amount, const TrackSourceInfo& trackSourceInfo) {
  // Subtracted in 64 bits, since a high target and a deep debt can lie further apart than an int
  // reaches. From 100 to 60 gives -40, which is spent as 40; no difference calls neither method.
  const int change = Saturated(int64_t(amount) - record.Coin);
  if (change > 0) CoinEarn(change, trackSourceInfo);
  if (change < 0) CoinSpend(Saturated(-int64_t(change)), trackSourceInfo.reason);
}

void PlayerCoins::SetCoin(int amount, eTLocationType location, eTEarnLocation reason) {
  CoinEarn(Saturated(int64_t(amount) - record.Coin), location, reason);
}

void PlayerCoins::OweCoins(int more) { SetCollectCoinCount(Saturated(int64_t(record.collectCoinCount) + more)); }

void PlayerCoins::PayOwedCoins() {
  int coins = record.collectCoinCount;
  if (coins <= 0) return;
  // Cleared before the coins are paid: a listener of OnCoinChanged that calls this again finds 0
  // and can't have them paid twice.
  SetCollectCoinCount(0);
  CoinEarn(coins, eTLocationType::progression, eTEarnLocation::level_coin);
}

void PlayerCoins::OnCoinSpent(int spentAmount) {
  // The total must rise first, because the loop compares each milestone with it.
  SetTotalCoinSpend(Saturated(int64_t(record.TotalCoinSpend) + spentAmount));
  // Statistics hear of each milestone once, when the player has spent more than it says.
  const int firstUnreported = std::max(record.SpentVirCoinMilestoneIndex, 0);
  // The saved index is a count, and so also the place of the first milestone not yet reported. One
  // large payment may pass several of them, and each is then reported in turn.
  for (int i = firstUnreported; i < int(std::size(GameTracking::ARR_SPEND_COIN_MILESTONES)); i++) {
    int milestone = GameTracking::ARR_SPEND_COIN_MILESTONES[i];
    // The total must be above the milestone: one of 500 isn't reported at 500, but at 501.
    if (milestone >= record.TotalCoinSpend) continue;
    GameTracking::TrackVirtualCoinSpent(milestone);
    SetSpentVirCoinMilestoneIndex(i + 1);
  }
}

void PlayerCoins::SetFreeJewelryClaimTodayCount(int count) {
  Store(record.FreeJewelryTodayClaimCount, count);
  // Sent on each call, even if the count is the same as before.
  OnFreeJewelryTodayClaimCountChanged(count);
}

// ---- Stars

void PlayerCoins::AddStar(int amount, eTLocationType location, eTEarnLocation reason) {
  // An amount of 0 or less changes nothing, and neither statistics nor listeners hear of it.
  if (amount < 1) return;
  Store(record.Star, Saturated(int64_t(record.Star) + amount));
  GameTracking::TrackResourceEarn(eTResource::star, amount, location, reason, "none");
  OnStarsEarned(record.Star);
}

void PlayerCoins::AddMissingStars(int starsOfLevels) {
  // The first time, the stars of levels that were won before there was a balance are added to it.
  const bool isFirstTime = record.NeedUpdateStar;
  // Cleared only after it was copied above, as the last line still needs the old value.
  record.NeedUpdateStar = false;
  if (starsOfLevels <= record.Star) return;
  // With 5 in the balance and 30 from levels, the first call gives 35. A later call with 20 and 30
  // gives 30.
  Store(record.Star, isFirstTime ? Saturated(int64_t(record.Star) + starsOfLevels) : starsOfLevels);
}
