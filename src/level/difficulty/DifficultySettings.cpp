// DifficultySettings.cpp: reads the lists that the server sends as texts.
#include "level/difficulty/DifficultySettings.h"

#include "engine/core/Text.h"

// Names the fields of each settings struct and turns the server's text entries into rows for two
// of them. Both readers split an entry at semicolons and keep the rows in the order they came,
// which matters because SpeedDecision takes the last loss row that fits. They differ in
// strictness: a part without a number drops a whole loss row, but counts as 0 in a power-up row.
FIELDS_OF(SpeedPaymentModifier, userType, speedModifier)
FIELDS_OF(LoseModifier, loseStreak, nearSpeed, ballSpeedIncrement)
FIELDS_OF(BallSpeedConfig, unlockLevel, winStreakActiveReq, winIncrPercent, maxWinPercent, minLoseSpdMod, winPayModInc,
          payModifierList, loseModifierList)
FIELDS_OF(DangerPaymentModifier, userType, dotUnit)
FIELDS_OF(DangerZoneConfig, unlockLevel, distancePerDot, paymentModifiers)
FIELDS_OF(PowerUpConfigItem, loseStreak, spawnCount, listSpawnTimes)
FIELDS_OF(PowerUpConfig, unlockLevel, winStreakActiveReq, winStreakSpawnChance, listConfigItem)
FIELDS_OF(BallColorConfig, unlockLevel, loseStreakActiveReq, colorChangeCount)

static int ToInt(const std::string& text) { return int(Text::ToInt(Text::Trim(text), true).value_or(0)); }

std::vector<LoseModifier> ReadLoseModifiers(const std::vector<std::string>& entries) {
  std::vector<LoseModifier> modifiers;
  for (const std::string& entry : entries) {
    const std::vector<std::string> parts = Text::Split(entry, ';');
    // An entry with a fourth part is dropped too, not cut to three.
    if (parts.size() != 3) continue;
    const std::optional<int64_t> losses = Text::ToInt(parts[0]);
    const std::optional<double> nearSpeed = Text::ToFloat(parts[1]), increment = Text::ToFloat(parts[2]);
    if (losses && nearSpeed && increment) modifiers.push_back({int(*losses), float(*nearSpeed), float(*increment)});
  }
  return modifiers;
}

std::vector<PowerUpConfigItem> ReadPowerUpItems(const std::vector<std::string>& entries) {
  std::vector<PowerUpConfigItem> items;
  for (const std::string& entry : entries) {
    const std::vector<std::string> parts = Text::Split(entry, ';');
    // At least one time must follow the streak and the count.
    if (parts.size() < 3) continue;
    PowerUpConfigItem item{ToInt(parts[0]), ToInt(parts[1]), {}};
    // "-3;2;0;4" gives the streak -3, two powers, and the times 0 and 4.
    for (size_t i = 2; i < parts.size(); i++) item.listSpawnTimes.push_back(ToInt(parts[i]));
    items.push_back(item);
  }
  return items;
}
