/*
 * Checks what a reward turns into once it is claimed: boosters, booster time, coins, stars, a gun,
 * a card or a waiting pack. Single claims come first, then lists, where CheckListConvertToCoin
 * works out which entries become coins and ClaimAll grants the outcome. Lists are compared as JSON
 * text, so their order matters as much as their content. What a locked booster is worth is read
 * from the game's config through Worth, so the expected sums follow its prices. Tests that touch
 * the player's data call Run first.
 */
#include "cards/CollectionManager.h"
#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/rewards/AddRewards.h"
#include "config/rewards/ChestConfig.h"
#include "config/rewards/ConfigConvertBoosterToCoin.h"
#include "config/rewards/PrimitiveRewardInfo.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/data/Json.h"
#include "player/PlayerFixture.h"
#include "player/collection/GunConfig.h"
#include "services/store/IAPPackages.h"

using Rewards = Player;
using Reward = ePrimitiveRewardType;
constexpr auto ITEM = ePrimitiveRewardAddType::Item;
constexpr auto TIME = ePrimitiveRewardAddType::Time;

// What the player has after a reward, beside coins and stars.
static int Held(BoosterType type) {
  // The order of the enum decides here: kinds behind Random have a save entry of their own, the
  // others are read by GetBoosterAmount. A kind that moves across Random would be looked up in the
  // other place.
  if (type > BoosterType::Random) return GameData::I->GetRandomBoosterSave(type)->amount;
  return GameData::I->GetBoosterAmount(type);
}

// Both kinds share the one amount: Two(Hammer, Clock, 2) brings two hammers and two clocks.
static PrimitiveRewardInfo Two(Reward first, Reward second, int amount) {
  PrimitiveRewardInfo reward(first, amount);
  reward.SecondRewardType = second;
  return reward;
}

// The next level opens hammers: the player has hammers and bombs, but no clocks or dynamite.
static void OpenHammers() { GameData::I->SetMaxLevelPlayed(PuzzleData::I->GetBoosterUnlockLevel(BoosterType::Hammer) - 1); }
// In coins, of what is locked.
static int Worth(BoosterType type, int amount, ePrimitiveRewardAddType addType = ITEM) {
  return ConfigConvertBoosterToCoin::ConvertBoosterToCoin(type, addType, amount,
                                                          GameConfig::I->configConvertBoosterToCoin->records);
}

TEST_F(Rewards, EveryKindIsGranted) {
  Run();
  GameData::I->SetMaxLevelPlayed(200);
  const std::pair<Reward, BoosterType> boosters[] = {
                                                       // powers of an earlier kind come as today's
      {Reward::Bomb, BoosterType::ColorBomb},       {Reward::Rainbow, BoosterType::Hammer},
      {Reward::Thunder, BoosterType::TNT},          {Reward::Laser, BoosterType::Clock},
      {Reward::Rocket, BoosterType::RocketBall},    {Reward::ThunderBolt, BoosterType::Boomerang},
      {Reward::Hammer, BoosterType::Hammer},        {Reward::ColorBrush, BoosterType::ColourBall},
      {Reward::Clock, BoosterType::Clock},          {Reward::TNT, BoosterType::TNT},
      {Reward::Horseshoe, BoosterType::Boomerang},  {Reward::Colours, BoosterType::ColourBall},
      {Reward::RocketBall, BoosterType::RocketBall}};
  for (auto [reward, booster] : boosters) {
    // Read anew on each pass, since several rewards land on one booster: Rainbow adds 3 hammers,
    // and later Hammer adds 3 more to the same count.
    int before = Held(booster);
    PrimitiveRewardInfo(reward, 3).Claim(HERE, REASON);
    EXPECT_EQ(Held(booster), before + 3) << NameOf(reward);
    // From booster to reward and back must end at the same booster. The other way round can't hold
    // for each reward, as Laser and Clock both become Clock.
    EXPECT_EQ(ConvertToBoosterType(ConvertToPrimitiveType(booster)), booster);
  }
  PrimitiveRewardInfo(Reward::Coin, 80).Claim(HERE, REASON);
  PrimitiveRewardInfo(Reward::Star, 4).Claim(HERE, REASON);
  PrimitiveRewardInfo::Gun(1).Claim(HERE, REASON);
  PrimitiveRewardInfo::Card(107).Claim(HERE, REASON);
  // The player starts without coins and the boosters above brought none, so the total is just the
  // 80.
  EXPECT_EQ(Bed::Print("GameData.Coin"), "80");
  EXPECT_EQ(GameData::I->GetStar(), 4);
  EXPECT_TRUE(GameData::I->IsUnlockGun(1));
  // Unlocking a gun doesn't choose it: the index is still 0.
  EXPECT_EQ(GameData::I->GunIndex(), 0);
  EXPECT_EQ(CollectionManager::I->GetAllClaimedCards(), std::vector{107});

  // Time adds up in seconds and leaves the count alone. Laser and Clock feed the same booster, so
  // 600 + 60 gives 660; the tolerance of 1 covers the time that passes during the test.
  int clocks = Held(BoosterType::Clock);
  PrimitiveRewardInfo(Reward::Laser, 600, TIME).Claim(HERE, REASON);
  PrimitiveRewardInfo(Reward::Clock, 60, TIME).Claim(HERE, REASON);
  EXPECT_EQ(Held(BoosterType::Clock), clocks);
  EXPECT_NEAR(BoosterTimeData::I->GetTime(BoosterType::Clock).SecondsSince(DateTime::UtcNow()), 660, 1);

  // The first pair gives 2 hammers and 2 clocks. The second has coins in the wrong slot: that is
  // reported as an error, but its 2 hammers still arrive, hence 4 hammers and 2 clocks in the end.
  int hammers = Held(BoosterType::Hammer);
  Two(Reward::Hammer, Reward::Clock, 2).Claim(HERE, REASON);
  ExpectError("Coin should not be at SecondRewardType");
  Two(Reward::Hammer, Reward::Coin, 2).Claim(HERE, REASON);
  EXPECT_EQ(Held(BoosterType::Hammer), hammers + 4);
  EXPECT_EQ(Held(BoosterType::Clock), clocks + 2);
  ExpectError("TODO: Chest03");
  PrimitiveRewardInfo(Reward::Chest03).Claim(HERE, REASON);
}

TEST_F(Rewards, AListIsGivenWhole) {
  Run();
  OpenHammers();
  PrimitiveRewardInfo::ClaimAll({PrimitiveRewardInfo(Reward::Coin, 10), PrimitiveRewardInfo(Reward::Gold, 2),
                                 PrimitiveRewardInfo(Reward::TNT, 2), Two(Reward::Bomb, Reward::Hammer, 1)},
                                HERE, REASON);
  // Dynamite is still locked at this level, so its two pieces come as coins on top of the 10.
  EXPECT_EQ(GameData::I->Coin(), 10 + Worth(BoosterType::TNT, 2));
  // The player had neither before, and the pair brings one of each.
  EXPECT_EQ(Held(BoosterType::ColorBomb) + Held(BoosterType::Hammer), 2);
  // Waiting packs are part of the text that GetData writes: with other data the queue has none,
  // and the saved text brings both gold packs back.
  std::string saved = CollectionManager::I->GetData();
  CollectionManager::I->SetData("");
  EXPECT_EQ(CollectionManager::I->NextPack(), ECollectionPack::None);
  CollectionManager::I->SetData(saved);
  // NextPack just looks at the queue and TakePack removes from it, so the loop sees one gold pack
  // per round and none is left after the amount of 2.
  for (int i = 0; i < 2; i++) {
    EXPECT_EQ(CollectionManager::I->NextPack(), ECollectionPack::GOLD);
    CollectionManager::I->TakePack(ECollectionPack::GOLD);
  }
  EXPECT_EQ(CollectionManager::I->NextPack(), ECollectionPack::None);
}

TEST_F(Rewards, LockedBoostersArePaidInCoins) {
  Run();
  OpenHammers();
  const int dynamite = Worth(BoosterType::TNT, 1), clock = Worth(BoosterType::Clock, 1), bomb = Worth(BoosterType::ColorBomb, 1);
  // One list as it goes in and as it must come out, with a label that is printed when they differ.
  struct Case {
    const char* what;
    std::vector<PrimitiveRewardInfo> list, result;
  };
  auto coins = [](int amount) { return PrimitiveRewardInfo(Reward::Coin, amount); };
  auto of = [](Reward type, int amount, ePrimitiveRewardAddType addType = ITEM) {
    return PrimitiveRewardInfo(type, amount, addType);
  };
  // The first coin entry collects what later locked ones are worth: 100 coins, a hammer, dynamite
  // and a clock shrink to two entries. Without coins in the list, the first locked booster becomes
  // that entry at its own place. In a pair of boosters one locked half turns both into coins, even
  // the open bomb, but a half that isn't a booster stays as a reward by itself. Of 150 seconds two
  // whole minutes are paid, thus the worth of 120. A sum beyond the range of int stops at
  // INT32_MAX.
  const Case cases[] = {
      {"nothing", {}, {}},
      {"one that this version of the game doesn't know", {of(Reward::None, 2), coins(1)}, {coins(1)}},
      {"an open one stays", {of(Reward::Bomb, 2)}, {of(Reward::Bomb, 2)}},
      {"a locked one", {of(Reward::TNT, 2)}, {coins(2 * dynamite)}},
      {"coins gather in the first ones",
       {coins(100), of(Reward::Hammer, 1), of(Reward::TNT, 1), of(Reward::Clock, 1)},
       {coins(100 + dynamite + clock), of(Reward::Hammer, 1)}},
      {"a locked one keeps its place",
       {of(Reward::TNT, 1), of(Reward::Hammer, 1), of(Reward::TNT, 1)},
       {coins(2 * dynamite), of(Reward::Hammer, 1)}},
      {"never added to something else", {of(Reward::Gun, 1), of(Reward::TNT, 1)}, {of(Reward::Gun, 1), coins(dynamite)}},
      {"both of a pair", {Two(Reward::Bomb, Reward::TNT, 2)}, {coins(2 * (bomb + dynamite))}},
      {"only the booster of a pair", {Two(Reward::TNT, Reward::Gold, 2)}, {coins(2 * dynamite), of(Reward::Gold, 2)}},
      {"an open pair stays", {Two(Reward::Bomb, Reward::Hammer, 2)}, {Two(Reward::Bomb, Reward::Hammer, 2)}},
      {"time, in whole minutes", {of(Reward::TNT, 150, TIME)}, {coins(Worth(BoosterType::TNT, 120, TIME))}},
      {"no overflow", {coins(2'000'000'000), of(Reward::TNT, 2'000'000'000)}, {coins(INT32_MAX)}},
  };
  for (const Case& each : cases)
    EXPECT_EQ(Json::Write(PrimitiveRewardInfo::CheckListConvertToCoin(each.list)), Json::Write(each.result)) << each.what;
}

TEST_F(Rewards, WhatBringsNothingNewIsPaidInCoins) {
  Run();
  GameData::I->SetMaxLevelPlayed(200);
  const int gun = IAPPackages::I->PriceInCoins(GunConfig::I->GetGunInfor(2)->packageName);
  // A price of 0 would let the checks below pass without proving that the second gun is paid.
  EXPECT_GT(gun, 0);
  // Twice the same gun, as from two chests that are opened together: the player sees and gets one, and the price of the other
  const std::vector<PrimitiveRewardInfo> shown = {PrimitiveRewardInfo::Gun(2), PrimitiveRewardInfo(Reward::Coin, gun)};
  EXPECT_EQ(Json::Write(PrimitiveRewardInfo::CheckListConvertToCoin({PrimitiveRewardInfo::Gun(2), PrimitiveRewardInfo::Gun(2)})),
            Json::Write(shown));
  // Working out the list above must not have unlocked the gun: otherwise both of these would be
  // paid and the player would have twice the price.
  PrimitiveRewardInfo::ClaimAll({PrimitiveRewardInfo::Gun(2), PrimitiveRewardInfo::Gun(2)}, HERE, REASON);
  EXPECT_TRUE(GameData::I->IsUnlockGun(2));
  EXPECT_EQ(GameData::I->Coin(), gun);

  CollectionManager& cards = *CollectionManager::I;
  cards.AddPack(ECollectionPack::GOLD);
  // A copy of one missing card. The loop hands out the other missing ones, so exactly this card is
  // left and a gold pack can still bring something new, which makes it worth 0 coins.
  const CollectionCardData last = cards.GetEmptyCardsInUnlockedSets().back();
  for (const CollectionCardData& card : cards.GetEmptyCardsInUnlockedSets())
    if (card.id != last.id) cards.IncreaseCardQuantity(card.id);
  EXPECT_EQ(cards.CoinsFor(ECollectionPack::GOLD), 0);
  // The first card fills the last gap and the second is a duplicate worth 100 coins, so the list
  // has to be judged entry by entry and not against the state before it.
  PrimitiveRewardInfo::ClaimAll({PrimitiveRewardInfo::Card(last.id), PrimitiveRewardInfo::Card(last.id)}, HERE, REASON);
  EXPECT_EQ(GameData::I->Coin(), gun + 100) << "the first one was missing in its album";
  // With no card missing the pack has a price. It is read before OpenPack, which still returns
  // cards but also pays this sum.
  const int pack = cards.CoinsFor(ECollectionPack::GOLD);
  EXPECT_GT(pack, 0);
  EXPECT_FALSE(cards.OpenPack(ECollectionPack::GOLD).empty());
  EXPECT_EQ(GameData::I->Coin(), gun + 100 + pack);
}

// A suite of its own, as these functions work on plain values and need no player. Entries merge
// when their kinds match in both slots: pairs of 1 and 2 become 3, while a lone Bomb stays apart
// and goes to the end. Cards aren't summed but repeated.
TEST(RewardList, CountsWhatIsAlike) {
  auto coins = [](int amount) { return PrimitiveRewardInfo(Reward::Coin, amount); };
  auto card = &PrimitiveRewardInfo::Card;
  using List = std::vector<PrimitiveRewardInfo>;
  struct {
    const char* what;
    List list, more, sum;
  } const cases[] = {{"alike", {coins(5)}, {coins(2)}, {coins(7)}},
                     {"the same card is another one", {card(107)}, {card(107), card(3)}, {card(107), card(107), card(3)}},
                     {"a pair stays one",
                      {Two(Reward::Bomb, Reward::Clock, 1)},
                      {PrimitiveRewardInfo(Reward::Bomb), Two(Reward::Bomb, Reward::Clock, 2)},
                      {Two(Reward::Bomb, Reward::Clock, 3), PrimitiveRewardInfo(Reward::Bomb)}}};
  for (const auto& each : cases) {
    // AddRewards changes its first argument in place, so it gets a copy of the constant case.
    List sum = each.list;
    AddRewards(sum, each.more);
    EXPECT_EQ(Json::Write(sum), Json::Write(each.sum)) << each.what;
  }
  EXPECT_EQ(Json::Write(Times({coins(5), card(107)}, 2)), Json::Write(List{coins(10), card(107), card(107)}));
}

TEST_F(Rewards, AmountsReadWell) {
  // Parts that are zero are left out, and the larger units come first: 90061 seconds are 86400 +
  // 3600 + 60 + 1, or 1d1h1m1s.
  const std::tuple<ePrimitiveRewardAddType, int, const char*> cases[] = {
      {ITEM, 1234, "1,234"}, {TIME, 59, "59s"}, {TIME, 3600, "1h"}, {TIME, 3660, "1h1m"}, {TIME, 90061, "1d1h1m1s"}, {TIME, 0, ""}};
  for (const auto& [addType, amount, text] : cases)
    EXPECT_EQ(PrimitiveRewardInfo(Reward::Coin, amount, addType).GetAmountText(), text);
}

// A new player's first wins must buy something, and the first star chest must hold a booster.
TEST_F(Rewards, TenLevelsPayForSomethingNice) {
  Run();
  GameData& player = *GameData::I;
  const ChestRewardConfig& chests = *GameConfig::I->chestRewardConfig;
  constexpr int OF_A_LEVEL = 11;  // coins that a won one brings on average
  for (int level = 0; level < 10; level++) {
    player.UnlockNextLevel(level);
    PrimitiveRewardInfo(Reward::Coin, OF_A_LEVEL).Claim(HERE, REASON);
    player.AddLevelChestProgress();
    player.AddStarChestProgress(3);
    // The chest opens once its progress has reached the end; until then the level brings just its
    // 11 coins.
    if (player.LevelChest().Current < player.LevelChest().End) continue;
    for (const PrimitiveRewardInfo& reward : chests.GetChestRewards(true, 0)) {
      EXPECT_GE(reward.Amount, chests.CoinFromLevelChest);
      EXPECT_LE(reward.Amount, chests.CoinToLevelChest);
      // The smallest amount is claimed whatever the chest drew, so the outcome doesn't hang on
      // luck and holds for the poorest player.
      PrimitiveRewardInfo(reward.Type, chests.CoinFromLevelChest).Claim(HERE, REASON);
    }
    // Begins the next chest. Without it the full one would pay again after each further level.
    player.SetNextLevelChestProgress();
  }
  const BoosterConfigItem* hammer = GameConfig::I->BoosterConfig->GetBoosterConfigItem(BoosterType::Hammer);
  EXPECT_GE(player.MaxLevelPlayed(), hammer->LevelUnlock);
  EXPECT_TRUE(player.IsEnoughCoin(hammer->Cost));
  // at(0) throws on an empty chest, so that fails the test as well.
  EXPECT_TRUE(IsBoosterType(chests.GetChestRewards(false, 0).at(0).Type));
}
