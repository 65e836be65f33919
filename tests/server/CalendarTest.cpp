#include <fstream>
#include <map>
#include <set>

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
    std::map<std::string, int> running;
    for (const json& event : list["data"]) {
      int64_t from = event["fromDate"], to = event["toDate"];
      EXPECT_TRUE(to == 0 || (to > now - 14 * 3600 && to > from)) << event;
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
