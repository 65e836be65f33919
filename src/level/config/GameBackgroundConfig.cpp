// GameBackgroundConfig.cpp: finds the island and the world of a level by its number.
#include "level/config/GameBackgroundConfig.h"

#include "level/config/LevelConfigList.h"

// Both lookups take the first range that holds the level's number, with both ends included, and
// fall back to a default if none does.
FIELDS_OF(IngameBackgroundConfig, LevelRange, MapStyle)
FIELDS_OF(BackgroundConfig, LevelRange, Sprite)
FIELDS_OF(GameBackgroundConfig, listMainUI, listIngame)

MapStyle GameBackgroundConfig::GetMapStyleFromLevel(int levelIndex) const {
  // levelIndex counts from 0 but ranges count from 1, so index 0 becomes number 1. An empty list
  // must not reach back().
  int number = listIngame.empty() ? 0 : LevelConfigList::Listed(levelIndex + 1, listIngame.back().LevelRange.y);
  for (const IngameBackgroundConfig& each : listIngame)
    if (each.LevelRange.x <= number && number <= each.LevelRange.y) return each.MapStyle;
  return ::MapStyle::Beach1;
}

int GameBackgroundConfig::GetBackgroundIndexFromLevel(int level) const {
  for (size_t i = 0; i < listMainUI.size(); i++)
    if (listMainUI[i].LevelRange.x <= level && level <= listMainUI[i].LevelRange.y) return int(i);
  return int(listMainUI.size()) - 1;
}
