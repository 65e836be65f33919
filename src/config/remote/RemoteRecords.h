// RemoteRecords.h: remote settings that consist of several values, which the server sends together as a record.
#pragma once
#include "engine/types/Fields.h"

// How levels get harder after wins, and easier after losses. DifficultyController uses it.
struct DifficultyControlRemoteConfig {
  FIELDS(DifficultyControlRemoteConfig)
  float winPayModInc = 0.01f;
  float winSpeedBase = 1, loseSpeedBase = 1;
  float winBallSpeedInc = 0.015f, winMaxSpeed = 1.15f;
  float loseMinSpeed = 0.8f;
  float powerUpSpawnRate = 0.8f;
  std::vector<std::string> loseBallSpeed, losePowerUp;  // texts with numbers, which DifficultyController reads
  int ballColor = 1;
};

// The player can watch some videos, and then sees no other ads for a while.
struct RemoveAdsByAdsConfig {
  FIELDS(RemoveAdsByAdsConfig)
  bool enable = true;
  int level_start = 10;
  int price = 5;         // how many videos
  int remove_time = 60;  // seconds
};

// Another game that the main menu may advertise, and what the player gets for installing it.
struct NewVersionAppRewardInfo {
  FIELDS(NewVersionAppRewardInfo)
  std::string type;
  int amount = 0;
  std::string addType;
};
struct NewVersionAppInfo {
  FIELDS(NewVersionAppInfo)
  std::string title;  // empty: no game is advertised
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
