// BotLevelConfigs.h: how well the computer's players of matches play.
#pragma once
#include "framework/core/AssetConfig.h"

// Chances are in percent.
struct BotLevelConfig {
  FIELDS(BotLevelConfig)
  int longestPause = 2;           // seconds between two shots: from 1 to so many
  float pace = 1;                 // how long each of these seconds is
  int triggerMiss = 0;            // shoots into the chain when nothing fits
  int triggerClock = 0;           // uses a clock when its chain is in danger
  int limitClock = 0;             // clocks in a level
  int triggerBombAndHammer = 0;   // a turn without an aim goes to a bomb or a hammer
  int bombRate = 0, hammerRate = 0;  // which of them
  int triggerTnt = 0;             // uses dynamite when a chain is near the hole
  int limitTnt = 0;
};

class BotLevelConfigs : public AssetConfig<BotLevelConfigs> {
  FIELDS(BotLevelConfigs)
  std::vector<BotLevelConfig> levels;  // from level 1
};
