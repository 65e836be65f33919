// RewardItemConfig.h: the pictures of rewards. Coins have several, from a single coin to a heap, by their amount.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/pictures/Sprite.h"
#include "framework/core/AssetConfig.h"

ENUM(eCoinSpriteType, None = -1, Coin_00, Coin_01, Coin_02, Coin_03, Coin_04, Coin_05, Coin_06, Coin_07, Coin_08, Coin_09, Coin_10)

struct SpriteCoinConfig {
  FIELDS(SpriteCoinConfig)
  eCoinSpriteType type = eCoinSpriteType::None;
  Res<Sprite> sprite;
};

struct RewardItemCoinConfig {
  FIELDS(RewardItemCoinConfig)
  int from = 0, to = 0;  // both included
  Res<Sprite> sprite;
  bool Holds(int amount) const { return from <= amount && amount <= to; }
};

struct RewardItemBoosterConfig {
  FIELDS(RewardItemBoosterConfig)
  ePrimitiveRewardType type{-1};  // none
  Res<Sprite> sprite;
};

class RewardItemConfig : public AssetConfig<RewardItemConfig> {
  FIELDS(RewardItemConfig)

  // Null if there is no picture; the log says so. An `indexCoinType` of 0 or more
  // chooses one of SpriteCoins, whatever the amount.
  Res<Sprite> GetRewardItemSprite(const PrimitiveRewardInfo& info) const;
  Res<Sprite> GetRewardItemSprite(ePrimitiveRewardType type, int amount, int indexCoinType) const;
  Res<Sprite> GetSecondRewardItemSprite(const PrimitiveRewardInfo& info) const;
  Res<Sprite> GetRewardItemSpriteDailyBonus(const PrimitiveRewardInfo& info) const;
  const Res<Sprite>& GetStarSprite() const { return StarSprite; }
  // Does the picture show a single coin?
  bool IsSpriteOneCoin(int amount, int indexCoinType) const;
  bool IsSpriteOneCoinDailyBonus(int amount) const;

 private:
  Res<Sprite> FindCoins(const std::vector<RewardItemCoinConfig>& coins, int amount) const;
  Res<Sprite> FindOther(ePrimitiveRewardType type) const;

  std::vector<SpriteCoinConfig> SpriteCoins;
  std::vector<RewardItemCoinConfig> Coins;
  std::vector<RewardItemBoosterConfig> Boosters;
  std::vector<RewardItemCoinConfig> DailyBonusCoins;
  Res<Sprite> StarSprite;
};
