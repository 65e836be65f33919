/*
 * Checks how home servers turn an edited events.json into the event windows games are told about.
 * The tests write calendar text to a copy of the content folder, create a guest through the
 * server's request handler and read /eventlist with the guest's token. Time is a variable the
 * tests move, so months pass without waiting. The first tests cover broken entries, a long run
 * through the real calendar and lines that share days. The later ones drive a one-line calendar
 * through a series of edits and follow window names, which depend on what was told before, so the
 * order of requests matters.
 */
#include <fstream>
#include <map>
#include <random>
#include <regex>
#include <set>

#include "edited/Content.h"
#include "server/ServerFixture.h"

// A line with a slip costs only itself. A file that can't be read is no empty calendar: the last good state stays, also over a restart.
// Without one the request fails, so that games keep what they have.
TEST(HomeServer, ASlipEndsNoOtherEvent) {
  namespace fs = std::filesystem;
  fs::path folder = CopyOfContent("slips"), store = folder / "server.db";
  std::ifstream file(folder / "events.json");
  std::string text(std::istreambuf_iterator<char>(file), {});
  // Each call builds a new server, so two calls with the same database act as a restart and share
  // only what was stored. A call with ":memory:" has no earlier state to fall back on.
  auto list = [&](const std::string& database) {
    HomeServer server({.store = database, .content = folder, .seed = 1});
    json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
    return json::parse(server.Handle({"GET", "/eventlist", "", guest["accessToken"], ""}).body);
  };
  auto count = [](const json& answer, const std::string& id) {
    return std::ranges::count_if(answer["data"], [&](const json& event) { return event["id"].get<std::string>().starts_with(id); });
  };
  // The search needs exactly this spacing in the calendar. If the text were not found, substr
  // would throw at npos and the test would fail rather than pass on an unchanged file.
  size_t at = text.find("\"id\": \"pinatas\"");
  // The text stays valid JSON here, with one entry spoilt. The stream is a temporary, closed at
  // the end of the statement, so the file is complete before a server reads it.
  std::ofstream(folder / "events.json") << text.substr(0, at) << "\"server\": \"yes\", " << text.substr(at);
  json one = list(store);
  EXPECT_EQ(count(one, "pinatas"), 0);
  EXPECT_GT(count(one, "race"), 0);
  std::ofstream(folder / "events.json") << std::regex_replace(text, std::regex("\"reward_amount\": \"2600\""),
                                                              "\"reward_amount\": \"2.600\"");
  EXPECT_EQ(count(list(":memory:"), "space"), 0);
  std::ofstream(folder / "events.json") << text;
  // This fills the store with the full calendar. It has to come before the file is broken and
  // removed below, because both of those answers are compared with it.
  json all = list(store);
  EXPECT_GT(count(all, "pinatas"), 0);
  // Skipping five characters cuts out "id": and leaves a name without its colon, so the file as a
  // whole no longer parses, unlike the single bad entries above.
  std::ofstream(folder / "events.json") << text.substr(0, at) << text.substr(at + 5);
  EXPECT_EQ(list(store)["data"].size(), all["data"].size());
  EXPECT_NE(list(":memory:")["statusCode"], 0);
  fs::remove(folder / "events.json");
  EXPECT_EQ(list(store)["data"].size(), all["data"].size()) << "it was lost while the server was off";
  fs::remove_all(folder);
}

TEST_F(HomeServerTest, TheCalendarLivesOnAnyDay) {
  Device guest = NewGuest("Ada");
  std::set<std::string> kinds, windows;
  int dressed = 0;
  // 134 passes of three days each. The span is longer than a year, so a Christmas falls into it
  // whatever the starting day.
  for (int day = 0; day < 400; day += 3, now += 3 * 86400) {
    json list = Call(guest, "GET", "/eventlist?clientVer=1.0&country=de");
    EXPECT_EQ(list["serverTime"], now);
    std::map<std::string, int> running, over;
    for (const json& event : list["data"]) {
      int64_t from = event["fromDate"], to = event["toDate"];
      EXPECT_TRUE(to == 0 || to > from) << event;
      if (to > 0 && to <= now - 14 * 3600) {
        std::string id = event["id"];
        // Dated ids end in a dash and eight digits, so cutting nine characters leaves the line:
        // "race-20260927" becomes "race".
        EXPECT_EQ(++over[id.substr(0, id.size() - 9)], 1) << "only the last window of a line";
      }
      bool takesTurns = std::isdigit(event["id"].get<std::string>()[0]);  // as the rules of offers say
      // An end of 0 means the event has no end. Of the events running now, a type may appear once;
      // ids that begin with a digit are exempt.
      if (!takesTurns && (to == 0 || (from <= now && now <= to))) {
        EXPECT_EQ(++running[event["type"]], 1) << event;
      }
      kinds.insert(event["type"]);
      windows.insert(event["id"]);
      for (const json& key : event["info"]["keys"]) {
        EXPECT_FALSE(key["val"].get<std::string>().empty()) << event;
        std::string value = key["val"];
        EXPECT_FALSE(value.starts_with("Season")) << event;
        if (event["type"] == "Endless" && value == "Xmas") dressed++;
        bool isFolder = key["key"].get<std::string>().ends_with("FolderURL");
        // Links are fetched in the first pass only. The first 22 characters are dropped to get the
        // path, so this depends on the length of the server's base address.
        if (value.starts_with("http") && !isFolder && day == 0) {
          EXPECT_GT(server.Handle({"GET", value.substr(22), "", "", ""}).body.size(), 20u) << value;
        }
      }
    }
  }
  json rules = Call(guest, "GET", "/liveops/list?clientVer=1.0&country=de")["data"];
  ASSERT_EQ(rules.size(), 1u);
  EXPECT_EQ(rules[0]["info"]["keys"][0]["key"], "ConfigURL");
  EXPECT_TRUE(kinds.contains("Pinatas") && kinds.contains("GameTheme"));
  EXPECT_GT(dressed, 0);  // offers go with the season
  for (const char* year : {"christmas-2026", "newyear-2026", "newyear-2027"})
    EXPECT_TRUE(std::ranges::any_of(windows, [year](const std::string& window) { return window.starts_with(year); })) << year;
}

// Of two lines that share days the one below is missing on these, and only then. The last window of a line is told until another is over.
TEST(HomeServer, OnlyTheWindowThatSharesADayIsMissing) {
  namespace fs = std::filesystem;
  fs::path folder = CopyOfContent("shared");
  std::ofstream(folder / "events.json") << R"([
    {"id": "gates", "type": "RemoteConfig", "always": true, "keys": {"Unlock_Level_Streak": 51}},
    {"id": "race", "type": "Streak", "days": "7/28@1"},
    {"id": "spring", "type": "Streak", "yearly": "04-12/04-15"},
    {"id": "easter", "type": "Streak", "yearly": "04-15/04-16"},
    {"id": "copy", "type": "Streak", "days": "3/32@7"}])";
  int64_t now = DateTime(2026, 3, 1).Seconds();
  std::map<int, bool> told;  // by line: is it on at other times?
  auto hear = [&](const home::Slip& slip) { told[slip.line] = slip.isUsed; };
  HomeServer server({.content = folder, .clock = [&] { return now; }, .onSlip = hear, .seed = 1});
  json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
  auto days = [&](const std::string& line) {
    std::set<std::string> days;
    const json list = json::parse(server.Handle({"GET", "/eventlist", "", guest["accessToken"], ""}).body);
    for (const json& event : list["data"])
      if (std::string id = event["id"]; id.starts_with(line + "-")) days.insert(id.substr(line.size() + 1));
    return days;
  };
  using Days = std::set<std::string>;
  // Counted from 1 January 2024 as day 0, 12 April 2027 is day 1197. The race runs from 1191 (1 +
  // 34 * 35) to 1197, so they share that day and spring is left out.
  EXPECT_EQ(days("spring"), Days({"20250412", "20260412"})) << "in 2027 the race has its first day";
  EXPECT_EQ(days("easter"), Days({"20250415", "20270415"})) << "which leaves it free for this one";
  EXPECT_EQ(told, (std::map<int, bool>{{4, true}, {5, true}, {6, false}}));
  // The server reads the time through a reference, so this moves its clock without a restart. The
  // 2026 window is now the one that is over, and the next skips the blocked 2027.
  now = DateTime(2026, 7, 1).Seconds();
  EXPECT_EQ(days("spring"), Days({"20260412", "20280412"}));
  fs::remove_all(folder);
}

// A calendar of one line, whose days a designer edits. Days are counted as there.
struct EditedLine {
  struct Window {
    std::string id;
    int from = 0, to = 0;  // with its last day
  };
  // Members are built in this order and need it: the server reads the folder and its clock reads
  // now, and the guest is created by asking the server.
  std::filesystem::path folder = CopyOfContent("line");
  int64_t now = 0;
  HomeServer server{{.content = folder, .clock = [this] { return now; }, .seed = 1}};
  json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
  ~EditedLine() { std::filesystem::remove_all(folder); }

  // The name holds the first day as a date: Name(1000) is "race-20260927".
  static std::string Name(int day, const std::string& line = "race") {
    return line + "-" + DateTime(2024, 1, 1).AddDays(day).Format("yyyyMMdd");
  }
  // What games hear on this day, at 6 in the morning: the running window or the next one first, and the last one that is over.
  std::vector<Window> On(int day, const std::string& days, const std::string& line = "race") {
    std::ofstream(folder / "events.json")
        << R"([{"id": "gates", "type": "RemoteConfig", "always": true, "keys": {"Unlock_Level_Streak": 51}}, {"id": ")" << line
        << R"(", "type": "Streak", "days": ")" << days << "\"}]";
    int64_t monday = DateTime(2024, 1, 1).Seconds();
    now = monday + day * 86400 + 6 * 3600;
    std::vector<Window> windows;
    const json list = json::parse(server.Handle({"GET", "/eventlist", "", guest["accessToken"], ""}).body);
    for (const json& event : list["data"])
      if (event["type"] == "Streak")
        windows.push_back({event["id"], int((event["fromDate"].get<int64_t>() - monday) / 86400),
                           int((event["toDate"].get<int64_t>() - monday) / 86400)});
    // Callers take the first element as the running or next window. The partition is stable, so
    // the server's order is kept within both groups.
    std::ranges::stable_partition(windows, [day](const Window& window) { return window.to >= day; });
    return windows;
  }
};

// An event that has begun stays the same event, whatever its line says of its days.
TEST(HomeServer, ABegunWindowKeepsItsName) {
  const struct {
    const char* what;
    // A case replays its edits on one server and checks the last answer alone. In "twice",
    // 1000-1006 moves to 1005-1011 and then to 1010-1016. The last shares no day with the first,
    // yet the name stays 1000, because each step shares days with the one before. In "no day is
    // left", 1007-1013 shares none with 1000-1006 and gets its own name.
    std::vector<std::pair<int, const char*>> edits;  // on which day
    int name, from;
  } cases[] = {
      {"nothing", {{1000, "7/28@1000"}, {1003, "7/28@1000"}}, 1000, 1000},
      {"a later first day", {{1000, "7/28@1000"}, {1000, "7/28@1001"}}, 1000, 1001},
      {"and back", {{1000, "7/28@1000"}, {1000, "7/28@1001"}, {1000, "7/28@1000"}}, 1000, 1000},
      {"an earlier one", {{1000, "7/28@999"}, {1001, "7/28@1000"}}, 999, 1000},
      {"twice", {{1000, "7/28@1000"}, {1001, "7/28@1005"}, {1005, "7/28@1005"}, {1006, "7/28@1010"}}, 1000, 1010},
      {"told on the eve", {{999, "7/28@1000"}, {1000, "7/28@1001"}}, 1000, 1001},
      {"longer", {{1000, "7/28@1000"}, {1003, "30/5@990"}}, 1000, 990},
      {"two out of one: the running one", {{1000, "7/28@1000"}, {1004, "2/1@1000"}}, 1000, 1003},
      {"else the next", {{1000, "7/28@1000"}, {1002, "2/1@1000"}}, 1000, 1003},
      {"one out of two: the running one", {{1000, "2/1@1000"}, {1003, "2/1@1000"}, {1004, "7/28@1000"}}, 1003, 1000},
      {"each week its own", {{1000, "6/1@1000"}, {1007, "6/1@1000"}, {1008, "6/1@1002"}}, 1007, 1009},
      {"no day is left", {{1000, "7/28@1000"}, {1000, "7/28@1007"}}, 1007, 1007},
      {"a name that is taken", {{999, "7/28@1000"}, {999, "1/0@999"}, {1000, "1/0@999"}}, 1000, 1000},
  };
  for (const auto& test : cases) {
    // A new server for each case, so that names told in one can't affect the next.
    EditedLine line;
    EditedLine::Window seen;
    for (const auto& [day, days] : test.edits) seen = line.On(day, days)[0];
    EXPECT_TRUE(seen.id.starts_with(EditedLine::Name(test.name))) << test.what << ": " << seen.id;
    EXPECT_EQ(seen.from, test.from) << test.what;
  }
  EditedLine line;
  line.On(1000, "7/28@1000");
  line.On(1000, "7/28@1001");
  EXPECT_EQ(line.On(1001, "7/28@1000", "derby")[0].id, EditedLine::Name(1000, "derby")) << "another id is another event";
  EXPECT_EQ(line.On(1002, "7/28@1000")[0].id, EditedLine::Name(1000)) << "and goes on when it is put back";
}

// Whatever is edited in two years: nobody loses what runs, and no name comes back for other days.
TEST(HomeServer, NoEditMixesUpWindows) {
  EditedLine line;
  // The seed is fixed, so a failure repeats with the same standard library. Others may draw
  // different numbers from the distribution.
  std::mt19937 chance(7);
  auto any = [&](int from, int to) { return std::uniform_int_distribution(from, to)(chance); };
  std::map<std::string, EditedLine::Window> known;
  EditedLine::Window running;
  int on = 7, off = 7, first = 1000, kept = 0;
  // A step of 0 is wanted: it allows several edits within one day.
  for (int day = 1000; day < 1700; day += any(0, 2)) {
    if (any(0, 2) == 0) {
      if (any(0, 1)) on = any(1, 12), off = any(0, 9);
      first = std::max(0, first + any(-4, 4));
    }
    std::string days = std::to_string(on) + "/" + std::to_string(off) + "@" + std::to_string(first);
    std::set<std::string> ids;
    std::vector<EditedLine::Window> windows = line.On(day, days);
    for (const EditedLine::Window& window : windows) EXPECT_TRUE(ids.insert(window.id).second) << window.id << " on " << day;
    // An edit may have moved the end of the running window. Without taking over its new days, a
    // window cut short would still count as running, and the event after it would fail the check
    // below.
    for (const EditedLine::Window& window : windows)
      if (window.id == running.id && window.from <= day) running = window;  // another day is its last one now
    const EditedLine::Window& now = windows[0];
    bool isOn = now.from <= day, wasOn = running.from <= day && day <= running.to;
    if (isOn && wasOn) {
      EXPECT_EQ(now.id, running.id) << days << " on " << day;
      kept++;
    }
    if (!isOn) continue;
    auto last = known.find(now.id);
    if (last != known.end() && now.id != running.id) {
      // A name that returns after another has run must share at least one day with the days last
      // known for it. Both ends count: 1000-1006 and 1006-1012 pass, 1007-1012 doesn't.
      EXPECT_TRUE(last->second.from <= now.to && now.from <= last->second.to) << now.id << " on " << day;
    }
    known[now.id] = running = now;
  }
  // Makes sure the comparison of running windows was really reached often, as the loop would also
  // pass if it never was.
  EXPECT_GT(kept, 50);
}
