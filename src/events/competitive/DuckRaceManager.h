// DuckRaceManager.h: a race of five by the levels that each wins.
#pragma once
#include "liveops/BaseDynamicEvent.h"

class DuckRaceManager : public BaseDynamicEvent {
  FIELDS(DuckRaceManager)
  bool hasAddPlayerScore = false;  // of this level
  bool IsAvailableToCollect() const { return false; }
};
