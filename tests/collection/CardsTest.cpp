/*
 * Runs the card collection inside a started game: the config tables, opening packs, album set-up,
 * payouts, the members' album and a sync from the cloud. All tests but the last go through Begin,
 * which starts the game at a given level and returns the manager. They then change levels, cards
 * or saved data and read the outcome from the manager, the set config and GameData. These are
 * shared singletons and static flags, so the test that changes IsChina puts it back itself.
 */
#include <numeric>
#include <set>

#include "cards/CollectionManager.h"
#include "cards/CollectionPackConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Random.h"
#include "online/accounts/AuthenManager.h"
#include "player/PlayerFixture.h"

struct Cards : Player {
  // The level is written after Run, so the test's value is the last one set, and two frames pass
  // before the test goes on.
  CollectionManager* Begin(int level) {
    Run();
    GameData::I->SetMaxLevelPlayed(level);
    CollectionManager* manager = CollectionManager::I;
    Bed::Frames(2);
    return manager;
  }
};

// The start value is 0.0f because accumulate sums in the type of its start value; a plain 0 would
// cut each partial sum to a whole number.
static float Sum(const std::vector<float>& rates) { return std::accumulate(rates.begin(), rates.end(), 0.0f); }

// What the tables must be like for their readers: all chances are complete, and no pack holds more than can be shown.
TEST_F(Cards, TablesFitTogether) {
  Begin(40);
  const auto& packs = CollectionPackConfig::I->packDict;
  // Both run across the whole table: mystery adds up one rate from each pack, and most holds the
  // maximum of the pack before, so that no pack may have a lower one than its predecessor.
  float mystery = 0, most = 0;
  for (const auto& [type, pack] : packs) {
    EXPECT_EQ(pack.packType, type);
    EXPECT_EQ(Sum(pack.cardQuantityRate), 100) << pack.displayName;
    EXPECT_EQ(Sum(pack.starRate), 100) << pack.displayName;
    EXPECT_LE(pack.cardQuantityRate.size(), 6u);
    EXPECT_GE(pack.helpPackMaxStarAmount, most);
    most = pack.helpPackMaxStarAmount;
    mystery += pack.mysteryPackRate;
  }
  // Unlike the two rate lists, which are complete within a pack, these rates are complete only
  // over all packs together.
  EXPECT_EQ(mystery, 100);
  EXPECT_EQ(most, 30);  // six cards of five stars
  for (const auto& [id, set] : CollectionSetCardConfig::I->setDict) {
    std::set<int> stars;
    for (const CollectionCardData& card : set.Cards) stars.insert(card.star);
    EXPECT_EQ(stars.size(), 5u) << set.displayName;
    EXPECT_FALSE(set.rewards.empty());
  }
}

TEST_F(Cards, APackIsOpenedOnceAndGivesWhatItShows) {
  CollectionManager* manager = Begin(22);
  EXPECT_FALSE(manager->IsUnlocked());
  GameData::I->SetMaxLevelPlayed(23);
  EXPECT_TRUE(manager->IsUnlocked());
  EXPECT_TRUE(manager->OpenPack(ECollectionPack::GOLD).empty());  // the player has no packs
  // Cards are kept from round to round, so the early seeds meet mostly new cards and the later
  // ones repeats as well.
  for (uint64_t seed = 1; seed < 40; seed++) {
    Random::SeedAll(seed);
    manager->AddPack(ECollectionPack::DIAMOND);
    // A copy from before the opening. OpenPack has already changed the quantities when the loop
    // body first runs.
    Map<int, int> before = manager->saveData.cardQuantityDict;
    int stars = GameData::I->GetStar();
    std::set<int> seen;
    for (const CollectionCardData& card : manager->OpenPack(ECollectionPack::DIAMOND)) {
      EXPECT_TRUE(seen.insert(card.id).second);
      EXPECT_LE(card.setId, 2);  // later albums are closed, and the player is no member
      EXPECT_EQ(manager->GetCardQuantity(card.id), before.Get(card.id) + 1);
      // Only a card the player didn't have brings its stars; a repeat just raises the quantity.
      if (!before.Contains(card.id)) stars += card.star;
    }
    EXPECT_EQ(GameData::I->GetStar(), stars);
    EXPECT_EQ(manager->NextPack(), ECollectionPack::None);
  }
}

// An unknown card, one that stands twice or in two albums, and an album without any cost nobody the others.
TEST_F(Cards, AlbumsHoldWhatThereIs) {
  CollectionManager* manager = Begin(40);
  CollectionSetCardConfig* config = CollectionSetCardConfig::I.Get();
  // Twelve entries give ten cards: the second 101 and the unknown 999 drop out. Card 201 stays
  // here because this album comes first, which leaves album 2 with 202 alone and album 3 with
  // nothing, so album 3 is removed.
  config->setDict[1].cardIds = {101, 101, 999, 102, 103, 104, 105, 106, 107, 108, 109, 201};
  config->setDict[2].cardIds = {201, 202};
  config->setDict[3].cardIds = {999};
  config->SetupData();
  EXPECT_EQ(config->setDict.At(1).Cards.size(), 10u);
  EXPECT_EQ(config->setDict.At(2).cardIds, std::vector<int>{202});
  EXPECT_FALSE(config->setDict.Contains(3));
  EXPECT_EQ(config->cardDict.At(201).setId, 1);
  // Album 3 no longer exists, yet the save still calls it complete and marks it. Loading has to
  // clear both.
  manager->saveData.completedSets = manager->saveData.notifyIconSets = {3};
  manager->OnAllDataLoaded();
  EXPECT_EQ(manager->GetTotalSetProgress().x, 0);
  EXPECT_TRUE(manager->saveData.notifyIconSets.empty()) << "its mark would stay for good";
}

// Also when its level has moved since.
TEST_F(Cards, AnAlbumThatWasBegunStaysOpen) {
  CollectionManager* manager = Begin(40);
  size_t before = CollectionSetCardConfig::I->GetUnlockedSets().size();
  // A single card is enough: album 4 joins the open ones although it was closed at this level.
  manager->IncreaseCardQuantity(CollectionSetCardConfig::I->setDict.At(4).cardIds[0]);
  EXPECT_EQ(CollectionSetCardConfig::I->GetUnlockedSets().size(), before + 1);
  const CollectionSetData& third = CollectionSetCardConfig::I->setDict.At(3);
  GameData::I->SetMaxLevelPlayed(third.unlockLevel - 1);
  // The list holds pointers to the entries of setDict, so the address of the third album is what
  // is counted.
  EXPECT_TRUE(std::ranges::count(CollectionSetCardConfig::I->GetUnlockedSets(), &third)) << "it opens with its cards";
  for (int card : CollectionSetCardConfig::I->setDict.At(5).cardIds) manager->IncreaseCardQuantity(card);
  EXPECT_FALSE(CollectionSetCardConfig::IsUnlockVip());
  EXPECT_EQ(manager->GetTotalCardProgress().x, 10) << "those of the members' album stay counted without the club";
}

TEST_F(Cards, AFullAlbumPaysOnce) {
  CollectionManager* manager = Begin(40);
  const CollectionSetData& set = CollectionSetCardConfig::I->setDict.At(1);
  int coins = GameData::I->Coin();
  for (int card : set.cardIds) {
    // Asked before each card is added, so it must refuse at every stage from an empty album to one
    // that lacks a single card.
    EXPECT_FALSE(manager->CompleteSet(1));
    manager->IncreaseCardQuantity(card);
  }
  EXPECT_TRUE(manager->CompleteSet(1));
  EXPECT_FALSE(manager->CompleteSet(1));
  EXPECT_EQ(GameData::I->Coin(), coins + 300);
  EXPECT_TRUE(manager->GetDuplicateCards().empty()) << "the last copy of a card is not to give away";
}

// Where packs cost videos, ten videos open the members' album for a week. A player who has the album keeps it until the game starts
// again.
TEST_F(Cards, TenVideosOpenTheMembersAlbumForAWeek) {
  CollectionManager* manager = Begin(40);
  GameManager::IsChina = true;
  // Moves the start back by whole days and loads the data again, because that is when the time is
  // checked.
  auto openAfter = [&](int days) {
    manager->saveData.unlockVipChinaStartTime = DateTime::UnixNow() - days * 86400;
    manager->OnAllDataLoaded();
    return CollectionSetCardConfig::IsUnlockVip();
  };
  size_t closed = CollectionSetCardConfig::I->GetUnlockedSets().size();
  for (int watched = 1; watched <= CollectionManager::MAX_ADS_COUNT; watched++) {
    // Asked before the next video is counted, so the album is still closed after nine; the tenth
    // opens it and sets the counter back to 0.
    EXPECT_FALSE(CollectionSetCardConfig::IsUnlockVip());
    manager->SetWatchedAdsCount(manager->WatchedAdsCount() + 1);
  }
  EXPECT_EQ(manager->WatchedAdsCount(), 0);
  EXPECT_GT(CollectionSetCardConfig::I->GetUnlockedSets().size(), closed);
  // Six and eight days lie on either side of the seven.
  EXPECT_TRUE(openAfter(6));
  EXPECT_FALSE(openAfter(8));
  // The flag is static and would otherwise reach the tests that follow.
  GameManager::IsChina = false;
}

// An account's progress that hasn't come so far yet replaces the one on the device.
TEST_F(Cards, TheCollectionClosesWithAnEarlierProgress) {
  CollectionManager* manager = Begin(40);
  GameData::I->SetMaxLevelPlayed(41);
  ASSERT_TRUE(manager->IsUnlocked());
  manager->AddPack(ECollectionPack::GOLD);
  // Static, so that the lambda needs no capture and the listener, which isn't removed here, never
  // points to a variable that is gone.
  static int closed = 0;
  CollectionManager::OnIsUnlockChanged.Add([](bool isUnlocked) { closed += !isUnlocked; });
  // Written straight to the field, so that the sync event on the next line is what tells the
  // collection of the lower level.
  GameData::I->Data.MaxLevelPlayed = 3;
  AuthenManager::EventOnSyncDataFromCloud(true);
  EXPECT_EQ(closed, 1) << "the main menu would keep its page";
  EXPECT_FALSE(manager->IsUnlocked());
  EXPECT_TRUE(manager->saveData.waitingPacks.empty());
}

TEST_F(Cards, ColoursAndRewardsAreReadFromTexts) {
  EXPECT_EQ(CollectionColorData::GetColor(""), Color(1, 1, 1, 1));
  EXPECT_EQ(CollectionColorData::GetColor("00FF00"), Color(0, 1, 0, 1));
  // The number after the dash is the opacity in percent: 25 becomes 0.25. Without it the colour is
  // opaque.
  EXPECT_EQ(CollectionColorData::GetColor("00FF00-25"), Color(0, 1, 0, 0.25f));
  CollectionSetData set;
  // Entries are parted by semicolons, name and amount by a dash. The small letter in "coin" still
  // finds Coin.
  set.rewardString = "coin-500;Bomb-2";
  set.InitRewardsFromString();
  ASSERT_EQ(set.rewards.size(), 2u);
  EXPECT_EQ(set.rewards[0].Type, ePrimitiveRewardType::Coin);
  EXPECT_EQ(set.rewards[1].Amount, 2);
}
