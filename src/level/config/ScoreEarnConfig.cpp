// ScoreEarnConfig.cpp: looks up points, and multiplies them.
#include "level/config/ScoreEarnConfig.h"

// Works out points by finding the entry for a type and multiplying it by comboBaseScore; a type
// without an entry brings 0.
FIELDS_OF(BoosterScore, Type, Score)
FIELDS_OF(EnergyBoosterScore, Type, Score)
FIELDS_OF(ScoreEarnConfig, comboBaseScore, shootOnBossScore, coinScore, boosterScore, energyBstScore)

int ScoreEarnConfig::GetComboScore(int combo, bool hasFairy) const {
  // With a base of 10, a combo of 3 brings 3 * 3 * 10 = 90, or 2 * 3 * 10 = 60 with a fairy.
  return hasFairy ? 2 * combo * comboBaseScore : combo * combo * comboBaseScore;
}

int ScoreEarnConfig::GetBoosterScore(BoosterType type) const {
  const auto entry = std::ranges::find(boosterScore, type, &BoosterScore::Type);
  return entry == boosterScore.end() ? 0 : entry->Score * comboBaseScore;
}

int ScoreEarnConfig::GetEnergyScore(BallStyle type) const {
  const auto entry = std::ranges::find(energyBstScore, type, &EnergyBoosterScore::Type);
  return entry == energyBstScore.end() ? 0 : entry->Score * comboBaseScore;
}
