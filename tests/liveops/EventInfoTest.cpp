// When events run, for whom, and what their tables say.
#include <gtest/gtest.h>

#include "engine/core/DateTime.h"
#include "engine/data/Json.h"
#include "liveops/tables/DynamicEventConfigHandler.h"
#include "liveops/tables/RewardTable.h"
#include "liveops/tables/TableVersions.h"
#include "services/server/TimeOnline.h"
#include "support/Bed.h"
#include "support/Segments.h"

// Checks event dates, settings of groups, CSV tables and table versions directly, without a served
// list or an event manager. Loop builds the event for the date tests: `mode` picks how it repeats,
// `start`, `interval` and `wait` shape its windows, `from` and `to` bound the whole. Those tests
// set the server's time first, as the answers depend on the clock.
static DynamicEventInfo Loop(int mode, int64_t start, int64_t interval, int64_t wait, int64_t from, int64_t to) {
  DynamicEventInfo info;
  info.id = "spin";
  info.status = "Active";
  info.timeMode = mode;
  info.systemInfo.timeOpt = 1;
  info.fromDate = from;
  info.toDate = to;
  info.timeInfo = {start, interval, wait};
  return info;
}

TEST(EventInfo, WindowsOfEventsThatComeAgain) {
  Bed::Start();
  constexpr int64_t DAY = 86400, FROM = 1'700'006'400;  // a midnight
  // `start`, `to`, `now` and `from` count seconds from FROM, `next` from `now`. `from` is compared
  // only where `on` is true.
  struct Case {
    const char* what;
    int64_t start, interval, wait, to, now;
    bool on;
    int64_t from;  // of the current window, from FROM
    int64_t next;  // start of the next one, from now; 0: none
  };
  // A window holds its last second too, so back-to-back windows share one, which goes to the
  // earlier: at 3 * DAY the window from 2 * DAY is still on, and the next takes over 1 second
  // later. That is also the + 1 in the first case. With a pause nothing is shared, and the start
  // after 7 * DAY + 5 is at 14 * DAY. The last case lies some 691 million windows in, too many to
  // step through one by one.
  const Case cases[] = {
      {"the first window", 0, DAY, 0, 9 * DAY, 10, true, 0, DAY - 10 + 1},
      {"a start whole rounds before the event comes one round later", -DAY, DAY, 0, 9 * DAY, 10, false, 0, DAY - 10},
      {"a start just before the event", -1, DAY, 0, 9 * DAY, DAY, true, DAY - 1, DAY},
      {"the second of two windows belongs to the earlier", 0, DAY, 0, 9 * DAY, 3 * DAY, true, 2 * DAY, 1},
      {"a pause", 0, DAY, 6 * DAY, 20 * DAY, 2 * DAY, false, 0, 5 * DAY},
      {"after the pause", 0, DAY, 6 * DAY, 20 * DAY, 7 * DAY + 5, true, 7 * DAY, 7 * DAY - 5},
      {"a window that would outlast the event never opens", 0, DAY, 0, 3 * DAY - 1, 2 * DAY + 10, false, 0, 0},
      {"years of windows of a second", 0, 1, 0, 9000 * DAY, 8000 * DAY, true, 8000 * DAY - 1, 1},
  };
  for (const Case& test : cases) {
    TimeOnline::UpdateServerTime(FROM + test.now);
    DynamicEventInfo info = Loop(2, FROM + test.start, test.interval, test.wait, FROM, FROM + test.to);
    EXPECT_EQ(info.IsEventActive(), test.on) << test.what;
    EXPECT_EQ(info.SecondsToNextStart().value_or(0), test.next) << test.what;
    EXPECT_EQ(info.IdTimeMode(), "spin") << test.what;
    // Moves the event to its current window. From here on the id and the dates are those of the
    // window, so the plain id had to be checked before.
    info.SetTimeModeInfo();
    if (!test.on) continue;
    EXPECT_EQ(info.FromDate() - FROM, test.from) << test.what;
    EXPECT_EQ(info.ToDate(), info.FromDate() + test.interval) << test.what;
    EXPECT_EQ(DynamicEventInfo::IdTimeModeToNormalId(info.IdTimeMode()), "spin") << test.what;
  }
  DynamicEventInfo weekly = Loop(1, FROM, 7 * DAY, 0, FROM, FROM + 70 * DAY);
  TimeOnline::UpdateServerTime(FROM + 5);
  weekly.SetTimeModeInfo();
  EXPECT_EQ(weekly.IdTimeMode(), "spin___WEEKLY_20231115_20231122");
}

TEST(EventInfo, OneWindowOnThePlayersClock) {
  Bed::Start();
  TimeOnline::UpdateTimeZone("jp");
  DynamicEventInfo info = Loop(0, 0, 0, 0, 1'700'000'000, 1'700'100'000);
  info.timeInfo.reset();
  info.systemInfo = {1, 0};  // dates one hour later, read on the player's own clock
  int64_t zone = TimeOnline::WallClock() - TimeOnline::Now();
  ASSERT_NE(zone, 0);
  for (auto [now, on] : {std::pair(info.fromDate + 3600 - 1, false),
                         {info.fromDate + 3600, true},
                         {info.toDate + 3600, true},
                         {info.toDate + 3601, false}}) {
    // The wall clock is `zone` ahead of the server's, so taking that off makes the player's clock
    // read `now`.
    TimeOnline::UpdateServerTime(now - zone);
    EXPECT_EQ(info.IsApplyDate(), on) << now;
  }
  // How early its tables are fetched.
  for (auto [before, due] : {std::pair(8 * 86400, eTablesDue::No),
                             {3 * 86400, eTablesDue::Later},
                             {30 * 3600, eTablesDue::Soon},
                             {-10, eTablesDue::Soon},
                             {-300'000, eTablesDue::No}}) {
    TimeOnline::UpdateServerTime(info.FromDate() - zone - before);
    EXPECT_EQ(int(info.CanPreDownload()), int(due)) << before;
  }
  // Two zero dates mean no limits, not a moment in 1970.
  info.fromDate = info.toDate = 0;
  EXPECT_TRUE(info.IsApplyDate());
}

TEST(EventInfo, SettingsOfAGroupOfPlayers) {
  DynamicEventInfo info;
  info.eventMode = 1;
  info.segments = {{"Default", {{{"price", "1"}}}}, {"Heavy_Payer", {{{"price", "9"}, {"price", "8"}}}}};
  EXPECT_EQ(info.SetCurrentInfo(""), "Default");
  BeInSegment(USER_SEGMENT_TYPE::PAYMENT, "Heavy_Payer");
  EXPECT_EQ(info.SetCurrentInfo(""), "Heavy_Payer");
  EXPECT_EQ(info.CurInfo->GetValue("price"), "9");
  EXPECT_EQ(info.SetCurrentInfo("Gone"), "Default") << "the group in which the event was begun is no longer listed";
  // Without a Default there is nothing to fall back on: the player's own group, still listed,
  // doesn't stand in for the one that is gone.
  info.segments.erase(info.segments.begin());
  EXPECT_EQ(info.SetCurrentInfo("Gone"), "");
  EXPECT_FALSE(info.CurInfo);
}

// ---- Tables

ENUM(eFruit, None, Apple, Pear)
ENUM_NAMES(eFruit)
struct TestRow {
  FIELDS(TestRow)
  std::string name = "?";
  // The defaults differ from what an empty cell gives, so a row shows whether a cell was left
  // alone, 7, or read as nothing, 0.
  int count = 7;
  float part = 7;
  bool on = true;
  eFruit fruit = eFruit::Apple;
  Int2 range = {7, 7};
  std::vector<int> list;
  std::vector<eFruit> fruits;
  std::optional<eFruit> maybe = eFruit::Pear;
};
FIELDS_OF(TestRow, name, count, part, on, fruit, range, list, fruits, maybe)

TEST(EventTables, CellsBecomeFields) {
  struct Case {
    const char *names, *cells, *wanted;
  };
  // An empty number is 0, but one that can't be read, such as 1.5 for an int, leaves the 7. An
  // unknown fruit becomes None. A comma inside quotes belongs to the cell, so "1,500" is 1500, and
  // a single number fills both ends of a range.
  const Case cases[] = {
      {"NAME,Count,unknown", "a,-5,x", R"({"name":"a","count":-5)"},
      {"name,count", "\"a, \"\"b\"\"\",1.5", R"({"name":"a, \"b\"","count":7)"},
      {"name,count,part", "\"\",,0.5\r", R"({"name":"\"","count":0,"part":0.5)"},
      {"name,count,list", "a,\"1,500\",2", R"("count":1500)"},
      {"name,on,fruit", "a, TRUE ,plum", R"("on":true,"fruit":0)"},
      {"name,range,list", "a,1-3,1; 2 ;3", R"("range":{"x":1,"y":3},"list":[1,2,3])"},
      {"name,range,fruits,maybe", "a,5,pear;Apple,apple", R"("range":{"x":5,"y":5},"list":[],"fruits":[2,1],"maybe":1)"},
      {"name,maybe,on", "a,plum,", R"("on":false)"},
  };
  for (const Case& test : cases) {
    // The second line is for remarks and is skipped. A row with an empty first cell ends the
    // table, so `b` is not read and one row is left.
    std::string csv = std::string(test.names) + "\r\nremarks\r\n" + test.cells + "\n,end\nb,1\n";
    auto rows = DynamicEventConfigHandler::ConvertCsvToData<TestRow>(csv);
    ASSERT_EQ(rows.size(), 1u) << test.cells;
    EXPECT_NE(Json::Write(rows[0]).find(test.wanted), std::string::npos) << Json::Write(rows[0]);
  }
  EXPECT_TRUE(DynamicEventConfigHandler::ConvertCsvToData<TestRow>("name\nremarks").empty());
  // Unlike a bad count, a bad part in a list or a range fails the whole table. Each text goes into
  // both columns.
  for (const char* broken : {"1;x", "1-x"})
    EXPECT_THROW(DynamicEventConfigHandler::ConvertCsvToData<TestRow>("name,list,range\n\na," + std::string(broken) + "," + broken),
                 std::runtime_error);
}

// Whoever has paid for these rows keeps them, so that is all that a new version may do to them.
TEST(TableVersions, ANewVersionMayOnlyAdd) {
  const std::string names = "step,rewardType,amount,addType\n\n";
  const RewardTable last(names + "1,Coin,50,Item\n2,None,1,Item\n");
  struct Case {
    const char* rows;
    bool onlyAdds;
  };
  // A higher amount, a gift in place of None and a new step only add. A lower amount, another kind
  // of gift or a lost step takes something away.
  for (const Case& test : {Case{"1,Coin,50,Item\n2,None,1,Item\n", true},
                           {"1,Coin,60,Item\n2,Bomb,1,Item\n3,Bomb,1,Item\n", true},
                           {"1,Coin,40,Item\n2,Bomb,1,Item\n", false},
                           {"1,Bomb,50,Item\n2,None,1,Item\n", false},
                           {"2,None,1,Item\n", false}})
    EXPECT_EQ(TableVersions::OnlyAdds(RewardTable(names + test.rows), last), test.onlyAdds) << test.rows;
}
