// DifficultySaveData.h: what DifficultyController has decided for the latest level. A factor of 1.1 makes chains a tenth
// faster.
#pragma once
#include "engine/types/Fields.h"
#include "level/balls/BallColors.h"

struct DifficultySaveData {
  FIELDS(DifficultySaveData)
  int AdjustedLevelIndex = 0;  // the level for which all this was decided
  int Streak = 0;  // wins in a row, or less than 0 for losses in a row
  bool IsStepTaken = false;  // The chains have already become faster for this number of wins.
  float BallSpdPayMod = 0;  // what payers get on top: 0.1 for a tenth faster
  float BallSpdWinBase = 1, AddedWinMod = 0;  // Their sum is the factor for wins.
  float BallSpdLoseBase = 1, AddedLoseMod = 0;  // Their sum is the factor for losses.
  float NearSpeedLoseMod = 1;  // the factor for losses near the hole
  float DangerZoneOffset = 0;  // how much later on a path the danger begins, in units
  float PowerUpChance = 1;  // that tokens come when they can, from 0 to 1
  std::vector<BallStyle> RemovedColors;  // that are left out of the level

  bool operator==(const DifficultySaveData&) const = default;
  // The player has ended a row of losses, so nothing is made easier any more.
  void TakeBackHelp();
};
