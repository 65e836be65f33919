// ChestConfig.cpp: which chest stands for which rank, and the contents of the level chest and the star chest.
#include "config/rewards/ChestConfig.h"

#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Random.h"
#include "player/GameData.h"

ENUM_NAMES(eChestType)
ENUM_NAMES(eChestNameType)
FIELDS_OF(ChestConfigRecord, Name, type, nameType, imgBody, imgLibClose, imgLibOpen, imgLock, imgChest, hasLockHole)
FIELDS_OF(ChestConfig, records)
FIELDS_OF(ChestRewardConfig, LevelChestStep, StarChestStep, CoinFromStarChest, CoinToStarChest, CoinFromLevelChest,
          CoinToLevelChest, AmountBooster, AmountPowerTime)

// The chest of this place in the list, which counts from 0. Places outside of the list have the chest `others`.
static eChestType ByPlace(int place, std::initializer_list<eChestType> chests, eChestType others) {
  return place >= 0 && size_t(place) < chests.size() ? chests.begin()[place] : others;
}

using enum eChestType;

// The cast needs the first three names in eChestNameType to stay in the order of the quests: 0 is
// Wooden, 1 is Silver and 2 is Golden.
eChestNameType ChestConfig::GetQuestChestType(int questIndex) {
  return questIndex >= 0 && questIndex <= 2 ? eChestNameType(questIndex) : eChestNameType::None;
}
// Rank 1 is place 0 and gets Chest06, rank 3 gets Chest02, and from rank 4 on it is Chest01. A
// rank of 0 or less means no chest.
eChestType ChestConfig::GetRankingChestType(int rank) {
  return rank <= 0 ? eChestType::None : ByPlace(rank - 1, {Chest06, Chest03, Chest02}, Chest01);
}
// There is no None here: rank 0 becomes place -1, which lies outside of the list and gives
// Chest03, as rank 3 and later ones do.
eChestType ChestConfig::GetWeeklyContestChest(int rank) { return ByPlace(rank - 1, {Chest05, Chest04}, Chest03); }
eChestType ChestConfig::GetDuckRaceChestType(int rank) { return ByPlace(rank, {Chest07, Chest03, Chest01}, Chest01); }
eChestType ChestConfig::GetInstantShowdownRankChest(int rank) {
  return ByPlace(rank, {Chest13, Chest05, Chest02, Chest12, Chest12}, Chest01);
}
eChestType ChestConfig::GetArcheryArenaRankChest(int rank) {
  return ByPlace(rank, {Chest13, Chest05, Chest02, Chest12, Chest03}, Chest01);
}
// Level 1 becomes value 0, which is Chest01, and levels above 5 stay at Chest05. This needs
// Chest01 to Chest05 to follow each other from 0 in eChestType.
eChestType ChestConfig::GetTeamChestType(int chestLevel) { return eChestType(Clamp(chestLevel, 1, 5) - 1); }

// The result is empty as long as no booster is unlocked, so callers must check that before they
// pick one.
static std::vector<ePrimitiveRewardType> UnlockedBoosters() {
  std::vector<ePrimitiveRewardType> unlocked;
  for (BoosterType booster : AllBoosters()) {
    const ePrimitiveRewardType type = ConvertToPrimitiveType(booster);
    if (GameConfig::I->BoosterConfig->IsUnlocked(type)) unlocked.push_back(type);
  }
  return unlocked;
}

std::vector<PrimitiveRewardInfo> ChestRewardConfig::GetChestRewards(bool isLevelChest, int endChestValue) const {
  constexpr float CHANCE_OF_BOOSTERS = 0.25f;
  Random& random = Random::Game();
  // The player's first star chest always holds boosters, later ones sometimes do.
  const bool isFirstStarChest = !isLevelChest && GameData::I->Data.StarChestEndAccumulation == 0;
  // A random number is drawn only for a star chest that isn't the first. Value must be at most
  // 0.25 for boosters.
  const bool holdsBoosters = isFirstStarChest || (!isLevelChest && random.Value() <= CHANCE_OF_BOOSTERS);
  if (holdsBoosters) {
    const std::vector<ePrimitiveRewardType> boosters = UnlockedBoosters();
    // Without an unlocked booster even the first star chest goes on to the coins below.
    if (!boosters.empty())
      return PrimitiveRewardInfo::CheckListConvertToCoin({PrimitiveRewardInfo(random.Pick(boosters), AmountBooster)});
  }
  const int from = isLevelChest ? CoinFromLevelChest : CoinFromStarChest;
  const int to = isLevelChest ? CoinToLevelChest : CoinToStarChest;
  // The upper end is to + 1 so that `to` itself can be drawn, and Clamp keeps the result within
  // both limits.
  return {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, Clamp(random.Range(from, to + 1), from, to))};
}
