// An event stays whole while its tables change: what the player has of it goes on until the new ones are here.
#include "engine/core/Text.h"
#include "events/arena/EventArcheryArenaManager.h"
#include "events/winstreak/EventWinStreakManager.h"
#include "liveops/EventFixture.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/DynamicEventConfigHandler.h"
#include "menus/widgets/GlobalInfo.h"
#include "offers/progress/OfferProgressPackManager.h"
#include "offers/promotion/OfferPromotionManager.h"
#include "offers/sevendays/Offer7DaysPackManger.h"

// Plays a week with an arena, a ladder and piñatas, changes the calendar's lines and the tables
// under the running events, and checks what the player keeps. The constructor brings the player to
// three won levels and a ladder score of 3. A test then edits list.data or files, moves now, and
// calls StartAgain and then SignIn, like a player who opens the game again; Bed::Run gives delayed
// answers and repeated requests the time to come in. Look listens throughout the tests, so a
// change that is announced half done fails the test that caused it.
struct WholeEvent : EventPlayer {
  WholeEvent() {
    ServeTables({"arena", "arena_bots"});
    // A score of 3 reaches A and B but not C, which needs 9. That leaves two rewards to claim, of
    // 10 and 20 coins, and the counts and sums in the tests rest on them.
    files.Set("ladder.csv",
              "content,levelRequired,rewardType,amount,addType\n\nA,1,Coin,10,Item\nB,2,Coin,20,Item\nC,9,Coin,40,Item\n");
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
    Plan("1");
    Start();
    StartAgain();
    SignIn();
    WinLevels(3);
    Ladder().AddScore(3);
    // Added last, so the changes during this set-up are not looked at.
    BaseDynamicEvent::OnAvailableChanged.Add(&Look);
  }
  // A week with an arena, a ladder and a piñata.
  void Plan(const std::string& number) {
    // Replaces the whole calendar. The order counts: tests reach the arena as list.data[0] and the
    // piñatas as list.data.back(). The number makes the ids, so "2" after "1" gives new windows,
    // while the same number again means the same ones with other dates.
    list.data.clear();
    Schedule("arena-" + number, "ArcheryArena", 7,
             {{{"ConfigRewardURL", "https://files/arena.csv"}, {"ConfigBotURL", "https://files/arena_bots.csv"}}});
    Schedule("ladder-" + number, "WinStreak", 7, {{{"ConfigURL", "https://files/ladder.csv"}}});
    SchedulePinatas("pinatas-" + number, 7);
  }
  // Code that hears of a change finds record, description and tables of one and the same window.
  static void Look(eDynamicEventType type, bool isAvailable) {
    const BaseDynamicEvent& event = *BaseDynamicEvent::Find(type);
    EXPECT_EQ(event.CurrentEventId(), event.EventInfo->id);
    EXPECT_NE(event.EventStatus(), eEventStatus::New);
    EXPECT_EQ(event.IsAvailable(), isAvailable);
  }
  static EventArcheryArenaManager& Arena() { return *EventArcheryArenaManager::I; }
  static EventWinStreakManager& Ladder() { return *EventWinStreakManager::I; }
};

TEST_F(WholeEvent, AnEditFindsItRunning) {
  // A raised ver makes the game ask for the tables again, also where the file itself is unchanged.
  for (DynamicEventInfo& line : list.data) line.ver = 2;
  files.Set("pinatas.csv", "requireToken,hookPoint,rewardType,amount,addType\n\n9,1,Coin,1,Item\n");
  // Answers now take 3 seconds, so the checks right after SignIn see the events with their old
  // tables. The Run(4) further down outlasts the delay.
  wait = 3;
  StartAgain();
  SignIn();
  ASSERT_EQ(Pinatas().EventInfo->ver, 1);
  for (eDynamicEventType type : {eDynamicEventType::ArcheryArena, eDynamicEventType::WinStreak, eDynamicEventType::Pinatas})
    EXPECT_TRUE(BaseDynamicEvent::Find(type)->IsAvailable());
  EXPECT_FALSE(Arena().HasResult());
  EXPECT_TRUE(Arena().Claim(Arena().CurrentEventId()).IsEmpty()) << "its week is not over";
  // Won while the new tables are on their way. It has to survive the switch: 3 + 1 gives the 4
  // candies and the streak of 4 below.
  WinLevels(1);
  Bed::Run(4);
  EXPECT_EQ(Pinatas().EventInfo->ver, 2);
  EXPECT_EQ(Pinatas().listConfig.size(), 1u);
  EXPECT_EQ(Pinatas().candy(), 4);
  EXPECT_TRUE(Arena().IsAvailable());
  EXPECT_EQ(Arena().WinStreak(), 4);
  EXPECT_EQ(Ladder().GetClaimableRewardCount(), 2);
}

// The file that says which tables hold comes last.
TEST_F(WholeEvent, AGameKilledOnTheWayHasTheLastTables) {
  // Read before the edit, while this file still names the old tables.
  std::string path = Files::DataFolder() + "DynamicEvents/Pinatas/_ConfigStatusV2", before = Files::Read(path).value();
  std::string last = std::exchange(files["pinatas.csv"], "requireToken,hookPoint,rewardType,amount,addType\n\n9,1,Coin,1,Item\n");
  for (DynamicEventInfo& line : list.data) line.ver = 2;
  StartAgain();
  SignIn();
  ASSERT_EQ(Pinatas().listConfig.size(), 1u);
  // A handler made anew for each call, in place of the shared one, so the answer comes from what
  // is stored, as after a start.
  auto stored = [] { return DynamicEventConfigHandler().LoadConfigData(eDynamicEventType::Pinatas, "pinatas-1", "ConfigURL"); };
  EXPECT_EQ(stored(), files["pinatas.csv"]);
  // With the old status file back, the folder looks as if the game had died after saving the new
  // table but before saying that it holds. The old text can only be read again if the new one was
  // not written over it.
  EXPECT_TRUE(Files::Write(path, before));
  EXPECT_EQ(stored(), last);
}

TEST_F(WholeEvent, TheLastWindowStandsUntilTheNextIsHere) {
  // The first pass gets its new tables late, the second is refused them until refusals is back at
  // 0. The second also starts from what the first has left, which is why the loop ends with three
  // wins and a ladder score of 3.
  for (bool isRefused : {false, true}) {
    std::string last = Arena().CurrentEventId();
    int joined = Arena().saveData.numJoinEvent;
    now += 7 * DAY;
    Plan(isRefused ? "3" : "2");
    wait = 3;
    refusals = isRefused ? 1000 : 0;
    StartAgain();
    SignIn();
    // The calendar already names the next window, but without its tables the last one stays: its
    // result stands and its rewards can still be claimed.
    EXPECT_EQ(Arena().CurrentEventId(), last);
    EXPECT_TRUE(Arena().HasResult());
    EXPECT_EQ(Ladder().GetClaimableRewardCount(), 2);
    int coins = GameData::I->Coin();
    EXPECT_FALSE(Ladder().Claim("A").IsEmpty());
    EXPECT_EQ(GameData::I->Coin(), coins + 10);
    Bed::Run(4);
    if (isRefused) {
      EXPECT_EQ(Arena().CurrentEventId(), last) << "the line has failed";
      refusals = 0;
      // Time for the game to ask again by itself, without another start or sign-in.
      Bed::Run(20);
    }
    EXPECT_NE(Arena().CurrentEventId(), last);
    EXPECT_TRUE(Arena().IsAvailable());
    EXPECT_EQ(Arena().Score(), 0);
    EXPECT_EQ(Arena().saveData.numJoinEvent, joined + 1);
    EXPECT_TRUE(Arena().Claim(last).IsEmpty()) << "that was paid";
    EXPECT_TRUE(Arena().IsAvailable()) << "and this one has not ended by it";
    EXPECT_EQ(Ladder().GetClaimableRewardCount(), 0);
    // A's 10 coins were claimed by hand, B's 20 come with the change of windows, together 30. It
    // is a lower bound because the arena's result is paid too and may add coins.
    EXPECT_GE(GameData::I->Coin(), coins + 30);
    WinLevels(3);
    Ladder().AddScore(3);
  }
}

// A line that is taken out pauses its event, and one that is edited ends with its line.
TEST_F(WholeEvent, TakenOutIsPaused) {
  // Brings the bots up to the present time before adding up the list, so a growing sum shows that
  // the arena is running and a steady one that it is paused.
  auto others = [] {
    Arena().UpdateBotScore();
    int points = 0;
    for (const BotPlayerData& player : Arena().ListPlayers()) points += player.Score;
    return points;
  };
  now += DAY;
  TimeOnline::UpdateServerTime(now);
  Arena().UpdateCurrentPlayerScore();
  int before = others();
  std::vector<DynamicEventInfo> lines = std::exchange(list.data, {});
  StartAgain();
  SignIn();
  // Taken again once the line is gone, as this is the sum at which the pause begins.
  before = others();
  EXPECT_TRUE(Arena().Claim(Arena().CurrentEventId()).IsEmpty());
  // A and B are both coins and come as one entry. Nothing is left to claim afterwards, though the
  // score of 3 stays.
  EXPECT_EQ(Ladder().ClaimRest().infos.size(), 1u);

  // Two more days pass in each round. In the first the line is back and the event goes on; in the
  // second it is still missing, and the loop ends there with an empty calendar.
  for (bool returns : {true, false}) {
    now += 2 * DAY;
    if (returns) list.data = lines;
    StartAgain();
    SignIn();
    EXPECT_NEAR(others(), before, 5) << "nobody has played on";
    EXPECT_EQ(Arena().IsAvailable(), returns);
    EXPECT_FALSE(Arena().HasResult());
    if (!returns) break;
    EXPECT_TRUE(Ladder().IsAvailable()) << "only what he has claimed is gone";
    EXPECT_EQ(Ladder().GetClaimableRewardCount(), 0);
    EXPECT_EQ(Ladder().score(), 3);
    list.data.clear();
    StartAgain();
    SignIn();
    before = others();
  }
  // The pause began on day 1 and the rounds led to day 5, so this is day 12, past the end that was
  // planned for day 7. The result is there although no line names the event.
  now += 7 * DAY;
  StartAgain();
  SignIn();
  EXPECT_TRUE(Arena().HasResult()) << "places are paid at the planned end";
  EXPECT_EQ(others(), before);
}

TEST_F(WholeEvent, AShorterLineEndsIt) {
  now += 2 * DAY;
  for (DynamicEventInfo& line : list.data) line.toDate = now - 3600, line.ver = 2;
  StartAgain();
  SignIn();
  EXPECT_FALSE(Arena().IsAvailable());
  EXPECT_TRUE(Arena().HasResult());
}

// The server names the last window of a line for as long as there is no other.
TEST_F(WholeEvent, AShorterLineEndsItAlsoForWhoWasAway) {
  // Copied first, because Plan empties the list.
  std::vector<DynamicEventInfo> last = list.data;
  now += 3 * DAY;
  // On day 3 the line says that it ended on day 1. The player was away when it was shortened, and
  // ver stays as it was: the dates count by themselves.
  for (DynamicEventInfo& line : last) line.toDate = now - 2 * DAY;
  Plan("next");
  // The next window is 25 days off, so it can't take the place of the old one yet.
  for (DynamicEventInfo& line : list.data) line.fromDate += 25 * DAY, line.toDate += 25 * DAY;
  std::ranges::copy(last, std::back_inserter(list.data));
  StartAgain();
  SignIn();
  EXPECT_FALSE(Arena().IsAvailable());
  EXPECT_TRUE(Arena().HasResult());
  // Only the old lines move, to an end tomorrow; the later ones already end after that.
  for (DynamicEventInfo& line : list.data) line.toDate = std::max(line.toDate, now + DAY);
  StartAgain();
  SignIn();
  EXPECT_TRUE(Arena().IsAvailable()) << "made longer, it goes on";
}

// The calendar has the event's line, but with other windows than the player's, or the player's is still to come.
TEST_F(WholeEvent, AMistakenFirstDayCostsNothing) {
  const std::vector<DynamicEventInfo> lines = list.data;
  now += DAY;
  // First a window with another id that begins in 10 days, then the player's own id with its start
  // moved 2 days ahead. Neither may run, end or pay the event that the player has.
  for (auto [number, days] : {std::pair("20250322", 10), {"1", 2}}) {
    Plan(number);
    for (DynamicEventInfo& line : list.data) line.fromDate += days * DAY, line.toDate += days * DAY;
    StartAgain();
    SignIn();
    EXPECT_FALSE(Arena().IsAvailable());
    EXPECT_FALSE(Arena().HasResult());
    EXPECT_TRUE(Arena().Claim(Arena().CurrentEventId()).IsEmpty());
    list.data = lines;
    StartAgain();
    SignIn();
    EXPECT_TRUE(Arena().IsAvailable());
    EXPECT_EQ(Arena().WinStreak(), 3);
  }
  // It is day 1 and the week now begins on day 2, so the event waits for one day.
  for (DynamicEventInfo& line : list.data) line.fromDate += 2 * DAY;
  StartAgain();
  SignIn();
  EXPECT_FALSE(Arena().IsAvailable());
  // Only the clock moves here, with no new start and no new line.
  TimeOnline::UpdateServerTime(now + DAY);
  Bed::Run(20);
  EXPECT_TRUE(Arena().IsAvailable()) << "nobody mends it, and it goes on when its day has come";
  EXPECT_EQ(Arena().WinStreak(), 3);
}

// The next week's tables are saved before the player has claimed what was won in the last one.
TEST_F(WholeEvent, WhatIsOverKeepsItsTables) {
  now += 8 * DAY;
  files.Set("other.csv", "requireToken,hookPoint,rewardType,amount,addType\n\n1,1,Coin,1,Item\n");
  // The last line is that of the piñatas. It stays a reference into the list, so the later change
  // of toDate reaches the calendar too.
  DynamicEventInfo& line = list.data.back();
  line.ver = 2;
  line.info.keys[0].val = "https://files/other.csv";
  // A start with the network, one without and one with it again: the new table may be saved by the
  // first, but what was won must still be counted by the old three rows.
  for (bool isOnline : {true, false, true}) {
    Http::SetOffline(!isOnline);
    StartAgain();
    if (isOnline) SignIn();
    EXPECT_EQ(Pinatas().listConfig.size(), 3u);
  }
  int coins = GameData::I->Coin();
  Pinatas().ClaimReady();
  EXPECT_EQ(GameData::I->Coin(), coins + 50);
  // The end moves from day 7 to day 14 while it is day 8. The window is open again, and only now
  // does the new table hold.
  line.toDate += 7 * DAY;
  StartAgain();
  SignIn();
  EXPECT_EQ(Pinatas().listConfig.size(), 1u) << "it goes on";
}

TEST_F(WholeEvent, WhatIsPaidForComesAsItWasSold) {
  using enum eDynamicEventType;
  const std::map<eDynamicEventType, std::string> offers = {
      {Offer7DaysPack, "sevendays"}, {OfferProgress, "progress"}, {PromotionPack, "promotion"}};
  ServeTables({"sevendays", "progress", "promotion"});
  GameData::I->SetMaxLevelPlayed(100);
  for (const auto& [type, table] : offers) Schedule(table, NameOf(type), 7, {{{"ConfigURL", "https://files/" + table + ".csv"}}});
  StartAgain();
  SignIn();
  // Each offer marks in its own field that it was paid for, so all three are set by hand and then
  // reported as changed.
  auto setPaid = [&](bool isPaid) {
    Offer7DaysPackManger::I->saveData.offerType = isPaid ? eOffer7DaysType::Cute : eOffer7DaysType::None;
    OfferProgressPackManager::I->saveData.checkClaimedPack.isClaimed = isPaid;
    OfferPromotionManager::I->saveData.areGiftsOpen = isPaid;
    for (const auto& [type, table] : offers) BaseDynamicEvent::Find(type)->SetDataChanged();
  };
  // The server's tables now give bombs for coins, while Table still returns what was sold.
  for (const auto& [type, table] : offers) files.Set(table + ".csv", Text::Replace(Table(table), "Coin,", "Bomb,"));
  // The order matters: the pass without a payment comes last, because it takes the new tables and
  // the two before it need the old ones still in place.
  for (const char* when : {"while they are on their way", "before", ""}) {
    bool isPaid = *when;
    setPaid(std::string(when) == "before");
    for (DynamicEventInfo& line : list.data) line.ver++;
    wait = 3;
    StartAgain();
    SignIn();
    // In the first pass the payment falls between the request and its answer, so it has to be
    // looked at when the tables arrive and not only when they are asked for.
    setPaid(isPaid);
    Bed::Run(8);
    for (const auto& [type, table] : offers) {
      bool isSame = DynamicEventConfigHandler::I->LoadConfigData(type, table, "ConfigURL") == Table(table);
      EXPECT_EQ(isSame, isPaid) << table << ", paid " << when;
    }
  }
}

// Whoever has claimed all that a table has left has nothing to win until the other rows are back, and then the rest.
TEST_F(WholeEvent, ATableThatWasCutShortEndsNothing) {
  std::string whole = files.Get("pinatas.csv");
  Pinatas().ClaimReady();
  WinLevels(1);
  // The cut drops the row that needs 4 and all after it. The rows before it are claimed, so the
  // fourth win has nothing to reach until the whole table is back, and then exactly one reward.
  for (const std::string& table : {whole.substr(0, whole.find("4,1")), whole}) {
    files.Set("pinatas.csv", table);
    list.data.back().ver++;
    StartAgain();
    SignIn();
    EXPECT_EQ(Pinatas().IsAvailable(), table == whole);
    EXPECT_EQ(Pinatas().GetClaimableRewardCount(), table == whole);
  }
}

// A set of tables takes the place of the last one as a whole, or not at all.
TEST_F(WholeEvent, HalfASetChangesNothing) {
  auto rewards = [] {
    return DynamicEventConfigHandler::I->LoadConfigData(eDynamicEventType::ArcheryArena, "arena-1", "ConfigRewardURL").value();
  };
  std::string last = rewards(), bots = files.Get("arena_bots.csv");
  // A good table with one more row. It must be held back all the same, because its partner, the
  // bots' table, is answered with a web page.
  files.Set("arena.csv", last + "60,Coin,1,Item\n");
  files.Set("arena_bots.csv", "<html>\n<body>\nPlease sign in,1\n");
  list.data[0].ver = 2;
  StartAgain();
  SignIn();
  EXPECT_EQ(rewards(), last);
  EXPECT_EQ(Arena().EventInfo->ver, 1);
  EXPECT_TRUE(Arena().IsAvailable());
  files.Set("arena_bots.csv", bots);
  // ver stayed at 1, so the set still counts as missing and is asked for again without a new
  // start.
  Bed::Run(20);
  EXPECT_NE(rewards(), last) << "it was asked for again";
  EXPECT_EQ(Arena().EventInfo->ver, 2);
}

// One that nobody could play with is refused, also by the next start; so is one with a cell that doesn't fit.
TEST_F(WholeEvent, ABrokenTableChangesNothing) {
  const std::string columns = "requireToken,hookPoint,rewardType,amount,addType\n\n";
  int version = 1;
  // Each edit also moves the end by a day, which tells apart the two halves of a line: its dates
  // are taken over even where its table is refused.
  auto edit = [&](const std::string& table) {
    files.Set("pinatas.csv", table);
    list.data.back().ver = ++version;
    list.data.back().toDate += DAY;
    StartAgain();
    SignIn();
    EXPECT_EQ(Pinatas().EventInfo->toDate, list.data.back().toDate) << "its new days hold all the same";
  };
  // In turn: a column with a wrong name, semicolons for commas, no row at all, and an amount that
  // is no number. The three rows from before must outlast each of them.
  for (const std::string& table :
       {Text::Replace(columns, "Token", "Tokn") + "9,1,Coin,1,Item\n", Text::Replace(columns, ",", ";") + "9;1;Coin;1;Item\n",
        columns, columns + "9,1,Coin,many,Item\n"}) {
    edit(table);
    EXPECT_TRUE(Pinatas().IsAvailable()) << table;
    EXPECT_EQ(Pinatas().listConfig.size(), 3u) << table;
  }
}
