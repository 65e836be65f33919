/*
 * Chooses which chest a rank, quest or team level earns, and draws what level and star chests
 * hold. The lookups by rank go through ByPlace, for which ranks from 1 are first turned into
 * places from 0. GetChestRewards either picks an unlocked booster, for star chests only, or goes
 * on to an amount of coins.
 */
#include "config/ChestConfig.h"

#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/Random.h"
#include "player/GameData.h"

ENUM_NAMES(eChestType)
ENUM_NAMES(eChestNameType)
FIELDS_OF(ChestConfigRecord, Name, type, nameType, imgBody, imgLibClose, imgLibOpen, imgLock, imgChest, hasLockHole)
FIELDS_OF(ChestConfig, records)
FIELDS_OF(ChestRewardConfig, LevelChestStep, StarChestStep, CoinFromStarChest, CoinToStarChest, CoinFromLevelChest,
          CoinToLevelChest, AmountBooster, AmountPowerTime)

// The chest of a place in a list; the last argument for all others.
static eChestType ByPlace(int place, std::initializer_list<eChestType> chests, eChestType others) {
  // The sign is tested first, since a negative place would become a huge size_t.
  return place >= 0 && size_t(place) < chests.size() ? chests.begin()[place] : others;
}

using enum eChestType;

eChestNameType ChestConfig::GetQuestChestType(int questIndex) {
  return questIndex >= 0 && questIndex <= 2 ? eChestNameType(questIndex) : eChestNameType::None;
}
eChestType ChestConfig::GetRankingChestType(int rank) {
  return rank <= 0 ? eChestType::None : ByPlace(rank - 1, {Chest06, Chest03, Chest02}, Chest01);
}
// Rank 0 gives place -1 and so Chest03, not None as in GetRankingChestType.
eChestType ChestConfig::GetWeeklyContestChest(int rank) { return ByPlace(rank - 1, {Chest05, Chest04}, Chest03); }
eChestType ChestConfig::GetDuckRaceChestType(int rank) { return ByPlace(rank, {Chest07, Chest03, Chest01}, Chest01); }
eChestType ChestConfig::GetInstantShowdownRankChest(int rank) {
  return ByPlace(rank, {Chest13, Chest05, Chest02, Chest12, Chest12}, Chest01);
}
eChestType ChestConfig::GetArcheryArenaRankChest(int rank) {
  return ByPlace(rank, {Chest13, Chest05, Chest02, Chest12, Chest03}, Chest01);
}
// Chest01 has the number 0, so level 3 gives 2, which is Chest03; level 9 counts as 5.
eChestType ChestConfig::GetTeamChestType(int chestLevel) { return eChestType(Clamp(chestLevel, 1, 5) - 1); }

std::vector<PrimitiveRewardInfo> ChestRewardConfig::GetChestRewards(bool isLevelChest, int endChestValue) const {
  Random& random = Random::Game();
  // The first star chest always has a booster, later ones now and then.
  if (!isLevelChest && (GameData::I->Data.StarChestEndAccumulation == 0 || random.Value() <= 0.25f)) {
    std::vector<ePrimitiveRewardType> boosters;
    for (BoosterType booster : AllBoosters())
      if (ePrimitiveRewardType type = ConvertToPrimitiveType(booster); GameConfig::I->BoosterConfig->IsUnlocked(type))
        boosters.push_back(type);
    // While no booster is unlocked, even the first star chest goes on to the coins.
    if (!boosters.empty())
      return PrimitiveRewardInfo::CheckListConvertToCoin({PrimitiveRewardInfo(random.Pick(boosters), AmountBooster)});
  }
  int from = isLevelChest ? CoinFromLevelChest : CoinFromStarChest;
  int to = isLevelChest ? CoinToLevelChest : CoinToStarChest;
  // The + 1 lets the upper end be drawn, and Clamp holds the result in the range: 20 to 50 never
  // gives 51.
  return {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, Clamp(random.Range(from, to + 1), from, to))};
}
