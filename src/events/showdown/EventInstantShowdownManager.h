// EventInstantShowdownManager.h: a duel by the score of the next levels.
#pragma once
#include "liveops/BaseDynamicEvent.h"

class EventInstantShowdownManager : public DynamicEvent<EventInstantShowdownManager> {
  FIELDS(EventInstantShowdownManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::InstantShowdown;
  static constexpr const char* SAVE_NAME = "EventInstantShowdownSave";
  SaveData saveData;

  enum class eBattleStatus : int { None = -1, InBattle, EndBattle } battleStatus = eBattleStatus::None;
  bool canPlayBattle = false;
  int cacheScore = 0;  // gathered for it so far

  bool CheckUnlockCondition() const override;
  // The points of a running duel are at stake in each level.
  eLevelLoss LostByLeaving() const override {
    bool waits = IsAvailable() && battleStatus == eBattleStatus::InBattle && canPlayBattle && cacheScore >= 1;
    return waits ? eLevelLoss::Duel : eLevelLoss::None;
  }
};
