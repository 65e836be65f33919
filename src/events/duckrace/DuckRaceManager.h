// DuckRaceManager.h: a race of five by the levels that each wins.
#pragma once
#include "liveops/BaseDynamicEvent.h"

class DuckRaceManager : public DynamicEvent<DuckRaceManager> {
  FIELDS(DuckRaceManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::TopRacer;
  static constexpr const char* SAVE_NAME = "DuckRaceSaveData";
  SaveData saveData;

  bool hasAddPlayerScore = false;  // of this level

  bool CheckUnlockCondition() const override;
  bool IsAvailableToCollect() const override { return false; }  // until there are races
  void OnLevelStart() override { hasAddPlayerScore = false; }
  bool HasGathered() const override { return hasAddPlayerScore; }
  eLevelLoss LostByLeaving() const override { return IsAvailableToCollect() ? eLevelLoss::Items : eLevelLoss::None; }
};
