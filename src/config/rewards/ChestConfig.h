// ChestConfig.h: the pictures of all chests, which chest stands for which rank, and
// what the level chest and the star chest hold.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/pictures/Sprite.h"
#include "framework/core/SheetTable.h"

ENUM(eChestType, None = -1, Chest01, Chest02, Chest03, Chest04, Chest05, Chest06, Chest07, Chest08, Chest09, Chest10, Chest11,
     Chest12, Chest13, Chest14, Chest15, Chest16)
// Under which name a chest is shown.
ENUM(eChestNameType, None = -1, Wooden, Silver, Golden, Epic, Legendary, Exotic, Mythic, Ads, LevelChest, StarChest, TopRacer,
     ProgressWin, InstantDuel, SpaceQuest, FreeGunFrag, VipGunFrag)

struct ChestConfigRecord {
  FIELDS(ChestConfigRecord)
  std::string Name;
  eChestType type = eChestType::None;
  eChestNameType nameType = eChestNameType::None;
  Res<Sprite> imgBody, imgLibClose, imgLibOpen, imgLock, imgChest;
  bool hasLockHole = false;
};

class ChestConfig : public SheetTable<ChestConfigRecord, &ChestConfigRecord::type> {
  FIELDS(ChestConfig)

  static eChestNameType GetWeekendSaleChestType() { return eChestNameType::Golden; }
  static eChestNameType GetStarterBundleChestType() { return eChestNameType::Wooden; }
  static eChestNameType GetQuestChestType(int questIndex);
  static eChestType GetRankingChestType(int rank);          // ranks from 1
  static eChestType GetWeeklyContestChest(int rank);        // from 1
  static eChestType GetDuckRaceChestType(int rank);         // from 0
  static eChestType GetInstantShowdownRankChest(int rank);  // from 0
  static eChestType GetArcheryArenaRankChest(int rank);     // from 0
  static eChestType GetTeamChestTypeDefault() { return eChestType::Chest01; }
  static eChestType GetTeamChestType(int chestLevel);  // from 1
};

// ChestRewardConfig: what the level chest and the star chest on the home screen hold.
class ChestRewardConfig : public Resource {
  FIELDS(ChestRewardConfig)
  int LevelChestStep = 10, StarChestStep = 20;     // how many levels or stars fill a chest
  int CoinFromStarChest = 0, CoinToStarChest = 0;  // the fewest and the most coins
  int CoinFromLevelChest = 0, CoinToLevelChest = 0;
  int AmountBooster = 1;  // how many boosters, if a star chest holds boosters instead of coins
  int AmountPowerTime = 600;

  // False if the table can't be read. A full chest then can't be opened, but waits.
  bool Pays(bool isLevelChest) const { return (isLevelChest ? CoinToLevelChest : CoinToStarChest) > 0; }
  // Draws the contents of a chest at random, so each call returns another list.
  std::vector<PrimitiveRewardInfo> GetChestRewards(bool isLevelChest, int endChestValue) const;
};
