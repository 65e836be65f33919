// DifficultySaveData.cpp: the saved fields, and how help for losses ends.
#include "level/difficulty/DifficultySaveData.h"

FIELDS_OF(DifficultySaveData, AdjustedLevelIndex, Streak, IsStepTaken, BallSpdPayMod, BallSpdWinBase, AddedWinMod, BallSpdLoseBase,
          AddedLoseMod, NearSpeedLoseMod, DangerZoneOffset, PowerUpChance, RemovedColors)

void DifficultySaveData::TakeBackHelp() {
  AddedLoseMod = 0;
  NearSpeedLoseMod = 1;
  PowerUpChance = 1;
  DangerZoneOffset = 0;
  RemovedColors.clear();
}
