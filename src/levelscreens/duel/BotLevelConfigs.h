// BotLevelConfigs.h: how well the computer plays in matches. The table has one entry for each of its skill levels.
#pragma once
#include "framework/core/AssetConfig.h"

// AutoPlayController plays by these numbers. Chances are in percent.
struct BotLevelConfig {
  FIELDS(BotLevelConfig)
  int longestPause = 2;  // The computer waits between two shots for 1 to so many seconds.
  float pace = 1;  // a factor for these seconds
  int triggerMiss = 0;  // the chance that it shoots into the chain if no loaded ball fits anywhere
  int triggerClock = 0;  // the chance that it uses a clock when its chain is in danger
  int limitClock = 0;  // how many clocks it may use in a match
  int triggerBombAndHammer = 0;  // the chance that it uses a bomb or a hammer if it has nothing to shoot at
  int bombRate = 0, hammerRate = 0;  // which of the two it takes then
  int triggerTnt = 0;  // the chance that it uses dynamite when a chain is near the hole
  int limitTnt = 0;  // how often it may use dynamite in a match
};

class BotLevelConfigs : public AssetConfig<BotLevelConfigs> {
  FIELDS(BotLevelConfigs)
  std::vector<BotLevelConfig> levels;  // The first entry is for level 1.
};
