// EventWinStreakConfig.h: the steps of the win streak ladder, the lowest one first. Rows with the same `content` are one step.
#pragma once
#include "liveops/EventItemInfo.h"

struct EventWinStreakConfig : EventItemInfoWithReward {
  FIELDS(EventWinStreakConfig)
  int levelRequired = 0;  // wins from the step below, or from the ground; that of the step's first row counts
};
