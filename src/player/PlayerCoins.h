// PlayerCoins.h: the player's coins and stars, and what statistics hear of them. It is a part of GameData:
//
//   GameData::I->CoinEarn(50, eTLocationType::progression, eTEarnLocation::level_coin);
//   GameData::OnCoinChanged.Add(this, &CoinBar::OnCoinChanged);
#pragma once
#include "engine/core/Event.h"
#include "player/RecordPart.h"
#include "services/analytics/TrackSourceInfo.h"

enum class eTEarnLocation : int;
enum class eTLocationType : int;
enum class eTSpendReason : int;

struct CoinRecord {
  int Coin = 0;
  int collectCoinCount = 0;  // won in levels, and not yet part of Coin
  int TotalCoinSpend = 0;
  int SpentVirCoinMilestoneIndex = 0;  // how many of GameTracking::ARR_SPEND_COIN_MILESTONES have been reported
  int Star = 0;
  bool NeedUpdateStar = true;          // the stars of levels are still to be added
  int FreeJewelryTodayClaimCount = 0;  // of versions up to 3
};

class PlayerCoins : RecordPart {
 public:
  PlayerCoins(CoinRecord& record, ISaveData& whole) : RecordPart(whole), record(record) {}

  // ---- Coins. CoinSpend takes more than the player has, and leaves a debt: ask IsEnoughCoin first.
  static inline constinit Event<int, int> OnCoinChanged;  // the old and the new balance
  bool IsEnoughCoin(int amount) const { return record.Coin >= amount; }
  void CoinEarn(int amount, eTLocationType location, eTEarnLocation reason);
  void CoinEarn(int amount, const TrackSourceInfo& trackSourceInfo);
  void CoinSpend(int amount, eTLocationType location, eTSpendReason reason);
  void CoinSpend(int amount, const std::string& reason);
  void SetCoin(int amount, const TrackSourceInfo& trackSourceInfo);
  void SetCoin(int amount, eTLocationType location, eTEarnLocation reason);

  // Coins from won levels are owed at first. They join the balance when the home screen shows them flying in.
  int CollectCoinCount() const { return record.collectCoinCount; }
  void SetCollectCoinCount(int count) { Store(record.collectCoinCount, count); }
  void OweCoins(int more);
  void PayOwedCoins();

  void OnCoinSpent(int spentAmount);  // Adds to TotalCoinSpend, and takes no coins.
  int TotalCoinSpend() const { return record.TotalCoinSpend; }
  int SpentVirCoinMilestoneIndex() const { return record.SpentVirCoinMilestoneIndex; }
  void SetTotalCoinSpend(int amount) { Change(record.TotalCoinSpend, amount); }
  void SetSpentVirCoinMilestoneIndex(int index) { Change(record.SpentVirCoinMilestoneIndex, index); }

  static inline constinit Event<int> OnFreeJewelryTodayClaimCountChanged;
  int FreeJewelryClaimTodayCount() const { return record.FreeJewelryTodayClaimCount; }
  void SetFreeJewelryClaimTodayCount(int count);

  // ---- Stars
  static inline constinit Event<int> OnStarsEarned;  // the new balance
  void AddStar(int amount, eTLocationType location, eTEarnLocation reason);
  // Raises the balance to the sum of the stars of all levels, if it is lower. The first call for a player adds that sum to
  // the balance instead.
  void AddMissingStars(int starsOfLevels);

 private:
  void ChangeCoin(int64_t change);
  CoinRecord& record;
};
