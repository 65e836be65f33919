// EventWinStreakConfig.h: the table of the win streak ladder. The lowest step comes first. A step with several rewards has a
// row for each, with the same `content`.
#pragma once
#include "liveops/tables/EventItemInfo.h"

struct EventWinStreakConfig : EventItemInfoWithReward {
  FIELDS(EventWinStreakConfig)
  int levelRequired = 0;  // Wins from the step below, or from the ground. Only the step's first row counts.
};
