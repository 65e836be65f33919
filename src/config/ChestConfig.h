// ChestConfig.h: the looks of chests, and what the level and star chests hold.
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "engine/render/Sprite.h"
#include "framework/core/SheetTable.h"

ENUM(eChestType, None = -1, Chest01, Chest02, Chest03, Chest04, Chest05, Chest06, Chest07, Chest08, Chest09, Chest10, Chest11,
     Chest12, Chest13, Chest14, Chest15, Chest16)
// What a chest is shown as.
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
  static eChestType GetRankingChestType(int rank);             // ranks from 1
  static eChestType GetWeeklyContestChest(int rank);           // from 1
  static eChestType GetDuckRaceChestType(int rank);            // from 0
  static eChestType GetInstantShowdownRankChest(int rank);     // from 0
  static eChestType GetArcheryArenaRankChest(int rank);        // from 0
  static eChestType GetTeamChestTypeDefault() { return eChestType::Chest01; }
  static eChestType GetTeamChestType(int chestLevel);          // from 1
};

class ChestRewardConfig : public Resource {
  FIELDS(ChestRewardConfig)
  int LevelChestStep = 10, StarChestStep = 20;  // levels and stars that fill one; at least 1
  int CoinFromStarChest = 0, CoinToStarChest = 0;
  int CoinFromLevelChest = 0, CoinToLevelChest = 0;
  int AmountBooster = 1;  // in a star chest that holds a booster
  int AmountPowerTime = 600;

  // A full chest waits while its table can't be read.
  bool Pays(bool isLevelChest) const { return (isLevelChest ? CoinToLevelChest : CoinToStarChest) > 0; }
  std::vector<PrimitiveRewardInfo> GetChestRewards(bool isLevelChest, int endChestValue) const;
};
