/*
 * Finds scenery by searching the ranges in list order: both ends of a range belong to it, and
 * where ranges overlap the first one wins.
 */
#include "menus/GameBackgroundConfig.h"

FIELDS_OF(IngameBackgroundConfig, LevelRange, MapStyle)
FIELDS_OF(BackgroundConfig, LevelRange, Sprite)
FIELDS_OF(GameBackgroundConfig, listMainUI, listIngame)

MapStyle GameBackgroundConfig::GetMapStyleFromLevel(int levelIndex) const {
  int number = levelIndex + 1;
  for (const IngameBackgroundConfig& each : listIngame)
    if (each.LevelRange.x <= number && number <= each.LevelRange.y) return each.MapStyle;
  return ::MapStyle::Beach1;
}

MapStyle GameBackgroundConfig::GetMapStyleOnWay(int levelIndex) const {
  int known = listIngame.empty() ? 0 : listIngame.back().LevelRange.y;
  // If the last range ends at 100, index 100 becomes 0 and looks like level 1 again.
  return GetMapStyleFromLevel(known > 0 ? levelIndex % known : levelIndex);
}

int GameBackgroundConfig::GetBackgroundIndexFromLevel(int level) const {
  for (size_t i = 0; i < listMainUI.size(); i++)
    if (listMainUI[i].LevelRange.x <= level && level <= listMainUI[i].LevelRange.y) return int(i);
  // Levels outside all ranges get the last entry; an empty list gives -1.
  return int(listMainUI.size()) - 1;
}
