// DiscountPackManager.h: two packs that cost less for a while.
#pragma once
#include "liveops/BaseDynamicEvent.h"

struct ConfigDiscountPack {
  FIELDS(ConfigDiscountPack)
  std::string packName;
};

class DiscountPackManager : public BaseDynamicEvent {
  FIELDS(DiscountPackManager)
  std::vector<ConfigDiscountPack> ConfigPack;
};
