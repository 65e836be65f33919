// ScoreEarnConfig.h: the points for what happens in a level.
#pragma once
#include "framework/core/AssetConfig.h"
#include "level/balls/BallColors.h"

// Holds the amounts for boosters, coins and hits on a boss, and multiplies them by comboBaseScore
// when points are asked for, so a change of the base scales them all.
enum class BoosterType : int;
NAMES(BoosterType)

struct BoosterScore {
  FIELDS(BoosterScore)
  BoosterType Type{-1};  // none
  // A factor, not points: 5 with a base of 10 brings 50.
  int Score = 0;
};
struct EnergyBoosterScore {
  FIELDS(EnergyBoosterScore)
  BallStyle Type = NO_BALL;
  int Score = 0;
};

// All scores are multiples of the base.
class ScoreEarnConfig : public AssetConfig<ScoreEarnConfig> {
  FIELDS(ScoreEarnConfig)
  int comboBaseScore = 10;
  // With the defaults, ShootOnBossScore() gives 10 * 10 = 100.
  int shootOnBossScore = 10;
  int coinScore = 10;
  std::vector<BoosterScore> boosterScore;
  std::vector<EnergyBoosterScore> energyBstScore;

  int GetComboScore(int combo, bool hasFairy) const;
  int ShootOnBossScore() const { return comboBaseScore * shootOnBossScore; }
  int CoinScore() const { return comboBaseScore * coinScore; }
  int GetBoosterScore(BoosterType type) const;
  int GetEnergyScore(BallStyle type) const;
};
