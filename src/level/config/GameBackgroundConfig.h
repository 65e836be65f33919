// GameBackgroundConfig.h: which scenery belongs to a level: an island of the player's journey, and the world in which the
// level lies.
#pragma once
#include "engine/pictures/Sprite.h"
#include "framework/core/AssetConfig.h"
#include "level/config/LevelConfig.h"

struct BackgroundConfig {
  FIELDS(BackgroundConfig)
  Int2 LevelRange;  // first and last level number
  Res<::Sprite> Sprite;
  bool IsUnlocked(int level) const { return level >= LevelRange.x; }
};

struct IngameBackgroundConfig {
  FIELDS(IngameBackgroundConfig)
  Int2 LevelRange;
  ::MapStyle MapStyle = ::MapStyle::Beach1;
};

class GameBackgroundConfig : public AssetConfig<GameBackgroundConfig> {
  FIELDS(GameBackgroundConfig)
  std::vector<BackgroundConfig> listMainUI;  // islands, in their order
  std::vector<IngameBackgroundConfig> listIngame;

  // After the last range the levels come again, with their worlds.
  MapStyle GetMapStyleFromLevel(int levelIndex) const;
  // The island of the level with this number. The last one after all ranges, or -1 if there are no islands.
  int GetBackgroundIndexFromLevel(int level) const;
};
