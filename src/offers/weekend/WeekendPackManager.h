// WeekendPackManager.h: the pack of the weekend.
#pragma once
#include "liveops/BaseDynamicEvent.h"

class WeekendPackManager : public DynamicEvent<WeekendPackManager> {
  FIELDS(WeekendPackManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::WeekendPack;
  static constexpr const char* SAVE_NAME = "WeekendPackSave";
  SaveData saveData;

  std::string packageName = "Weekend Sale";

  bool CheckUnlockCondition() const override;
};
