#include "gameplay/session/LevelConfigList.h"

FIELDS_OF(LevelSortingInfor, levelIndex, levelConfigIndex)
FIELDS_OF(LevelConfigList, targetIconConfigs, levelSortingData)

std::string LevelConfigList::GetLevelPath(int levelIndex) const {
  return std::to_string(std::max(GetLevelConfigIndexFromLevelSortingData(levelIndex + 1), 1));
}

int LevelConfigList::GetLevelConfigIndexFromLevelSortingData(int levelIndex) const {
  for (const LevelSortingInfor& entry : levelSortingData)
    if (entry.levelIndex == levelIndex) return entry.levelConfigIndex;
  return -1;
}
