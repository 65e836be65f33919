// DiscountPackManager.h: two packs that cost less for a while.
#pragma once
#include "liveops/BaseDynamicEvent.h"

struct ConfigDiscountPack {
  FIELDS(ConfigDiscountPack)
  std::string packName;
};

class DiscountPackManager : public DynamicEvent<DiscountPackManager> {
  FIELDS(DiscountPackManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::DiscountPack;
  static constexpr const char* SAVE_NAME = "DiscountPackSave";
  SaveData saveData;

  std::vector<ConfigDiscountPack> ConfigPack;

  bool CheckUnlockCondition() const override;
};
