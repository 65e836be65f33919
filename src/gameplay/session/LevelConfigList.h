// LevelConfigList.h: which file holds which level.
#pragma once
#include "framework/core/AssetConfig.h"
#include "gameplay/session/RollixGlobalConfig.h"

struct LevelSortingInfor {
  FIELDS(LevelSortingInfor)
  int levelIndex = 0;        // the player's level, from 1
  int levelConfigIndex = 0;  // number of the file
};

class LevelConfigList : public AssetConfig<LevelConfigList> {
  FIELDS(LevelConfigList)
  std::vector<TargetIconConfig> targetIconConfigs;  // for the level editor
  std::vector<LevelSortingInfor> levelSortingData;

  // The number that stands for a level beyond the last one that somebody has listed: the last 200 come again, for good.
  static int Listed(int level, int last);
  // The name of a level's file, levels from 0. "1" for a gap in the list.
  std::string GetLevelPath(int levelIndex) const;
  int GetLevelConfigIndexFromLevelSortingData(int levelIndex) const;  // levels from 1; -1 when it is not listed
};

// What brings all stars in this level, from 0. As RollixController::DifficultyOf, it leaves the loaded level alone.
int StarScoreOf(int level);
