// SpeedDecision.h: decides how much faster or slower the chains of the next level are: faster for players who pay and for wins
// in a row, slower for losses in a row.
//
//   SpeedDecision(ballSpeedConfig, paySegment, saveData).UpdateBallSpeed(21);  // Level 21 was loaded.
#pragma once
#include "level/difficulty/DifficultySaveData.h"
#include "level/difficulty/DifficultySettings.h"

class SpeedDecision {
 public:
  // `decided` is what holds so far, and takes what is decided now.
  SpeedDecision(const BallSpeedConfig& config, eUserPaySegment paySegment, DifficultySaveData& decided)
      : config(config), paySegment(paySegment), decided(decided) {}
  void UpdateBallSpeed(int level);

 private:
  void UpdatePaySpeed();
  void UpdateWinSpeed();
  void UpdateLoseSpeed();

  const BallSpeedConfig& config;
  eUserPaySegment paySegment;
  DifficultySaveData& decided;
};
