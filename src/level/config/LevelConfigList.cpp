// LevelConfigList.cpp: finds the file of a level. After the last level that has a file, the last ones come again.
#include "level/config/LevelConfigList.h"

FIELDS_OF(LevelSortingInfor, levelIndex, levelConfigIndex)
FIELDS_OF(LevelConfigList, targetIconConfigs, levelSortingData)

int LevelConfigList::Listed(int level, int last) {
  constexpr int LEVELS_OF_ROUND = 200;
  const int round = std::min(LEVELS_OF_ROUND, last);
  if (level <= last || round < 1) return level;
  const int levelsAfterLast = level - last - 1;
  const int firstOfRound = last - round + 1;
  return firstOfRound + levelsAfterLast % round;
}

std::string LevelConfigList::GetLevelPath(int levelIndex) const {
  const int level = levelSortingData.empty() ? 1 : Listed(levelIndex + 1, levelSortingData.back().levelIndex);
  return std::to_string(std::max(GetLevelConfigIndexFromLevelSortingData(level), 1));
}

int LevelConfigList::GetLevelConfigIndexFromLevelSortingData(int levelIndex) const {
  for (const LevelSortingInfor& entry : levelSortingData)
    if (entry.levelIndex == levelIndex) return entry.levelConfigIndex;
  return -1;
}
