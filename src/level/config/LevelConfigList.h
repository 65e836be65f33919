// LevelConfigList.h: which file holds which level.
#pragma once
#include "framework/core/AssetConfig.h"
#include "level/config/RollixGlobalConfig.h"

struct LevelSortingInfor {
  FIELDS(LevelSortingInfor)
  int levelIndex = 0;        // the level's number for the player, counted from 1
  int levelConfigIndex = 0;  // number of the file
};

class LevelConfigList : public AssetConfig<LevelConfigList> {
  FIELDS(LevelConfigList)
  std::vector<TargetIconConfig> targetIconConfigs;  // for the level editor
  std::vector<LevelSortingInfor> levelSortingData;

  // After the last level of a list its last 200 levels come again and again. Returns the number in the list that stands for
  // this level.
  static int Listed(int level, int last);
  // The name of a level's file. `levelIndex` counts from 0. "1" if the list has a gap there.
  std::string GetLevelPath(int levelIndex) const;
  // The same as a number, or -1 if the level isn't listed. Here `levelIndex` counts from 1.
  int GetLevelConfigIndexFromLevelSortingData(int levelIndex) const;
};
