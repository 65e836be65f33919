// What analytics hear: every service gets each event in its own form, and none can hurt the game.
#include <gtest/gtest.h>

#include "config/BoosterType.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "framework/menus/BaseMenu.h"
#include "level/boosters/LevelBoosters.h"
#include "level/guns/BaseGun.h"
#include "level/session/RollixController.h"
#include "levelscreens/result/UndecidedLoss.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "player/GameData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/ResourceWords.h"
#include "services/analytics/TrackingEnums.h"
#include "services/analytics/TrackingHelper.h"
#include "services/analytics/TrackingManager.h"
#include "services/phone/AnalyticsService.h"
#include "shop/ShopPopup.h"
#include "support/Apart.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

ENUM(eWord, One)
ENUM_NAMES(eWord)

namespace {
// One value of each kind the forms must tell apart. The text holds a semicolon, which the game's
// log also puts between values, and 2.5 has an exact binary form, so it prints without stray
// digits.
const TrackingValues ALL_KINDS = {{"text", "a;b"}, {"whole", 12}, {"part", 2.5f}, {"yes", true}, {"word", eWord::One}};

// A log that cannot be read counts as empty, so a check for a missing event fails with a message
// instead of reading an empty optional.
std::string LogOf(const std::string& service) { return Files::Read(AnalyticsService::LogFile(service)).value_or(""); }
// Events are held back until tracking is ready, so a test must wait here before it looks for them
// in a log.
void WaitUntilReady() {
  Bed::Until([] { return TrackingManager::I->IsTrackingReady(); }, 5, "analytics");
}
}  // namespace

TEST(Analytics, EachServiceGetsItsForm) {
  Bed::Start({.scene = "Main"});
  WaitUntilReady();
  // This rule names no parameter and no comparison, so the event's name alone decides: each x also
  // becomes af_x.
  TrackingManager::I->UpdateCustomRuleData(R"([{"eventName": "x", "appsflyerEventName": "af_x"}])");
  TrackingManager::I->TrackEvent("x", ALL_KINDS);
  // The game's form joins bare values with semicolons and writes true as True. The id comes after
  // the event's own values, and what it holds is left open.
  EXPECT_TRUE(Text::Contains(LogOf("game"), "x  text=a;b;whole=12;part=2.5;yes=True;word=One;af_firebase_id=")) << LogOf("game");
  // The app's form puts texts in quotes and names the kind of each number. A float arrives as a
  // double, and truth values and enum members arrive as texts.
  EXPECT_TRUE(
      Text::Contains(LogOf("app"), R"(x  text="a;b", whole=12 (long), part=2.5 (double), yes="True", word="One", af_firebase_id=)"))
      << LogOf("app");
  EXPECT_TRUE(Text::Contains(LogOf("attribution"), "af_x"));

  // From here one service fails at each event. The coins must still be added, and the app's log
  // must still get the event that tells of them.
  AnalyticsService::I->failing = "game";
  int coins = GameData::I->Coin();
  GameData::I->CoinEarn(5, eTLocationType::shop, eTEarnLocation::freecoin);
  EXPECT_EQ(GameData::I->Coin(), coins + 5);
  EXPECT_TRUE(Text::Contains(LogOf("app"), "item=\"freecoin\"")) << "the others go on";
}

TEST(Analytics, EventsWaitForTheInstallationsIdOverANewStart) {
  // Both starts use this folder, the only way for the first one's events to reach the second.
  std::string data = Bed::NewDataFolder();
  Apart([&]() -> std::string {
    Bed::Start({.scene = "Main", .data = data});
    // Without an id nothing can be sent, so the events must be kept and saved when the game quits.
    AnalyticsService::I->givesId = false;
    // A whole number and a double go along, to show that saving keeps the kinds apart: the last
    // event has 59 and 29.5.
    for (int i = 0; i < 60; i++) TrackingManager::I->TrackEvent("early", {{"number", i}, {"half", i / 2.0}});
    Bed::Frames(2);
    Bed::Quit();
    return "";
  }).Result();
  Bed::Start({.scene = "Main", .data = data});
  WaitUntilReady();
  Bed::Frames(2);
  std::string log = LogOf("app");
  // Number 9 is the tenth oldest of 60. If the oldest go first and it is gone, at most 50 were
  // kept.
  EXPECT_FALSE(Text::Contains(log, "number=9 ")) << "the oldest make room";
  EXPECT_TRUE(Text::Contains(log, "number=59 (long), half=29.5 (double)")) << log;
}

// Also where nothing has been told before they come, as in each start but the first.
TEST(Analytics, RulesFromOutsideHoldInEachStart) {
  std::string data = Bed::NewDataFolder();
  Apart([&]() -> std::string {
    Bed::Start({.scene = "Main", .data = data});
    Bed::WaitFor("MainMenu", 30);
    // The setting's value is a list of rules written as text inside the JSON, hence the escaped
    // quotes.
    const char* settings =
        R"({"Values": {"af_custom_event_v2": "[{\"eventName\": \"late\", \"appsflyerEventName\": \"af_late\"}]"}})";
    EXPECT_TRUE(Files::Write(Files::DataFolder() + "RemoteConfig.json", settings));
    Bed::Quit();
    return "";
  }).Result();
  // The second start finds the settings file that the first one left in the shared folder, and
  // must take its rules from there without being told.
  Bed::Start({.scene = "Main", .data = data});
  Bed::WaitFor("MainMenu", 30);
  // Told before the wait for tracking, so the rule must also reach an event that may still be
  // waiting.
  TrackingManager::I->TrackEvent("late");
  WaitUntilReady();
  EXPECT_TRUE(Text::Contains(LogOf("attribution"), "af_late"));
}

TEST(Analytics, RulesMakeEventsOfEvents) {
  struct Case {
    const char *method, *values;
    TrackingValue value;
    bool hits;
  };
  // For a list, one fitting value is enough: 15 passes > with "10;20" because it exceeds 10, and
  // 21 fails <= because it exceeds both. The method >< means strictly between and takes its bounds
  // in either order, so 11 fits "20;10" and 10 does not fit "10;20". <> means strictly outside: 21
  // fits, 20 does not. Equality minds upper and lower case, and an empty method takes whatever
  // value there is.
  const Case cases[] = {{"=", "win;lose", "win", true},
                        {"=", "win;lose", "Win", false},
                        {"=", "7", 7, true},
                        {">=", "10;20", 10, true},
                        {">=", "10;20", 9, false},
                        {">", "10;20", 15, true},
                        {"<", "10;20", 19, true},
                        {"<=", "10;20", 21, false},
                        {"><", "20;10", 11, true},
                        {"><", "10;20", 10, false},
                        {"<>", "10;20", 20, false},
                        {"<>", "10;20", 21, true},
                        {">", "1", 1.5f, false},
                        {"", "", 3, true}};
  for (const Case& each : cases) {
    CustomRuleEvent rule;
    rule.eventName = "e";
    rule.paramName = "p";
    rule.paramValue = each.values;
    rule.comparisonMethod = each.method;
    rule.appsflyerEventName = "af";
    // Build reads the method and the values before ProcessEvent can use them, so a rule that fails
    // here ends the test at once.
    ASSERT_TRUE(rule.Build());
    EXPECT_EQ(rule.ProcessEvent({{"p", each.value}}), each.hits) << each.value.ToText() << each.method << each.values;
    // An event without the named parameter is no hit, not even for the empty method.
    EXPECT_FALSE(rule.ProcessEvent({{"other", each.value}}));
  }
  // An unknown method, a word where a number is needed and three bounds for a range must each make
  // Build refuse. The names are filled in, so they cannot be the reason.
  for (auto [method, values] : {std::pair("~", "1"), std::pair(">", "a"), std::pair("><", "1;2;3")}) {
    CustomRuleEvent rule;
    rule.eventName = rule.paramName = rule.appsflyerEventName = "e";
    rule.comparisonMethod = method;
    rule.paramValue = values;
    EXPECT_FALSE(rule.Build()) << method << values;
  }
}

TEST(Analytics, ALevelTellsOfChargedBombsAndOfTheTimeInTheShop) {
  Bed::Start({.scene = "Main"});
  WaitUntilReady();
  AutoPlayer::StartLevel(22);
  RollixController& session = *RollixController::I;
  Bed::Until([&] { return session.IsPlaying(); }, 20, "the level");
  // The shop is opened and closed again during the level, to give it a time that can be reported
  // under name=shop.
  BaseMenu::Show(ShopPopup::identifier);
  Bed::Run(2);
  BaseMenu::Hide(ShopPopup::identifier);
  Bed::Run(1);
  LevelBoosters::I->SetBombActivationCounter(1e6f);  // the bar presses its button
  // The bomb must be in the gun before the level is won, or the level could end without it.
  Bed::Until([&] { return session.CurrentGun()->HasBooster(); }, 10, "the bomb");
  session.CheatWin();
  Bed::Run(10);
  std::string log = LogOf("game");
  for (const char* told : {"CHARGE_BOOSTER", "MENU_TIME"}) EXPECT_TRUE(Text::Contains(log, told)) << told;
  EXPECT_FALSE(Text::Contains(log, "PLAY_BOOSTER")) << "it was free";
  EXPECT_TRUE(Text::Contains(log, "name=shop")) << log;
}

TEST(Analytics, WhoEndsTheGameOnTheOfferToGoOnIsReportedAsLost) {
  std::string data = Bed::NewDataFolder();
  Apart([&]() -> std::string {
    Bed::Start({.scene = "Main", .data = data});
    AutoPlayer::StartLevel(20);
    Bed::Until([] { return RollixController::I->IsPlaying(); }, 20, "the level");
    // The start ends here without Bed::Quit, unlike in the tests above: only what Note has stored
    // by now can tell the next start of the loss.
    UndecidedLoss::Note();
    return "";
  }).Result();
  Bed::Start({.scene = "Main", .data = data});
  WaitUntilReady();
  Bed::Frames(2);
  std::string log = LogOf("game");
  // The second search starts one character after the first hit and must find nothing, so the loss
  // is reported exactly once. The text after level=20 keeps a level such as 200 from matching.
  size_t told = log.find("result=lose");
  EXPECT_TRUE(told != std::string::npos && log.find("result=lose", told + 1) == std::string::npos &&
              Text::Contains(log, "level=20;level_mode"))
      << log;
}

TEST(Economy, OneRecordForWhatComesFromOnePlace) {
  Bed::Start({.scene = "Main"});
  ExportResourceManager& economy = *ExportResourceManager::I;
  economy.SetData("");
  // What most calls leave out has defaults: the price is free and the pack has no name.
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
  // Five earnings make four rows. Spaces around a reason do not count, so 5 and 7 become one row
  // of 12. The last level_coin gets its own row, because a chest came in between and only
  // neighbours are joined.
  ASSERT_EQ(economy.sources.rows.size(), 4u);
  EXPECT_EQ(economy.sources.rows[0].amounts.coin, 12);
  EXPECT_EQ(economy.sources.rows[0].resourceReason, "Level");
  // The rows hold 12, 50, 1 and 1000, together 1063.
  EXPECT_EQ(economy.GetTotalSourceData().coin, 1063);
  economy.AddSinkData("use_bomb", ePrimitiveRewardType::Coin, 20, ePrimitiveRewardAddType::Item);
  economy.AddSinkData("join_event_instant", ePrimitiveRewardType::Coin, 20, ePrimitiveRewardAddType::Item);
  // Some reasons have words of their own, as use_bomb becomes Buy Bomb; join_event_instant keeps
  // its own words, with spaces and capitals.
  EXPECT_EQ(economy.sinks.rows[0].location, "Buy Bomb");
  EXPECT_EQ(economy.sinks.rows[1].location, "Join Event Instant");

  economy.sources.rows[3].price = "1,234 VND";
  std::vector<std::string> lines = Text::Split(economy.sources.Write(), '\n');
  // The order of these columns is fixed, since a row's values are told apart only by their place.
  // More columns may follow.
  EXPECT_TRUE(lines[0].starts_with(
      "playId,levelType,level,challengeId,maxLevel,playOrder,winStatus,day,resourceType,resourceReason,price,coin,bomb,"
      "rainbow,thunder,laser,thunderBolt,colorBrush,rocket,thunderBoltTime,colorBrushTime,rocketTime,card"))
      << lines[0];
  EXPECT_TRUE(Text::Contains(lines[4], "Shop,,\"1,234 VND\",1000,,,,,,,,,,,")) << lines[4];
}

TEST(Economy, EachChangeOfABalanceIsBookedOnce) {
  Bed::Start({.scene = "Main"});
  ExportResourceManager& economy = *ExportResourceManager::I;
  GameData& player = *GameData::I;
  economy.SetData("");
  player.CoinEarn(50, eTLocationType::progression, eTEarnLocation::level_chest);
  player.CoinSpend(30, eTLocationType::progression, eTSpendReason::revive);
  player.AddBooster(BoosterType::Hammer, 3, eTLocationType::Event, eTEarnLocation::event_quest);
  player.MinusBooster(BoosterType::Hammer, 1, "");
  PrimitiveRewardInfo::ClaimAll({PrimitiveRewardInfo(ePrimitiveRewardType::Gold, 2)}, eTLocationType::offer,
                                eTEarnLocation::endless);
  {
    // While these two live, they change how bookings are told: the spending is booked as Lucky
    // Spin instead of under its own reason, and the earning gets the price Ads. The inner one
    // leaves the outer one's price in force. The block ends both.
    ExportResourceManager::Detail sale({.priceType = ePriceType::Ads}), spin({.reason = "lucky_spin"});
    player.CoinSpend(100, eTLocationType::Event, eTSpendReason::join_event_instant);
    player.CoinEarn(7, eTLocationType::shop, eTEarnLocation::shop);
  }
  // All rows go into one text, sources before sinks, so a change booked twice, or on the wrong
  // side, shows as a larger amount or an extra piece.
  std::string booked;
  for (const auto& item : economy.sources.rows)
    booked += Text::Format("{0}/{1}/{2} {3},{4},{5};", item.resourceType, item.resourceReason, item.price, item.amounts.coin,
                           item.amounts.rainbow, item.amounts.card);
  for (const auto& item : economy.sinks.rows)
    booked += Text::Format("{0} {1},{2};", item.location, item.amounts.coin, item.amounts.rainbow);
  EXPECT_EQ(booked,
            "Progress/Level Chest/Free 50,0,0;Event Play/Quest/Free 0,3,0;Event Offer/Endless Sale/Free 0,0,2;Shop//Ads 7,0,0;"
            "Play Level 30,0;Use Booster 0,1;Lucky Spin 100,0;");
}

// A new booster or power is easily forgotten here: nothing else misses it.
TEST(Economy, EveryBoosterIsCounted) {
  Bed::Start({.scene = "Main"});
  std::set<int> places;
  LiveOpsTrackingManager::Values snapshot;
  LiveOpsTrackingManager::I->GetLiveOps_TrackingInfo(snapshot, true, false);
  size_t boosters = AllBoosters().size(), powers = AllPowers().size();
  for (const BoosterInfo& info : BoosterInfo::All()) {
    const std::string name = NameOf(info.type);
    EXPECT_EQ(Parse<BoosterType>(name), info.type) << name;
    ExportResourceManager::Amounts counted;
    // One piece must change the written amounts. A booster without a column would leave them equal
    // to empty ones.
    counted.Add(info.reward, 1, ePrimitiveRewardAddType::Item);
    EXPECT_NE(Json::Write(counted), Json::Write(ExportResourceManager::Amounts())) << name;
    // Old powers still need a name and a column, but their resource and place are not checked.
    if (info.kind == eBoosterKind::OldPower) continue;
    EXPECT_EQ(TrackingHelper::ToBooster(info.resource), info.type) << name;
    places.insert(info.place);
  }
  // The places must run from 0 without gaps. Two boosters with the same place would make the set
  // smaller than the count, and a gap would push the last place beyond size minus one.
  EXPECT_TRUE(places.size() == boosters + powers && *places.begin() == 0 && *places.rbegin() == int(places.size()) - 1);
  // The numbers start at 0, so the last booster and the last power have the count minus one. If
  // these are there, the snapshot reaches to the end of both lists.
  EXPECT_TRUE(snapshot.Contains("res_" + std::to_string(boosters - 1)) && snapshot.Contains("pwr_" + std::to_string(powers - 1)));
}

TEST(Economy, EveryReasonHasItsWords) {
  // Goes through the enum itself, so a new member is tested without being added here.
  for (const auto& [name, value] : NamesOf(eTEarnLocation()).members) {
    if (name == "None" || name == "event_pearl" || name == "getgunfrag") continue;  // nothing comes from there
    TrackSourceInfo source = ResourceWords::SourceOf(eTLocationType::progression, eTEarnLocation(value));
    auto [type, reason] = ResourceWords::ConvertToResourceTypeReason(source.currencyType, source.reason);
    // These three types say too little without a reason. Others may go without, as a sale in the
    // shop does.
    bool needsReason = type == "Progress" || type == "Event Play" || type == "Event Offer";
    EXPECT_TRUE(!type.empty() && (!needsReason || !reason.empty())) << name;
  }
}

// Ten wins a day, each with what it brings.
TEST(Economy, AYearFitsIntoASave) {
  Bed::Start({.scene = "Main"});
  ExportResourceManager& economy = *ExportResourceManager::I;
  GameData& player = *GameData::I;
  economy.SetData("");
  using enum eTEarnLocation;
  auto earn = [&](eTEarnLocation reason) {
    economy.AddEarned(eTLocationType::progression, reason, ePrimitiveRewardType::Coin, 10);
  };
  for (int day = 1; day <= 365; day++) {
    player.SetDayPlayed(day);
    for (int win = 0; win < 10; win++) {
      // The level differs from win to win, 5 to 14 on day 5, so each win has a situation of its
      // own and its rows are not joined with those of the win before.
      player.SetMaxLevelPlayed(day + win);
      for (eTEarnLocation reason : {level_coin, level_complete_chest, event_quest, event_festival}) earn(reason);
      economy.AddSpent(eTSpendReason::use_booster, ePrimitiveRewardType::Bomb, 1);
    }
    for (eTEarnLocation reason : {level_chest, dailybonus_rewards, luckyspin, event_challenge}) earn(reason);
    economy.AddSpent(eTSpendReason::revive, ePrimitiveRewardType::Coin, 900);
  }
  // A day has ten wins with four earnings and four more besides, 44 in all, each of 10 coins: 440
  // a day.
  EXPECT_EQ(economy.GetTotalSourceData().coin, 365 * 440);
  EXPECT_EQ(economy.GetTotalSinkData().bomb, 3650);
  // The last 31 days keep all their 44 rows. The 334 days before are drawn together to one row for
  // each of the 8 reasons, which makes 2672 + 1364 = 4036 rows, while the totals above stay whole.
  EXPECT_EQ(economy.sources.rows.size(), size_t(334 * 8 + 31 * 44));
  // After rows are drawn together the numbering must fit again: the last row's playId equals the
  // count of rows.
  EXPECT_EQ(economy.sources.rows.back().situation.playId, int(economy.sources.rows.size()));
  std::string saved = economy.GetData(), table = economy.sources.Write() + economy.sinks.Write();
  // For 4036 rows of sources this leaves fewer than 15 bytes each, even before the sinks are
  // counted.
  EXPECT_LT(saved.size(), 60'000u);
  // Loading replaces the tables, so their text was taken before. Written again, it must be the
  // same to the last character.
  economy.SetData(saved);
  EXPECT_EQ(economy.sources.Write() + economy.sinks.Write(), table);
}
