// DifficultySettings.h: how much DifficultyController may change a level. Designers set these numbers in the scene, and the
// server can replace some of them. Only a level after `unlockLevel` makes the game decide anew. But what it has decided also
// holds in earlier levels, if the player plays them again.
#pragma once
#include "config/LiveOpsEnums.h"
#include "engine/types/Fields.h"
#include "level/balls/BallColors.h"

struct DifficultyControlRemoteConfig;

inline bool IsPayer(eUserPaySegment segment) { return segment >= eUserPaySegment::New_Payer; }

// ---- Speed of the chains

struct SpeedPaymentModifier {
  FIELDS(SpeedPaymentModifier)
  eUserPaySegment userType = eUserPaySegment::Ads;
  float speedModifier = 0;  // 0.1 for a tenth faster
};
struct LoseModifier {
  FIELDS(LoseModifier)
  int loseStreak = 0;            // from so many losses in a row on
  float nearSpeed = 1;           // factor of the speed near the hole, up to 1
  float ballSpeedIncrement = 0;  // below 0: slower
};
struct BallSpeedConfig {
  FIELDS(BallSpeedConfig)
  int unlockLevel = 20;
  int winStreakActiveReq = 5;  // After each so many wins in a row the chains get faster by `winIncrPercent`.
  float winIncrPercent = 0.015f;
  float maxWinPercent = 1.15f;
  float minLoseSpdMod = 0.8f;
  float winPayModInc = 0.01f;
  std::vector<SpeedPaymentModifier> payModifierList;
  std::vector<LoseModifier> loseModifierList = {{1, 1, -0.02f}, {3, 0.9f, -0.03f}, {5, 0.8f, -0.05f}};
};

// ---- Where the danger begins

struct DangerPaymentModifier {
  FIELDS(DangerPaymentModifier)
  eUserPaySegment userType = eUserPaySegment::Ads;
  int dotUnit = 0;  // so many times `distancePerDot` later
};
struct DangerZoneConfig {
  FIELDS(DangerZoneConfig)
  int unlockLevel = 10;
  float distancePerDot = 0.05f;  // units
  std::vector<DangerPaymentModifier> paymentModifiers;
};

// ---- Tokens

struct PowerUpConfigItem {
  FIELDS(PowerUpConfigItem)
  int loseStreak = 0;  // For players with a streak up to this number. Losses in a row count below 0.
  int spawnCount = 0;               // powers that come together
  std::vector<int> listSpawnTimes;  // at which times of a level, counted from 0
};
struct PowerUpConfig {
  FIELDS(PowerUpConfig)
  int unlockLevel = 20;
  int winStreakActiveReq = 5;
  float winStreakSpawnChance = 0.8f;
  std::vector<PowerUpConfigItem> listConfigItem;  // The last one that fits counts.
};

// ---- Colors

struct BallColorConfig {
  FIELDS(BallColorConfig)
  int unlockLevel = 20;
  int loseStreakActiveReq = 6;
  int colorChangeCount = 1;  // how often a color is drawn that is left out; it may be the same one twice
};

// ---- Lists from the server. Entries with too few numbers are passed over, and so are losses with a text in place of a number

// "losses;nearSpeed;ballSpeedIncrement"
std::vector<LoseModifier> ReadLoseModifiers(const std::vector<std::string>& entries);
// "streak;count;time;time;…"
std::vector<PowerUpConfigItem> ReadPowerUpItems(const std::vector<std::string>& entries);
