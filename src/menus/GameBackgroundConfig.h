// GameBackgroundConfig.h: the scenery by the player's progress.
#pragma once
#include "framework/core/AssetConfig.h"
#include "gameplay/session/LevelConfig.h"

struct IngameBackgroundConfig {
  FIELDS(IngameBackgroundConfig)
  Int2 LevelRange;  // first and last level number
  ::MapStyle MapStyle = ::MapStyle::Beach1;
};

class GameBackgroundConfig : public AssetConfig<GameBackgroundConfig> {
  FIELDS(GameBackgroundConfig)
  std::vector<IngameBackgroundConfig> listIngame;

  // Beach1 outside of all ranges.
  MapStyle GetMapStyleFromLevel(int levelIndex) const;
  // On the map, where the worlds come again beyond the last range.
  MapStyle GetMapStyleOnWay(int levelIndex) const;
};
