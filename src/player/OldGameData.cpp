/*
 * Moves the contents of an old record to where the game keeps them now, emptying the old fields on
 * the way. Migrate runs the steps and raises SAVE_VERSION last, so that a record passes through
 * once. Levels leave the record for LevelUnlockData; boosters and coins stay in it.
 */
#include "player/OldGameData.h"

#include <algorithm>

#include "config/BoosterType.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"

// Hands the levels over to LevelUnlockData, which keeps them today.
static void MoveLevels(GameDataSave& data) {
  LevelUnlockDataSave levels;
  int wonLevels = 0;
  for (const LevelSaveInfo& level : data.LevelProgress) {
    const bool isWon = level._Star >= 1;
    levels.score.push_back(isWon ? level._BestScore : 0);
    levels.stars.push_back(isWon ? level._Star : 0);
    levels.winCount.push_back(isWon);
    levels.playCount.push_back(isWon);
    levels.winFirst.push_back(false);
    // Levels with 3, 2 and 0 stars give three entries and a MaxLevelPlayed of 2.
    if (!isWon) break;  // This is the level to win next.
    wonLevels++;
  }
  data.MaxLevelPlayed = wonLevels;
  data.LevelProgress.clear();
  LevelUnlockData::I->ForceData(std::move(levels));
}

static void MoveBooster(int& oldAmount, BoosterType type, std::vector<BoosterDataSave>& boosters) {
  // An amount already in the list wins: 5 old ones are dropped if the type is listed with 2.
  const bool isListed = std::ranges::count(boosters, type, &BoosterDataSave::Type) > 0;
  if (oldAmount > 0 && !isListed) boosters.push_back({type, oldAmount});
  oldAmount = 0;
}

void OldGameData::Migrate(GameDataSave& data) {
  const bool isOld = data.SAVE_VERSION < GameData::SAVE_GAME_VERSION && !data.LevelProgress.empty();
  if (!isOld) return;
  MoveLevels(data);
  MoveBooster(data.FireBooster, BoosterType::Clock, data.Boosters);
  MoveBooster(data.BoomBooster, BoosterType::ColorBomb, data.Boosters);
  MoveBooster(data.RainbowBooster, BoosterType::Hammer, data.Boosters);
  MoveBooster(data.LightningBooster, BoosterType::TNT, data.Boosters);
  if (data.Jewelry > 0) {
    // Replaces the coins, doesn't add to them.
    data.Coin = data.Jewelry;
    data.Jewelry = 0;
  }
  data.IsFirstPlay = false;
  data.SAVE_VERSION = GameData::SAVE_GAME_VERSION;
}
