// RemoteRecords.h: settings that come from the server as one record each.
#pragma once
#include "engine/core/Fields.h"

// How hard levels get after wins and losses; DifficultyController reads it.
struct DifficultyControlRemoteConfig {
  FIELDS(DifficultyControlRemoteConfig)
  float winPayModInc = 0.01f;
  float winSpeedBase = 1, loseSpeedBase = 1;
  float winBallSpeedInc = 0.015f, winMaxSpeed = 1.15f;
  float loseMinSpeed = 0.8f;
  float powerUpSpawnRate = 0.8f;
  std::vector<std::string> loseBallSpeed, losePowerUp;  // entries of whole numbers and fractions, parted by ";"
  int ballColor = 1;
};

// Watching some ads takes the others away for a while.
struct RemoveAdsByAdsConfig {
  FIELDS(RemoveAdsByAdsConfig)
  bool enable = true;
  int level_start = 10;
  int price = 5;         // ads to watch
  int remove_time = 60;  // seconds
};

// Another game that the main menu may advertise.
struct NewVersionAppRewardInfo {
  FIELDS(NewVersionAppRewardInfo)
  std::string type;
  int amount = 0;
  std::string addType;
};
struct NewVersionAppInfo {
  FIELDS(NewVersionAppInfo)
  std::string title;  // empty: nothing to show
  std::string appName, description, iconName, appLink;
  int star = 0;
  bool hasBtnClose = false;
  NewVersionAppRewardInfo reward;
};

struct ChallengeFromLevelConfig {
  FIELDS(ChallengeFromLevelConfig)
  int minLevel = 0, maxLevel = 0;
  std::vector<int> levelIds;
};
struct ChallengeFromLevelConfigList {
  FIELDS(ChallengeFromLevelConfigList)
  std::vector<ChallengeFromLevelConfig> configs;
};
