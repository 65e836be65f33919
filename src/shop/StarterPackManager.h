// StarterPackManager.h: the pack for new players.
#pragma once
#include "liveops/BaseDynamicEvent.h"

// An event without an unlock condition of its own: CheckUnlockCondition answers true for every
// player, whatever level they have reached.
class StarterPackManager : public DynamicEvent<StarterPackManager> {
  FIELDS(StarterPackManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::StarterPack;
  static constexpr const char* SAVE_NAME = "StarterPackSave";
  SaveData saveData;

  std::string packageName = "Starter Bundle";

  bool CheckUnlockCondition() const override { return true; }
};
