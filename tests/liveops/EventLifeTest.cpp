// The life of an event, from the server's list to its last gift.
#include "config/remote/GameRemoteConfig.h"
#include "engine/data/Encoding.h"
#include "engine/data/Resources.h"
#include "events/lavaquest/EventLavaQuestManager.h"
#include "framework/core/SavedRecords.h"
#include "liveops/EventFixture.h"
#include "liveops/calendar/EventRemoteConfigManager.h"
#include "liveops/calendar/eDynamicEventType.h"

// Takes events through whole games: the list is served, the player signs in, wins, claims, starts
// again, and what the managers kept is compared. Time moves in two ways.
// TimeOnline::UpdateServerTime changes the clock of the running game, and a Bed::Run after it lets
// the events notice; `now` is what the server reports with its next list. An edit of `list` or
// `files` therefore needs a new fetch, mostly StartAgain and then SignIn, before the checks can
// see it.
TEST_F(EventPlayer, AnEventRunsPaysAndEnds) {
  SchedulePinatas("pinatas-1", 2);
  Start();
  SignIn();
  ASSERT_TRUE(Pinatas().IsAvailable());
  EXPECT_EQ(Pinatas().saveData.numJoinEvent, 1);

  WinLevels(3);
  GameData::I->SetMaxLevelPlayed(GameData::I->MaxLevelPlayed());  // written again: nothing was won
  EXPECT_EQ(Pinatas().candy(), 3);
  int coins = GameData::I->Coin();
  // Three wins lie between the first gift, at 2, and the next ones, at 4, so one gift is ready.
  // Claiming takes no candies away.
  EXPECT_EQ(Pinatas().ClaimReady().infos.size(), 1u);
  EXPECT_TRUE(Pinatas().ClaimReady().IsEmpty()) << "a second tap";
  EXPECT_EQ(GameData::I->Coin(), coins + 50);

  // Without a network it goes on after a start, and ends in time.
  Http::SetOffline(true);
  StartAgain();
  EXPECT_TRUE(Pinatas().IsAvailable());
  EXPECT_EQ(Pinatas().candy(), 3);
  EXPECT_EQ(Pinatas().saveData.numJoinEvent, 1);
  TimeOnline::UpdateServerTime(list.data[0].toDate + 1);
  Bed::Run(1.5);
  EXPECT_FALSE(Pinatas().IsAvailable());
  WinLevels(1);
  EXPECT_EQ(Pinatas().candy(), 3);
}

TEST_F(EventPlayer, WhatTheServerTakesOffEndsAndMayReturn) {
  SchedulePinatas("pinatas-1", 5);
  Start();
  SignIn();
  WinLevels(2);
  std::vector<DynamicEventInfo> listed = std::exchange(list.data, {});
  StartAgain();
  SignIn();
  EXPECT_FALSE(Pinatas().IsAvailable());
  Http::SetOffline(true);
  StartAgain();
  EXPECT_FALSE(Pinatas().IsAvailable()) << "nor without a network";
  Http::SetOffline(false);
  // The event returns under its old id, so its saved 2 candies are the player's again.
  list.data = listed;
  StartAgain();
  SignIn();
  EXPECT_TRUE(Pinatas().IsAvailable());
  EXPECT_EQ(Pinatas().candy(), 2);
}

TEST_F(EventPlayer, AGiftOnTheDayOffTakesNoCandyAlong) {
  SchedulePinatas("pinatas-1", 5);
  Start();
  StartAgain();  // claims save: records of a first start are not all registered here
  SignIn();
  WinLevels(3);
  TimeOnline::UpdateServerTime(now + 6 * DAY);
  Bed::Run(2);
  ASSERT_FALSE(Pinatas().IsAvailable());
  EXPECT_FALSE(Pinatas().ClaimReady().IsEmpty());
  Save();
  now += 7 * DAY;
  list.data.clear();
  SchedulePinatas("pinatas-2", 5);
  StartAgain();
  SignIn();
  ASSERT_TRUE(Pinatas().IsAvailable());
  EXPECT_EQ(Pinatas().candy(), 3);
  EXPECT_TRUE(Pinatas().GetClaimed(0));
  // The fourth win reaches both gifts that cost 4. The one at 2 was claimed after the last event's
  // end and isn't given twice.
  WinLevels(1);
  EXPECT_EQ(Pinatas().ClaimReady().infos.size(), 2u);
}

// The candies go on into the next window, whose table has fewer gifts, and earlier ones.
TEST_F(EventPlayer, AShorterTableOpensItsOwnGifts) {
  const std::string columns = "requireToken,hookPoint,rewardType,amount,addType\n\n";
  files.Set("pinatas.csv", columns + "4,0.5,Coin,50,Item\n6,1,Coin,70,Item\n");
  SchedulePinatas("pinatas-1", 5);
  Start();
  SignIn();
  WinLevels(3);
  Save();
  now += 7 * DAY;
  list.data.clear();
  // Three candies reached nothing in the old table, where the first gift costs 4. Here they are
  // enough for the only one.
  files.Set("pinatas.csv", columns + "3,1,Coin,50,Item\n");
  SchedulePinatas("pinatas-2", 5);
  StartAgain();
  SignIn();
  EXPECT_EQ(Pinatas().candy(), 3);
  EXPECT_EQ(Pinatas().GetClaimableRewardCount(), 1);
}

TEST_F(EventPlayer, EachWindowIsAnEventOfItsOwn) {
  DynamicEventInfo& daily = SchedulePinatas("daily", 30);
  daily.timeMode = 2;
  daily.timeInfo = {daily.fromDate, DAY, 0};
  Start();
  SignIn();
  EXPECT_EQ(Pinatas().CurrentEventId(), "daily___DAILY_20250312");
  WinLevels(4);
  std::vector<PrimitiveRewardInfo> claimed = Pinatas().ClaimReady().infos;
  // Four wins reach all three rows, but the two of coins come as one entry, 50 + 70 = 120, beside
  // the bomb.
  ASSERT_EQ(claimed.size(), 2u);
  EXPECT_EQ(claimed[0].Amount, 120) << "the coins of both gifts";
  EXPECT_FALSE(Pinatas().IsAvailable()) << "all gifts are taken";

  // Just before midnight; the 20 seconds carry the running game into the second window, which
  // begins with no candies now that the first one's gifts are all taken.
  TimeOnline::UpdateServerTime(daily.fromDate + DAY - 1);
  Bed::Run(20);
  EXPECT_EQ(Pinatas().CurrentEventId(), "daily___DAILY_20250313") << "it begins while the game runs";
  EXPECT_TRUE(Pinatas().IsAvailable());
  EXPECT_EQ(Pinatas().candy(), 0);
  EXPECT_EQ(Pinatas().saveData.numJoinEvent, 2);

  // Without a network nobody knows the day for sure: what the player has goes on.
  WinLevels(1);
  Http::SetOffline(true);
  StartAgain();
  // By this clock the second window ended 5 seconds ago, while the daily event as a whole has
  // weeks left.
  TimeOnline::UpdateServerTime(daily.fromDate + 2 * DAY + 5);
  Bed::Run(2);
  EXPECT_TRUE(Pinatas().IsAvailable());
  EXPECT_EQ(Pinatas().candy(), 1);
  EXPECT_GT(Pinatas().GetRemainTime(), 0);
}

TEST_F(EventPlayer, WaitsForThePlayersLevel) {
  SchedulePinatas("pinatas-1", 2);
  Schedule("gates", "RemoteConfig", 900,
           {{{"Unlock_Level_Pinata", "13"},
             {"Unlock_Level_Pinatas", "13"},
             {"Cheat_ShowPack", "False"},
             {"Unlock_Level_TopRacer", "40"},
             {"Unlock_Notify_TopRacer", "20"},
             {"Unlock_Level_Teams", "soon"}}});
  // A value that can't be read is reported and leaves its own gate at the usual 21; the event's
  // other settings still count.
  ExpectError("Unlock_Level_Teams: Cannot parse [soon] to int");
  Start(11);
  SignIn();
  const RemoteGates& gates = EventRemoteConfigManager::I->saveData;
  EXPECT_EQ(gates.Unlock_Level_Pinata, 13);
  EXPECT_EQ(gates.Unlock_Level_TopRace, 40);
  EXPECT_EQ(gates.Unlock_Level_Teams, 21);
  EXPECT_FALSE(gates.Cheat_ShowPack);
  EXPECT_EQ(EventRemoteConfigManager::I->GetEventUnlockLevel(eDynamicEventType::TopRacer), 40)
      << "when its button shows opens nothing";

  EXPECT_EQ(Pinatas().EventStatus(), eEventStatus::New);
  // One win makes 12 levels played, so the next to play is 13, and the gate opens.
  WinLevels(1);
  Bed::Run(1);
  EXPECT_TRUE(Pinatas().IsAvailable());

  // The gates were scheduled last, so back() is that event. A setting it no longer names returns
  // to its usual value, here from 40 to 51, and doesn't keep the last one heard.
  list.data.back().info.keys = {{"Unlock_Level_Pinata", "13"}};
  StartAgain();
  SignIn();
  EXPECT_EQ(EventRemoteConfigManager::I->saveData.Unlock_Level_TopRace, 51) << "the server doesn't name it any more";
  EXPECT_TRUE(EventRemoteConfigManager::I->saveData.Cheat_ShowPack);
}

// A player who has taken part stays in, and keeps the prizes.
TEST_F(EventPlayer, ARaisedGateIsForNewcomers) {
  // The id comes from the day: planned again on the same day it is the same event behind another
  // gate, a week later it is a new one.
  auto plan = [this](const char* gate) {
    list.data.clear();
    Schedule("gates", "RemoteConfig", 900, {{{"Unlock_Level_Pinata", gate}, {"Unlock_Level_Pinatas", gate}}});
    SchedulePinatas("pinatas-" + std::to_string(now / DAY), 5);
  };
  plan("13");
  Start(20);
  SignIn();
  int coins = GameData::I->Coin();
  // The first round has 1 candy and stays in the same event, so nothing is paid. In the second,
  // another win reaches the gift at 2, and when the next week's event takes over, its 50 coins
  // come without a claim.
  for (int days : {0, 7}) {
    WinLevels(1);
    now += days * DAY;
    plan("60");
    StartAgain();
    SignIn();
    EXPECT_TRUE(Pinatas().IsAvailable()) << days;
    EXPECT_EQ(GameData::I->Coin(), days > 0 ? coins + 50 : coins) << "what he has reached is paid as its week ends";
  }
  // The copy of an older game is another progress.
  GameData::I->SetMaxLevelPlayed(5);
  // Level 5 is below the gate of 60, and having taken part no longer helps once the progress has
  // gone back.
  Pinatas().CheckSyncData();
  EXPECT_FALSE(Pinatas().IsAvailable());
}

TEST_F(EventPlayer, AFileThatFailsIsAskedForAgain) {
  SchedulePinatas("pinatas-1", 5);
  std::string table = files.Get("pinatas.csv");
  files.Remove("pinatas.csv");
  Start();
  SignIn();
  EXPECT_EQ(Pinatas().EventStatus(), eEventStatus::Error);
  files.Set("pinatas.csv", table);
  Http::SetOffline(true);
  Bed::Run(2);
  Http::SetOffline(false);
  Bed::Run(2);
  EXPECT_TRUE(Pinatas().IsAvailable()) << "the network has returned";

  // A newer table that can't be had leaves the old one in use, also when a hotel's log-in page comes in its place.
  list.data[0].ver = 2;
  // By its shape the page passes for CSV, with a header, a remarks line and a row. It has to be
  // turned down because it names no column of the table.
  files.Set("pinatas.csv", "<html>\n<body>\nPlease sign in,1\n");
  StartAgain();
  SignIn();
  EXPECT_TRUE(Pinatas().IsAvailable());
  EXPECT_EQ(Pinatas().listConfig.size(), 3u);
  // This is still version 2. Had the page been stored as that version, this table would not be
  // asked for.
  files.Set("pinatas.csv", "requireToken,hookPoint,rewardType,amount,addType\n\n1,1,Coin,1,Item\n");
  StartAgain();
  SignIn();
  EXPECT_EQ(Pinatas().listConfig.size(), 1u);
  asked.clear();
  StartAgain();
  SignIn();
  for (const std::string& address : asked) EXPECT_FALSE(address.ends_with("pinatas.csv")) << "the table is here";
}

TEST_F(EventPlayer, AGiftThatIsReachedStaysSoWhateverItCostsNow) {
  SchedulePinatas("pinatas-1", 5);
  Start();
  SignIn();
  WinLevels(2);
  list.data[0].ver = 2;
  files.Set("pinatas.csv", "requireToken,hookPoint,rewardType,amount,addType\n\n3,0.5,Coin,60,Item\n5,1,Coin,70,Item\n");
  StartAgain();
  SignIn();
  ASSERT_EQ(Pinatas().listConfig[0].requireToken, 3);
  // Two candies are short of the new price of 3. The gift is paid because it was reached at the
  // old price of 2, and it pays the new amount.
  std::vector<PrimitiveRewardInfo> gift = Pinatas().ClaimReady().infos;
  ASSERT_EQ(gift.size(), 1u);
  EXPECT_EQ(gift[0].Amount, 60);
  EXPECT_EQ(Pinatas().GetHasCandy(), 3) << "the next one is as dear as the table says";
}

// The list is fetched anew while the player is in a level, and names another table.
TEST_F(EventPlayer, AnEditKeepsNoWinAway) {
  SchedulePinatas("pinatas-1", 5);
  Start();
  SignIn();
  WinLevels(1);
  list.data[0].ver = 2;
  files.Set("pinatas.csv", "requireToken,hookPoint,rewardType,amount,addType\n\n1,1,Coin,1,Item\n");
  // The first two requests for the new table fail, so the event has to last through a wait for it.
  refusals = 2;
  DynamicEventManager::I->RestartDynamicEvent();
  DynamicEventManager::I->UpdateDynamicEvent();
  // Also stops when the event drops out, so that the check of IsAvailable below fails at once and
  // not after 30 seconds.
  Bed::Until([] { return !Pinatas().IsAvailable() || Pinatas().listConfig.size() == 1; }, 30, "the new table");
  Bed::Run(1);
  EXPECT_TRUE(Pinatas().IsAvailable());
  EXPECT_EQ(Pinatas().EventInfo->ver, 2);
  EXPECT_EQ(Pinatas().candy(), 1);
}

TEST_F(EventPlayer, ABrokenTableIsFetchedAnew) {
  Start();
  StartAgain();
  for (const char* damage : {"a bit", "half", "all", "rows", "page"}) {
    std::string id = "torn by " + std::string(damage);
    list.data.clear();
    SchedulePinatas(id, 5);
    StartAgain();
    SignIn();
    ASSERT_TRUE(Pinatas().IsAvailable());
    WinLevels(2);
    // The rounds share one save and candies can come along from the event before, so the number is
    // read, not assumed.
    int candy = Pinatas().candy();
    Save();
    std::string table = Files::DataFolder() + "DynamicEvents/Pinatas/" + Encoding::ForUrl(id + "_ConfigURL");
    std::string bytes = Files::Read(table).value();
    // The first three kinds damage the sealed bytes. The last two are sealed anew, so only their
    // content shows that they are of no use: no rows, or a row without a known column.
    if (damage == std::string("a bit")) bytes[bytes.size() / 2] ^= 4;
    if (damage == std::string("half")) bytes.resize(bytes.size() / 2);
    if (damage == std::string("all")) bytes.assign(bytes.size(), '\0');
    if (damage == std::string("rows")) bytes = SavedRecords::Seal("requireToken,hookPoint\n\n");  // whole, and of no use
    if (damage == std::string("page")) bytes = SavedRecords::Seal("null,x\n\n1,1\n");
    EXPECT_TRUE(Files::Write(table, bytes));
    asked.clear();
    StartAgain();
    SignIn();
    Bed::Run(2);
    EXPECT_TRUE(Pinatas().IsAvailable()) << damage;
    EXPECT_EQ(Pinatas().listConfig.size(), 3u) << damage;
    EXPECT_EQ(Pinatas().candy(), candy) << damage;
    // Exactly one request: the damaged table is fetched anew, and the good copy is then kept.
    EXPECT_EQ(std::ranges::count_if(asked, [](auto& address) { return address.ends_with("pinatas.csv"); }), 1) << damage;
  }
}

TEST_F(EventPlayer, ASecondTryBringsTheFile) {
  SchedulePinatas("pinatas-1", 5);
  refusals = 3;  // the first request with its repetitions
  Start();
  SignIn();
  EXPECT_TRUE(Pinatas().IsAvailable());
  WinLevels(1);
  EXPECT_EQ(Pinatas().candy(), 1);
}

TEST_F(EventPlayer, OneEventOfEachKindIsChosen) {
  SchedulePinatas("old", 5).lastupdate = 100;
  SchedulePinatas("new", 5).lastupdate = 200;
  SchedulePinatas("trial", 5).tags = {"t"};
  list.tags = {{"t", "abtest", "active", {{{"group", "b"}}}}};
  GameRemoteConfig::CanUpdateGameParams = true;
  Start();
  SignIn();
  EXPECT_EQ(Pinatas().CurrentEventId(), "new") << "the player is not in the group of the trial";
  // A trial that names no group is open to this player, and the tagged event then goes before the
  // plain one with the later update.
  list.tags[0].info.keys.clear();
  StartAgain();
  SignIn();
  EXPECT_EQ(Pinatas().CurrentEventId(), "trial");
  list.tags[0].type = "betatest";
  StartAgain();
  SignIn();
  EXPECT_EQ(Pinatas().CurrentEventId(), "new") << "the player is no tester";
}

TEST_F(EventPlayer, EachEventBeginsWithTheUsualSettings) {
  Start();
  EventLavaQuestManager& quest = *EventLavaQuestManager::I;
  auto coinsOf = [&](const std::string& id, const DynamicEventKeys& keys) {
    quest.ApplyEventInfo(Schedule(id, "SpaceQuest", 5, keys), false);
    quest.HandleIfNewEvent();
    EXPECT_TRUE(quest.TakeSettings());
    // Joins a plain setting and an address into one text. A missing address adds nothing, so
    // "1600" alone shows that neither value of space-1 is left.
    return quest.KeyDict.Get("reward_amount") + quest.KeyUrlDict.Get("ratioWin");
  };
  EXPECT_EQ(coinsOf("space-1", {{{"reward_amount", "2600"}, {"ratioWin", "/space.csv"}}}), "2600/space.csv");
  EXPECT_EQ(coinsOf("space-2", {}), "1600");
}

// One mark tells it by now. In the records of older games these two have another one for it.
TEST_F(EventPlayer, WhatHeHasSeenBeforeAnUpdateIsNoNews) {
  Start();
  // The two old marks have opposite senses: true means seen for alreadyShowPopup, but not yet seen
  // for canShowPopup.
  const struct {
    eDynamicEventType type;
    std::string mark;
    bool isSeen;
  } cases[] = {{eDynamicEventType::Challenge, "alreadyShowPopup\":false", false},
               {eDynamicEventType::Challenge, "alreadyShowPopup\":true", true},
               {eDynamicEventType::Streak, "canShowPopup\":true", false},
               {eDynamicEventType::Streak, "canShowPopup\":false", true}};
  for (const auto& [type, mark, isSeen] : cases) {
    BaseDynamicEvent& event = *BaseDynamicEvent::Find(type);
    // Puts the old mark right behind the opening brace, with the quote that the cases leave out,
    // so the record keeps its other fields and still parses.
    event.SetData(event.GetData().insert(1, "\"" + mark + ","));
    EXPECT_EQ(event.HasShownNotify(), isSeen) << mark;
  }
}
