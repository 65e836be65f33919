/*
 * Finds the file of a level: levels past the end of the list are folded back into its last
 * stretch, then looked up by number.
 */
#include "gameplay/session/LevelConfigList.h"

FIELDS_OF(LevelSortingInfor, levelIndex, levelConfigIndex)
FIELDS_OF(LevelConfigList, targetIconConfigs, levelSortingData)

int LevelConfigList::Listed(int level, int last) {
  int round = std::min(200, last);
  // With last 500, level 501 gives 301, 700 gives 500 and 701 is 301 again.
  return level <= last || round < 1 ? level : last - round + 1 + (level - last - 1) % round;
}

std::string LevelConfigList::GetLevelPath(int levelIndex) const {
  int level = levelSortingData.empty() ? 1 : Listed(levelIndex + 1, levelSortingData.back().levelIndex);
  return std::to_string(std::max(GetLevelConfigIndexFromLevelSortingData(level), 1));
}

int LevelConfigList::GetLevelConfigIndexFromLevelSortingData(int levelIndex) const {
  for (const LevelSortingInfor& entry : levelSortingData)
    if (entry.levelIndex == levelIndex) return entry.levelConfigIndex;
  return -1;
}
