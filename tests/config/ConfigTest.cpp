/*
 * Asks the game's config readers for known answers: which level is played, which chest a rank
 * earns, what a price is worth, which picture a reward has and how gun chest texts are split. The
 * tests share the started player of the fixture and work on the loaded assets. Where a wrong
 * argument is passed on purpose, ExpectError announces the message before the call that causes it.
 */
#include "config/PriceConvertConfig.h"
#include "config/rewards/ChestConfig.h"
#include "config/rewards/RewardItemConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/data/Resources.h"
#include "framework/sound/SoundController.h"
#include "liveops/EventArtConfigs.h"
#include "player/PlayerFixture.h"
#include "player/collection/CollectionEnums.h"
#include "player/collection/GunConfig.h"
#include "services/store/IAPPackages.h"

using ConfigTest = Player;

TEST_F(ConfigTest, LevelsComeAgainAfterTheLast) {
  // Up to 5000 a level is itself. After that the levels 1000 to 4999 go round in steps of 4000:
  // 8999 - 4000 = 4999, 9000 - 8000 = 1000 and 13001 - 12000 = 1001.
  for (auto [shown, played] : {std::pair(1, 1), {5000, 5000}, {5001, 1001}, {8999, 4999}, {9000, 1000}, {13001, 1001}})
    EXPECT_EQ(GameConfig::GetLevelViewMapping(shown), played);
}

TEST_F(ConfigTest, RanksGetTheirChests) {
  using enum eChestType;
  struct Case {
    eChestType (*chestOf)(int);
    // The rank that the first entry of chests belongs to. Entry i is for rank first + i, so in the
    // duck race, which begins at -1, Chest07 is for 0.
    int first;
    std::vector<eChestType> chests;  // of this rank and those that follow
  };
  const Case cases[] = {
      {&ChestConfig::GetRankingChestType, 0, {None, Chest06, Chest03, Chest02, Chest01, Chest01}},
      {&ChestConfig::GetWeeklyContestChest, 0, {Chest03, Chest05, Chest04, Chest03}},
      {&ChestConfig::GetDuckRaceChestType, -1, {Chest01, Chest07, Chest03, Chest01, Chest01}},
      {&ChestConfig::GetInstantShowdownRankChest, 0, {Chest13, Chest05, Chest02, Chest12, Chest12, Chest01}},
      {&ChestConfig::GetArcheryArenaRankChest, 0, {Chest13, Chest05, Chest02, Chest12, Chest03, Chest01}},
      {&ChestConfig::GetTeamChestType, 0, {Chest01, Chest01, Chest02, Chest03, Chest04, Chest05, Chest05}},
  };
  for (const Case& each : cases)
    for (size_t i = 0; i < each.chests.size(); i++)
      EXPECT_EQ(each.chestOf(each.first + int(i)), each.chests[i]) << &each - cases << " " << i;
}

TEST_F(ConfigTest, PricesAddUpInOneCurrency) {
  PriceConvertConfig& prices = *PriceConvertConfig::I;
  EXPECT_DOUBLE_EQ(prices.GetPriceConvert("USD", 4.99), 4.99);
  // Codes are found in small letters too. 300 yen giving 2 means a rate of 150 to the dollar; a
  // currency without a rate keeps its number.
  EXPECT_DOUBLE_EQ(prices.GetPriceConvert("jpy", 300), 2);
  EXPECT_DOUBLE_EQ(prices.GetPriceConvert("XXX", 3), 3);
  // The zero is passed over and the second entry replaces the old rate, so the 300 yen below are
  // worth 300 / 100 = 3.
  prices.UpdateOnlineConfig({{"JPY", 0}, {"JPY", 100}});  // a rate of 0 would make the sum endless
  PackageInfo pack;
  pack.Currency = "JPY";
  pack.Price = 300;
  EXPECT_DOUBLE_EQ(prices.GetPriceConvert(pack), 3);
}

TEST_F(ConfigTest, PicturesFollowAmountsAndPlaces) {
  RewardItemConfig& rewards = *RewardItemConfig::I;
  // Without an index the amount chooses the picture. An index of 0 or more overrules it, so 5000
  // coins at index 0 look like a single one, and -1 leaves the choice to the amount.
  EXPECT_NE(rewards.GetRewardItemSprite(PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 1)),
            rewards.GetRewardItemSprite(PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 5000)));
  EXPECT_EQ(rewards.GetRewardItemSprite(ePrimitiveRewardType::Coin, 5000, 0),
            rewards.GetRewardItemSprite(PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 1)));
  EXPECT_TRUE(rewards.IsSpriteOneCoin(1, -1));
  EXPECT_FALSE(rewards.IsSpriteOneCoin(1, 2));
  // Neither a negative amount nor an index beyond the pictures falls back on another picture: the
  // result is empty and the error is logged.
  ExpectError("Can't find Sprite Coin amount -2!");
  EXPECT_FALSE(rewards.GetRewardItemSprite(PrimitiveRewardInfo(ePrimitiveRewardType::Coin, -2)));
  ExpectError("Index coin 11 is out of range!");
  EXPECT_FALSE(rewards.GetRewardItemSprite(ePrimitiveRewardType::Coin, 1, 11));

  auto leagues = Resources::Load<UserLeagueAssetConfig>("Configs/UserLeagueAssetConfig");
  EXPECT_EQ(leagues->GetSpriteMedal(eLeagueType(7)), leagues->GetSpriteMedal(eLeagueType::Diamond));
  EXPECT_FALSE(leagues->GetSpriteRank(0));
  EXPECT_TRUE(leagues->GetSpriteRank(3));
  EXPECT_FALSE(leagues->GetSpriteTarget(eUserLeagueType::None));
}

TEST_F(ConfigTest, EveryRewardHasAPicture) {
  // Goes through the enum itself, so a kind that is added without a picture fails here under its
  // own name. Negative members are passed over.
  for (const EnumInfo::Member& kind : NamesOf(ePrimitiveRewardType()).members) {
    if (kind.value < 0) continue;
    EXPECT_TRUE(RewardItemConfig::I->GetRewardItemSprite(ePrimitiveRewardType(kind.value), 1, -1)) << kind.name;
  }
}

TEST_F(ConfigTest, GunChestsAreReadFromTexts) {
  // The first number is the step, the others are amounts by rarity. In "3;5;0;2" the 0 leaves no
  // entry, so the second entry is already Epic. A text with a step alone still counts.
  std::vector<FragmentGuaranteedConfig> sure = GunFragmentConfig::GetGuaranteedConfig({"3;5;0;2", "7"});
  ASSERT_EQ(sure.size(), 2u);
  EXPECT_EQ(sure[0].OpenStep, 3);
  ASSERT_EQ(sure[0].ListRandomConfig.size(), 2u);
  EXPECT_EQ(sure[0].ListRandomConfig[1].Rarity, GunRarity::Epic);
  // Two of the five texts remain. Gun names must match in case, so "mask" is dropped, and so is an
  // entry with three parts.
  std::vector<GunFragmentRewardConfigItem> first = GunFragmentConfig::GetFirstOpenList(
      {"Epic;4", "Mask;10", "mask;1", "Epic;1;2", ""});
  ASSERT_EQ(first.size(), 2u);
  EXPECT_EQ(first[1].GunNameType, GunNameType::Mask);
}
