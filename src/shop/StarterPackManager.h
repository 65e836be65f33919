// StarterPackManager.h: the pack for new players.
#pragma once
#include "liveops/BaseDynamicEvent.h"

class StarterPackManager : public BaseDynamicEvent {
  FIELDS(StarterPackManager)
  std::string packageName = "Starter Bundle";
};
