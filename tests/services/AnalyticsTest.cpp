// What analytics hear: every service gets each event in its own form, and none can hurt the game.
#include <gtest/gtest.h>

#include "engine/data/Files.h"
#include "engine/core/Text.h"
#include "framework/ui/BaseMenu.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "services/analytics/TrackingManager.h"
#include "services/phone/AnalyticsService.h"
#include "startup/records/GameData.h"
#include "support/Apart.h"
#include "support/Bed.h"

enum class eWord { One };
NAMES(eWord)
NAMES_OF(eWord, One)

namespace {
const TrackingValues ALL_KINDS = {{"text", "a;b"}, {"whole", 12}, {"part", 2.5f}, {"yes", true}, {"word", eWord::One}};

std::string LogOf(const std::string& service) { return Files::Read(AnalyticsService::LogFile(service)).value_or(""); }
void WaitUntilReady() { Bed::Until([] { return TrackingManager::I->IsTrackingReady(); }, 5, "analytics"); }
}  // namespace

TEST(Analytics, EachServiceGetsItsForm) {
  Bed::Start({.scene = "Main"});
  WaitUntilReady();
  TrackingManager::I->UpdateCustomRuleData(R"([{"eventName": "x", "appsflyerEventName": "af_x"}])");
  TrackingManager::I->TrackEvent("x", ALL_KINDS);
  EXPECT_TRUE(Text::Contains(LogOf("game"), "x  text=a;b;whole=12;part=2.5;yes=True;word=One;af_firebase_id=")) << LogOf("game");
  EXPECT_TRUE(Text::Contains(LogOf("app"), R"(x  text="a;b", whole=12 (long), part=2.5 (double), yes="True", word="One", af_firebase_id=)"))
      << LogOf("app");
  EXPECT_TRUE(Text::Contains(LogOf("attribution"), "af_x"));

  AnalyticsService::I->failing = "game";
  int coins = GameData::I->Coin();
  GameData::I->CoinEarn(5, eTLocationType::shop, eTEarnLocation::freecoin);
  EXPECT_EQ(GameData::I->Coin(), coins + 5);
  EXPECT_TRUE(Text::Contains(LogOf("app"), "item=\"freecoin\"")) << "the others go on";
}

TEST(Analytics, EventsWaitForTheInstallationsIdOverANewStart) {
  std::string data = Bed::NewDataFolder();
  Apart([&]() -> std::string {
    Bed::Start({.scene = "Main", .data = data});
    AnalyticsService::I->givesId = false;
    for (int i = 0; i < 60; i++) TrackingManager::I->TrackEvent("early", {{"number", i}, {"half", i / 2.0}});
    Bed::Frames(2);
    Bed::Quit();
    return "";
  }).Result();
  Bed::Start({.scene = "Main", .data = data});
  WaitUntilReady();
  Bed::Frames(2);
  std::string log = LogOf("app");
  EXPECT_FALSE(Text::Contains(log, "number=9 ")) << "the oldest make room";
  EXPECT_TRUE(Text::Contains(log, "number=59 (long), half=29.5 (double)")) << log;
}

TEST(Analytics, RulesMakeEventsOfEvents) {
  struct Case {
    const char *method, *values;
    TrackingValue value;
    bool hits;
  };
  const Case cases[] = {{"=", "win;lose", "win", true},  {"=", "win;lose", "Win", false}, {"=", "7", 7, true},
                        {">=", "10;20", 10, true},       {">=", "10;20", 9, false},       {">", "10;20", 15, true},
                        {"<", "10;20", 19, true},        {"<=", "10;20", 21, false},      {"><", "20;10", 11, true},
                        {"><", "10;20", 10, false},      {"<>", "10;20", 20, false},      {"<>", "10;20", 21, true},
                        {">", "1", 1.5f, false},         {"", "", 3, true}};
  for (const Case& each : cases) {
    CustomRuleEvent rule;
    rule.eventName = "e";
    rule.paramName = "p";
    rule.paramValue = each.values;
    rule.comparisonMethod = each.method;
    rule.appsflyerEventName = "af";
    ASSERT_TRUE(rule.Build());
    EXPECT_EQ(rule.ProcessEvent({{"p", each.value}}), each.hits) << each.value.ToText() << each.method << each.values;
    EXPECT_FALSE(rule.ProcessEvent({{"other", each.value}}));
  }
  for (auto [method, values] : {std::pair("~", "1"), std::pair(">", "a"), std::pair("><", "1;2;3")}) {
    CustomRuleEvent rule;
    rule.eventName = rule.paramName = rule.appsflyerEventName = "e";
    rule.comparisonMethod = method;
    rule.paramValue = values;
    EXPECT_FALSE(rule.Build()) << method << values;
  }
}

TEST(Economy, OneRecordForWhatComesFromOnePlace) {
  Bed::Start({.scene = "Main"});
  ExportResourceManager& economy = *ExportResourceManager::I;
  economy.Data = {};
  auto earn = [&](eCurrencyType type, const char* reason, int amount, ePriceType price = ePriceType::Free, const char* pack = "") {
    TrackSourceInfo source;
    source.currencyType = type;
    source.reason = reason;
    source.priceType = price;
    source.packName = pack;
    economy.AddSourceData(source, ePrimitiveRewardType::Coin, amount, ePrimitiveRewardAddType::Item);
  };
  earn(eCurrencyType::PROGRESSION, "level_coin", 5);
  earn(eCurrencyType::PROGRESSION, " level_coin ", 7);
  earn(eCurrencyType::PROGRESSION, "level_chest", 50);
  earn(eCurrencyType::PROGRESSION, "level_coin", 1);
  earn(eCurrencyType::SHOP, "", 1000, ePriceType::IAP, "Legendary Bundle");
  ASSERT_EQ(economy.Data.sources.size(), 4u);
  EXPECT_EQ(economy.Data.sources[0].amounts.coin, 12);
  EXPECT_EQ(economy.Data.sources[0].resourceReason, "Level");
  EXPECT_EQ(economy.GetTotalSourceData().coin, 1063);
  economy.AddSinkData("use_bomb", ePrimitiveRewardType::Coin, 20, ePrimitiveRewardAddType::Item);
  economy.AddSinkData("join_event_instant", ePrimitiveRewardType::Coin, 20, ePrimitiveRewardAddType::Item);
  EXPECT_EQ(economy.Data.sinks[0].location, "Buy Bomb");
  EXPECT_EQ(economy.Data.sinks[1].location, "Join Event Instant");

  economy.Data.sources[3].price = "1,234 VND";
  std::vector<std::string> lines = Text::Split(economy.WriteSources(), '\n');
  EXPECT_EQ(lines[0], "playId,levelType,level,challengeId,maxLevel,playOrder,winStatus,day,resourceType,resourceReason,price,coin,bomb,"
                      "rainbow,thunder,laser,thunderBolt,colorBrush,rocket,thunderBoltTime,colorBrushTime,rocketTime,card");
  EXPECT_TRUE(lines[4].ends_with("Shop,,\"1,234 VND\",1000,,,,,,,,,,,")) << lines[4];
}
