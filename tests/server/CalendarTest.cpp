#include <fstream>
#include <map>
#include <set>

#include "Content.h"
#include "server/ServerFixture.h"

// A line with a slip costs only itself. A file that can't be read is no empty calendar: the last good state stays, also over a restart.
// Without one the request fails, so that games keep what they have.
TEST(HomeServer, ASlipEndsNoOtherEvent) {
  namespace fs = std::filesystem;
  fs::path folder = CopyOfContent("slips"), store = folder / "server.db";
  std::ifstream file(folder / "events.json");
  std::string text(std::istreambuf_iterator<char>(file), {});
  auto list = [&](const std::string& database) {
    HomeServer server({.store = database, .content = folder, .seed = 1});
    json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
    return json::parse(server.Handle({"GET", "/eventlist", "", guest["accessToken"], ""}).body);
  };
  auto count = [](const json& answer, const std::string& id) {
    return std::ranges::count_if(answer["data"], [&](const json& event) { return event["id"].get<std::string>().starts_with(id); });
  };
  size_t at = text.find("\"id\": \"pinatas\"");
  std::ofstream(folder / "events.json") << text.substr(0, at) << "\"server\": \"yes\", " << text.substr(at);
  json one = list(store);
  EXPECT_EQ(count(one, "pinatas"), 0);
  EXPECT_GT(count(one, "race"), 0);
  std::ofstream(folder / "events.json") << text;
  json all = list(store);
  EXPECT_GT(count(all, "pinatas"), 0);
  std::ofstream(folder / "events.json") << text.substr(0, at) << text.substr(at + 5);
  EXPECT_EQ(list(store)["data"].size(), all["data"].size());
  EXPECT_NE(list(":memory:")["statusCode"], 0);
  fs::remove_all(folder);
}

TEST_F(HomeServerTest, TheCalendarLivesOnAnyDay) {
  Device guest = NewGuest("Ada");
  std::set<std::string> kinds, windows;
  int dressed = 0;
  for (int day = 0; day < 400; day += 3, now += 3 * 86400) {
    json list = Call(guest, "GET", "/eventlist?clientVer=1.0&country=de");
    EXPECT_EQ(list["serverTime"], now);
    std::map<std::string, int> running, over;
    for (const json& event : list["data"]) {
      int64_t from = event["fromDate"], to = event["toDate"];
      EXPECT_TRUE(to == 0 || to > from) << event;
      if (to > 0 && to <= now - 14 * 3600) {
        std::string id = event["id"];
        EXPECT_EQ(++over[id.substr(0, id.size() - 9)], 1) << "only the last window of a line";
      }
      bool takesTurns = std::isdigit(event["id"].get<std::string>()[0]);  // as the rules of offers say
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
    {"id": "gates", "type": "RemoteConfig", "always": true, "keys": {"Unlock_Level_TopRacer": 51}},
    {"id": "race", "type": "TopRacer", "days": "7/28@1"},
    {"id": "spring", "type": "TopRacer", "yearly": "04-12/04-15"},
    {"id": "easter", "type": "TopRacer", "yearly": "04-15/04-16"},
    {"id": "copy", "type": "TopRacer", "days": "3/32@7"}])";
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
  EXPECT_EQ(days("spring"), Days({"20250412", "20260412"})) << "in 2027 the race has its first day";
  EXPECT_EQ(days("easter"), Days({"20250415", "20270415"})) << "which leaves it free for this one";
  EXPECT_EQ(told, (std::map<int, bool>{{4, true}, {5, true}, {6, false}}));
  now = DateTime(2026, 7, 1).Seconds();
  EXPECT_EQ(days("spring"), Days({"20260412", "20280412"}));
  fs::remove_all(folder);
}
