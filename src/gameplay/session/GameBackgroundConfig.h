// GameBackgroundConfig.h: the scenery by the player's progress: the islands of his journey, and the worlds in which levels lie.
#pragma once
#include "engine/render/Sprite.h"
#include "framework/core/AssetConfig.h"
#include "gameplay/session/LevelConfig.h"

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

  // Beyond the last range the worlds come again with their levels.
  MapStyle GetMapStyleFromLevel(int levelIndex) const;
  // Of a level's number; the last island beyond all ranges, and -1 when there is none.
  int GetBackgroundIndexFromLevel(int level) const;
};
