// Guns: what chests hold, whatever their tables say.
#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "engine/routines/Routine.h"
#include "player/collection/GunChestDraw.h"

namespace {
using Draw = Map<int, int>;

int SumOf(const Draw& drawn) {
  int sum = 0;
  for (const auto& [gun, amount] : drawn) sum += amount;
  return sum;
}

// Guns 0 and 1 are common, 2 is rare, 3 legendary; 4 is a crossbow.
GunConfig Guns() {
  GunConfig guns;
  auto add = [&](GunRarity rarity, GunNameType model) {
    GunInfor& gun = guns.gunInfors.emplace_back();
    // The gun is already in the list when it is counted, so the first one gets 1 - 1 = 0, its own
    // place.
    gun.gunIndex = guns.GetGunNumber() - 1;
    gun.gunRarity = rarity;
    gun.gunNameType = model;
  };
  add(GunRarity::Common, GunNameType::Monkey);
  add(GunRarity::Common, GunNameType::Bird);
  add(GunRarity::Rare, GunNameType::Mask);
  add(GunRarity::Legendary, GunNameType::Maya);
  add(GunRarity::Common, GunNameType::Crossbow);
  for (int i = 0; i < 4; i++) {
    GunRarityConfig& rarity = guns.rarityConfigs.emplace_back();
    rarity.Rarity = GunRarity(i);
    // Only the first rarity has a chance at all. Pieces of guns 2 and 3 can therefore be traced to
    // the first list or to the sure entries.
    rarity.FragNormalPercent = rarity.FragVipPercent = i == 0 ? 100 : 0;
  }
  return guns;
}
}  // namespace

TEST(GunChest, HoldsItsPiecesWhateverTheTablesSay) {
  Random::SeedAll(5);
  GunConfig guns = Guns();
  // The texts in first are a gun or a rarity with an amount, and count for opening 1 only. Those
  // in sure are a step followed by one amount for each rarity: "2;0;0;0;4" is four legendary
  // pieces. Step -1 fits any opening, while step 2 fits opening 4 but not 3.
  struct Case {
    const char* name;
    int pieces, maximum, openCount;
    std::vector<std::string> first, sure;
    // Usually equal to pieces. It is higher when more is sure, as 5 against 3, and it stops at 500
    // where 600 are asked for.
    int sum;
    Map<int, int> atLeast;
  };
  const Case CASES[] = {
      {"the first chest begins with its own list", 10, 8, 1, {"Mask;3", "Legendary;2"}, {"-1;0;9"}, 10, {{2, 3}, {3, 2}}},
      {"later ones surely hold some", 10, 8, 4, {"Mask;3"}, {"-1;0;1", "2;0;0;0;4"}, 10, {{3, 4}}},
      {"the last entry that fits decides", 10, 8, 3, {}, {"-1;0;5", "2;0;0;0;4"}, 10, {{2, 5}}},
      {"more that is sure than there is room for", 3, 8, 2, {}, {"1;0;5"}, 5, {{2, 5}}},
      {"more than any chest may hold", 10, 8, 2, {}, {"-1;300;300"}, 500, {}},
      {"the first chest may hold a whole gun", 4, 8, 1, {"Mask;12"}, {}, 12, {{2, 12}}},
      {"all guns are full", 30, 2, 2, {}, {}, 30, {}},
      {"nothing may be held", 5, 0, 2, {}, {}, 5, {}},
      {"a rarity without guns gives the default one", 6, 8, 2, {}, {"1;0;0;6"}, 6, {{0, 6}}},
  };
  for (const Case& each : CASES) {
    SCOPED_TRACE(each.name);
    GunFragmentConfig config;
    config.NormalGunChestConfig.pieces = each.pieces;
    config.NormalGunChestConfig.maximum = each.maximum;
    config.NormalFirstOpenConfig = GunFragmentConfig::GetFirstOpenList(each.first);
    config.NormalFragGrtConfig = GunFragmentConfig::GetGuaranteedConfig(each.sure);
    const GunChestDraw chest(eGunChest::Normal, guns, config, each.openCount);
    // The crossbow is common too, so the draw by rarity has to leave it out itself.
    Draw drawn = chest.GetRandomGunFragInPack();
    EXPECT_EQ(SumOf(drawn), each.sum);
    EXPECT_EQ(chest.Count(), each.sum) << "as it is told before";
    EXPECT_FALSE(drawn.Contains(4)) << "a crossbow is only given by name";
    // At least, since the pieces that aren't fixed are drawn at random and may fall on the same
    // gun.
    for (const auto& [gun, amount] : each.atLeast) EXPECT_GE(drawn.Get(gun), amount) << "gun " << gun;
  }
}

TEST(GunChest, HoldsOnlyWhatThePlayerLacks) {
  Random::SeedAll(5);
  GunConfig guns = Guns();
  struct Case {
    const char* name;
    // KeepLacking moves drawn pieces to guns that still need some. With 5 drawn, gun 3 lacking 4
    // and gun 2 lacking 9, gun 3 is filled first and gun 2 gets the last one. The maximum is a
    // limit for each gun that gives way when no other gun lacks pieces.
    Draw drawn, lacking, held;
    int maximum = 8;
  };
  const Case CASES[] = {
      {"all of it is lacking", {{0, 3}, {2, 2}}, {{0, 5}, {2, 9}}, {{0, 3}, {2, 2}}},
      {"others of its rarity come first", {{0, 5}}, {{1, 9}, {3, 9}}, {{1, 5}}},
      {"then any", {{0, 5}}, {{3, 9}}, {{3, 5}}},
      {"the gun that is nearest to complete", {{0, 5}}, {{2, 9}, {3, 4}}, {{2, 1}, {3, 4}}},
      {"rather another rarity than too much of one", {{0, 6}}, {{1, 9}, {3, 9}}, {{1, 4}, {3, 2}}, 4},
      {"rather too much of one than nothing", {{0, 6}}, {{1, 9}}, {{1, 6}}, 4},
      {"the last one holds what is left", {{0, 6}, {2, 4}}, {{2, 1}, {3, 2}}, {{2, 1}, {3, 2}}},
  };
  for (const Case& each : CASES) {
    Draw held = GunChestDraw::KeepLacking(guns, each.drawn, each.lacking, each.maximum);
    // The sums are compared as well, so pieces on a gun that the case doesn't list are noticed. In
    // the last case 10 are drawn but only 1 + 2 are lacking, so 3 are held and 7 lapse.
    EXPECT_EQ(SumOf(held), SumOf(each.held)) << each.name;
    for (const auto& [gun, amount] : each.held) EXPECT_EQ(held.Get(gun), amount) << each.name << ", gun " << gun;
  }
}
