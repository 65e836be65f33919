// FlagTeamConfig.h: the flags that teams choose from.
#pragma once
#include "engine/pictures/Sprite.h"

struct FlagTeamConfigItem {
  FIELDS(FlagTeamConfigItem)
  int ID = -1;
  Res<Sprite> Flag, FlagIcon;
};

class FlagTeamConfig : public Resource {
  FIELDS(FlagTeamConfig)
  std::vector<FlagTeamConfigItem> Data;

  const FlagTeamConfigItem* GetConfig(int id) const;  // null if there is no such flag
};
