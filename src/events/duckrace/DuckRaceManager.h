// DuckRaceManager.h: a race of five by the levels that each wins.
#pragma once
#include "liveops/BaseDynamicEvent.h"

class DuckRaceManager : public DynamicEvent<DuckRaceManager> {
  FIELDS(DuckRaceManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::TopRacer;
  static constexpr const char* SAVE_NAME = "DuckRaceSaveData";
  SaveData saveData;

  bool hasAddPlayerScore = false;  // of this level
  bool IsAvailableToCollect() const { return false; }

  bool CheckUnlockCondition() const override;
};
