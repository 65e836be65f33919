// WeekendPackManager.h: the pack of the weekend.
#pragma once
#include "liveops/BaseDynamicEvent.h"

class WeekendPackManager : public BaseDynamicEvent {
  FIELDS(WeekendPackManager)
  std::string packageName = "Weekend Sale";
};
