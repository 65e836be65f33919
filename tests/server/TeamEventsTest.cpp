#include <cstring>
#include <fstream>

#include "database/Database.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "server/ServerFixture.h"

TEST_F(HomeServerTest, AWonLevelRaisesTheTeamsChest) {
  now = DateTime(2026, 11, 16, 12).Seconds();  // the first day of a chest
  Device guest = NewGuest("Ada", 60, 20);
  json infos = {{{"eventId", "teamchest-20261116"}, {"score", 90}}};  // a tester's: worth nothing here
  auto score = [&](int level) {
    return Call(guest, "POST", "/api/leaderboards/postScore",
                {{"totalStar", 3 * level}, {"levelMax", level}, {"amountStar", 3}, {"infos", infos}});
  };
  now += 600;
  EXPECT_EQ(Call(guest, "GET", "/api/team/chestInfo?id=x")["statusCode"], 3);
  json team = Call(guest, "POST", "/api/team/join", {{"teamid", "team-1"}})["data"];
  json chest = Call(guest, "GET", "/api/team/chestInfo?id=teamchest")["data"];
  ASSERT_EQ(chest["topRankings"].size(), team["memberCount"].get<size_t>());
  int before = chest["chestInfo"]["score"];
  for (int i = 0; i < 3; i++) EXPECT_EQ(score(22)["statusCode"], 0);  // repeated calls count once
  EXPECT_EQ(Call(guest, "GET", "/api/team/chestInfo?id=teamchest")["data"]["chestInfo"]["score"], before + 2);
  Post(guest, "Ada", 75, 25);  // three more were won offline: a game's first call tells of them
  EXPECT_EQ(score(25)["statusCode"], 0);
  EXPECT_EQ(Call(guest, "GET", "/api/team/chestInfo?id=teamchest")["data"]["chestInfo"]["score"], before + 5);
  for (int level : {3, 25, 3, 25}) score(level);  // two phones play on one account
  EXPECT_EQ(Call(guest, "GET", "/api/team/chestInfo?id=teamchest")["data"]["chestInfo"]["score"], before + 5);
  EXPECT_TRUE(Call(guest, "GET", "/api/team/chestGift")["giftIds"].empty());
  json league = Call(guest, "GET", "/event/leaderboard?id=x&type=TeamChestLeague&lbname=chestleague_myteam")["data"];
  EXPECT_GE(league["info"]["score"], 2);
  EXPECT_GT(league["info"]["endRoundTime"], now);
  EXPECT_GT(
      Call(guest, "GET", "/event/leaderboard?id=x&type=TeamChestLeague&lbname=chestleague_ranking")["data"]["topRankings"].size(),
      3u);

  Device late = NewGuest("Bob", 60, 20);  // Bob helps, and doesn't look until it is over
  Call(late, "POST", "/api/team/join", {{"teamid", "team-1"}});
  now += 60;
  Post(late, "Bob", 63, 21);

  now += 6 * 86400;
  json gifts = Call(guest, "GET", "/api/team/chestGift")["giftIds"];
  ASSERT_GE(gifts.size(), 1u);
  EXPECT_EQ(Call(guest, "GET", "/api/team/chestGift")["giftIds"], gifts);
  Call(guest, "DELETE", "/api/user/gift", {{"giftIds", gifts}});
  EXPECT_TRUE(Call(guest, "GET", "/api/team/chestGift")["giftIds"].empty());

  now += 30 * 86400;  // they come back a month later
  EXPECT_EQ(CountPrizes(guest, "teamleague"), 1);
  EXPECT_EQ(CountMail(guest, 12), 0) << "whose game has no button for the league yet";
  auto chests = [&] { return CountPrizes(late, "teamchest"); };
  int waits = chests();
  EXPECT_GE(waits, int(gifts.size()));
  now += 5 * 86400;
  EXPECT_EQ(chests(), waits) << "each comes once, and nobody plays on";
}

// A player has left the team for a moment. The player's points wait there, and nobody counts them twice.
TEST_F(HomeServerTest, WhoComesBackHasHisPointsAgain) {
  now = DateTime(2026, 11, 16, 12).Seconds();
  Device ada = NewGuest("Ada", 60, 20);
  std::string self = Call(ada, "GET", "/api/user")["userData"]["userid"];
  auto enter = [&](const char* team) { Call(ada, "POST", "/api/team/join", {{"teamid", team}}); };
  using Seen = std::pair<int, int>;  // the player's own points, and the team's
  auto see = [&](const char* board) {
    json data = Call(ada, "GET", std::string("/event/leaderboard?lbname=") + board)["data"];
    Seen seen{0, data[data.contains("info") ? "info" : "chestInfo"]["score"]};
    for (const json& each : data["topRankings"])
      if (each["userid"] == self) seen.first = each["score"];
    return seen;
  };
  enter("team-1");
  now += 600;
  Post(ada, "Ada", 69, 23);
  Seen league = see("chestleague_myteam"), chest = see("chest_ranking");
  EXPECT_EQ(league.first, 3);
  for (int i = 0; i < 2; i++) {
    Call(ada, "POST", "/api/team/leave");
    enter("team-2");
    EXPECT_EQ(see("chestleague_myteam").first, 0);
    Call(ada, "POST", "/api/team/leave");
    enter("team-1");
    EXPECT_EQ(see("chestleague_myteam"), league);
    EXPECT_EQ(see("chest_ranking"), chest);
  }
  auto prizes = [&] { return CountPrizes(ada, "teamleague"); };
  now += 7 * 86400;
  EXPECT_EQ(prizes(), 1);

  Post(ada, "Ada", 75, 25);
  Call(ada, "POST", "/api/team/leave");
  now += 7 * 86400;
  enter("team-1");
  EXPECT_EQ(see("chestleague_myteam").first, 0) << "that week is over";
  EXPECT_EQ(prizes(), 1);
}

TEST_F(HomeServerTest, EqualsShareThePlaceAndItsPrize) {
  now = DateTime(2026, 11, 2, 1).Seconds();
  json wishes = {{"name", ""}, {"icon", 3}, {"description", ""}, {"type", 2}, {"requiredLevel", 9999}, {"requiredLeague", 0}};
  std::vector<Device> captains;
  for (const char* name : {"Ada", "Ben", "Eve"}) {
    captains.push_back(NewGuest(name, 60, 20));
    wishes["name"] = std::string("Team ") + name;
    Call(captains.back(), "POST", "/api/team/create", wishes);
  }
  for (int day = 1; day < 6; day++) {  // Eve rests on the last one
    now += 86400;
    for (size_t i = 0; i < captains.size() - (day == 5); i++) Post(captains[i], "", 60, 20 + 100 * day);
  }
  json teams = Call(captains[0], "GET", "/event/leaderboard?lbname=chestleague_ranking")["data"]["topRankings"];
  for (size_t i = 0; i < 3; i++) EXPECT_EQ(teams[i]["rank"], i < 2 ? 1 : 3) << teams[i];
  now += 3 * 86400;
  for (const Device& each : captains) {
    json mail = Call(each, "GET", "/api/user/gift")["data"];
    auto prize = std::ranges::find(mail, 12, [](const json& gift) { return gift["sourceType"].get<int>(); });
    ASSERT_NE(prize, mail.end());
    EXPECT_EQ(prize->at("items")[0]["amount"], &each == &captains[2] ? 200 : 300);
  }
  now = DateTime(2026, 11, 16).Seconds();
  teams = Call(captains[0], "GET", "/event/leaderboard?lbname=chestleague_ranking")["data"]["topRankings"];
  for (size_t i = 0; i < teams.size(); i++) EXPECT_EQ(teams[i]["rank"], i + 1) << "without a point nobody is first with all others";
}

// Computed mates win more than a class does. They fill its chest, and leave it the places and their prizes.
TEST_F(HomeServerTest, FriendsStandBeforeNeighbours) {
  now = DateTime(2026, 11, 18, 12).Seconds();
  Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 60, 20);
  auto board = [&] { return Call(ada, "GET", "/api/team/chestInfo?id=teamchest")["data"]["topRankings"]; };
  Call(ada, "POST", "/api/team/join", {{"teamid", "team-1"}});
  now += 600;
  Post(ada, "Ada", 63, 22);
  EXPECT_NE(board()[0]["username"], "Ada") << "alone she is one of them";
  Call(ben, "POST", "/api/team/join", {{"teamid", "team-1"}});
  json rows = board();
  for (size_t i = 0; i < 3; i++) EXPECT_EQ(rows[i]["rank"], i + 1) << rows[i];
  EXPECT_EQ(rows[0]["username"], "Ada");
  EXPECT_EQ(rows[1]["username"], "Ben");
  EXPECT_GT(rows[2]["score"], 2);
}

// Two friends have a team. Ada wins 299 levels in a tunnel, two hours before their chest ends, and her game tells it so many hours later.
// What each of them gets for that chest.
struct LevelsOfATunnel : HomeServerTest {
  void TestBody() override {}
  LevelsOfATunnel(int bensLevel, int hours) {
    now = DateTime(2026, 11, 16, 12).Seconds();
    Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 60, 20);
    json wanted = {{"name", "Our Team"}, {"icon", 3}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
    Call(ben, "POST", "/api/team/join", Call(ada, "POST", "/api/team/create", wanted)["data"]);
    Call(ada, "PUT", "/api/team/myTeam", {{"type", 2}});  // no neighbours come
    now = Call(ada, "GET", "/api/team/chestInfo")["data"]["chestInfo"]["endTime"].get<int64_t>() - 7200;
    Post(ben, "Ben", 60, bensLevel);
    Post(ada, "Ada", 60, 21);
    now += hours * 3600;
    before = CountPrizes(ben, "teamchest");
    Post(ada, "Ada", 60, 320);
    adas = CountPrizes(ada, "teamchest"), bens = CountPrizes(ben, "teamchest");
  }
  int before, adas, bens;
};

TEST(HomeServer, LevelsOfATunnelCountForTheirChest) {
  LevelsOfATunnel soon(21, 4), late(21, 30), paid(140, 4);
  EXPECT_GT(soon.adas, 0);
  EXPECT_EQ(soon.bens, soon.adas);
  EXPECT_EQ(late.adas, 0) << "by then it counts for the next one";
  EXPECT_GT(paid.before, 0);
  EXPECT_EQ(paid.bens, paid.before) << "nothing changes under who has got his prize";
}

// Its last round lasts until the event ends: neither is there a week without one, nor an end before which a look at it would wait.
TEST(HomeServer, ATeamLeagueMayBeLongerThanItsRounds) {
  std::filesystem::path folder = CopyOfContent("league");
  std::ofstream(folder / "events.json") << R"([{"id": "teamleague", "type": "TeamChestLeague", "days": "42/0@7",
    "keys": {"RoundTimes": "604800;604800"}, "tables": {"ConfigURL": "teamleague", "ConfigRewardURL": "teamleague_rewards"}}])";
  std::ofstream(folder / "tables/teamleague.csv") << "ChestLevel,FinishScore,ChestNextLevel\n,,\n\"Bronze\",\"1,200\",silver\n";
  int64_t now = DateTime(2026, 12, 30, 12).Seconds();
  HomeServer server({.content = folder, .clock = [&now] { return now; }, .seed = 1});
  json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
  auto call = [&](const char* method, const char* path, const json& body = json::object()) {
    return json::parse(server.Handle({method, path, body.dump(), guest["accessToken"], ""}).body);
  };
  call("POST", "/api/team/join", {{"teamid", "team-1"}});
  json info = call("GET", "/event/leaderboard?lbname=chestleague_myteam")["data"]["info"];
  EXPECT_EQ(info["round"], 1);
  EXPECT_EQ(info["maxScore"], 1200);
  EXPECT_EQ(info["endRoundTime"], info["endTime"]);
  std::filesystem::remove_all(folder);
}

// There is no league above it, and its team must not begin again in the lowest one.
TEST(HomeServer, TheHighestLeagueIsKept) {
  std::filesystem::path folder = CopyOfContent("highest");
  std::ofstream(folder / "events.json") << R"([
    {"id": "gates", "type": "RemoteConfig", "always": true, "keys": {"Unlock_Level_TeamChestLeague": "100"}},
    {"id": "teamleague", "type": "TeamChestLeague", "days": "42/0@7",
    "keys": {"RoundTimes": "604800;604800;604800"}, "tables": {"ConfigURL": "teamleague", "ConfigRewardURL": "teamleague_rewards"}}])";
  std::ofstream(folder / "tables/teamleague.csv") << "chestLevel,finishScore,chestNextLevel\n,,\nBronze,10,Silver\nSilver,10,\n";
  int64_t now = DateTime(2026, 11, 23, 12).Seconds();
  HomeServer server({.content = folder, .clock = [&now] { return now; }, .seed = 1});
  json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
  auto call = [&](const char* method, const char* path, const json& body = json::object()) {
    return json::parse(server.Handle({method, path, body.dump(), guest["accessToken"], ""}).body);
  };
  call("POST", "/api/user/postUser", {{"username", "Ada"}, {"levelMax", 20}});
  call("POST", "/api/team/create",
       {{"name", "Our Team"}, {"icon", 3}, {"type", 2}, {"requiredLevel", 9999}, {"requiredLeague", 0}});
  int level = 20;
  for (const char* league : {"Bronze", "Silver", "Silver"}) {
    EXPECT_EQ(call("GET", "/event/leaderboard?lbname=chestleague_myteam")["data"]["info"]["level"], league) << level;
    now += 7200;
    level += 15;
    call("POST", "/api/user/postUser", {{"levelMax", level}});
    now += 7 * 86400;
  }
  EXPECT_EQ(call("GET", "/api/user/gift")["statusCode"], 0) << "a designer may write the gate's level in quotes";
  std::filesystem::remove_all(folder);
}

// Servers from before 31 December 2026 named a round by its window and number. That window has moved since: what was won in a week still counts for it, and
// its prize comes once.
TEST(HomeServer, ARoundKeepsItsPointsWhenTheWindowMoves) {
  std::string store = std::filesystem::temp_directory_path() / ("rollix-rounds-" + std::to_string(::getpid()));
  int64_t now = DateTime(2026, 12, 23, 12).Seconds();
  json user;
  // The server starts, and the player has won levels up to this one. Returns the player's points in the running round, and the
  // prizes in the mail.
  auto evening = [&](int level) {
    HomeServer server({.store = store, .clock = [&now] { return now; }, .seed = 1});
    std::string token;
    auto call = [&](const char* method, const std::string& path, const json& body = json::object()) {
      return json::parse(server.Handle({method, path, body.dump(), token, ""}).body);
    };
    if (user.is_null()) {
      json guest = call("POST", "/user-guest/create")["data"];
      user = guest["user"], token = guest["accessToken"];
      call("POST", "/api/team/join", {{"teamid", "team-1"}});
    } else {
      std::string id = user["id"], secret = user["token"], nonce = call("GET", "/user-guest/nonce?id=" + id)["nonce"];
      json login = {{"id", id}, {"sig", Encoding::Md5(secret + nonce)}};
      token = call("POST", "/user-guest/authenticate", login)["data"]["accessToken"];
    }
    call("POST", "/api/user/postUser", {{"username", "Ada"}, {"levelMax", level}, {"deviceId", "phone"}});
    std::string player = call("GET", "/api/user")["userData"]["userid"];
    std::pair<int, int> seen{-1, 0};
    json team = call("GET", "/event/leaderboard?lbname=chestleague_myteam"), mail = call("GET", "/api/user/gift");
    for (const json& member : team["data"]["topRankings"])
      if (member["userid"] == player) seen.first = member["score"];
    for (const json& gift : mail["data"]) seen.second += gift["giftId"].get<std::string>().starts_with("teamleague");
    return seen;
  };
  auto nameAsBefore = [&] {
    home::Database other(store);
    home::Transaction change(other);
    for (const char* sql : {"UPDATE score SET event = ? WHERE event = ?", "UPDATE gift SET cause = ? WHERE cause = ?",
                            "UPDATE code SET code = ? WHERE code = ?"})
      change.Run(sql, "teamleague-20261130-3", "teamleague-20261221");
    change.Run("INSERT OR IGNORE INTO score VALUES('', 'paced', 0)");  // by which one knows them
    change.Commit();
  };
  using Seen = std::pair<int, int>;
  EXPECT_EQ(evening(20), Seen(0, 0));
  now += 7200;
  EXPECT_EQ(evening(23), Seen(3, 0));
  nameAsBefore();
  now += 7200;
  EXPECT_EQ(evening(24), Seen(4, 0)) << "updated in the middle of the week";
  nameAsBefore();
  now += 7 * 86400;
  EXPECT_EQ(evening(24), Seen(0, 1)) << "updated after it";
  nameAsBefore();
  EXPECT_EQ(evening(24), Seen(0, 1)) << "updated when its prize had come";
  for (const char* part : {"", ".copy"}) std::filesystem::remove(store + part);
}

// A team's chests belong to those who filled them: a player who comes late gets only the later ones, and a player who goes leaves
// the points there.
TEST_F(HomeServerTest, ChestsPayWhoWasThere) {
  now = DateTime(2026, 11, 16, 12).Seconds();
  Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 60, 20);
  auto win = [&](const Device& who, int level) {
    now += 7200;
    Call(who, "POST", "/api/user/postUser", {{"levelMax", level}});
  };
  auto chests = [&](const Device& who) {
    int count = 0;
    json mail = Call(who, "GET", "/api/user/gift")["data"];
    for (const json& each : mail) count += each["sourceType"] == 11;
    return count;
  };
  json wanted = {{"name", "Our Team"}, {"icon", 3}, {"type", 2}, {"requiredLevel", 9999}, {"requiredLeague", 0}};
  json team = Call(ada, "POST", "/api/team/create", wanted)["data"];
  win(ada, 120);  // one chest is full
  Call(ada, "PUT", "/api/team/myTeam", {{"type", 1}});
  Call(ben, "POST", "/api/team/join", team);
  win(ben, 30);
  EXPECT_TRUE(Call(ben, "GET", "/api/team/chestGift")["giftIds"].empty()) << "it was full before he came";
  win(ben, 50);
  EXPECT_EQ(Call(ben, "GET", "/api/team/chestGift")["giftIds"].size(), 1u);

  Call(ada, "POST", "/api/team/leave");  // she has never looked
  EXPECT_EQ(chests(ada), 2);
  EXPECT_GE(Call(ben, "GET", "/api/team/chestInfo?id=teamchest")["data"]["chestInfo"]["score"], 130);

  // The other team's chests are Eva's, and have the same names: a player who goes on with Ada's progress has had them.
  Device eva = NewGuest("Eva", 60, 20);
  wanted["name"] = "Next Team";
  Call(eva, "POST", "/api/team/create", wanted);
  win(eva, 120);
  json own = Call(eva, "GET", "/api/team/chestGift")["giftIds"];
  ASSERT_EQ(own.size(), 1u);
  EXPECT_EQ(own[0], Call(ada, "GET", "/api/user/gift")["data"].back()["giftId"]);
}

// Ada was there before the chest began, and leaves the team for an hour. It is still her chest.
TEST_F(HomeServerTest, WhoComesBackHasAPartInTheWholeChest) {
  now = DateTime(2026, 11, 15, 12).Seconds();
  Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 60, 20);
  json wanted = {{"name", "Our Team"}, {"icon", 3}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  json team = Call(ben, "POST", "/api/team/create", wanted)["data"];
  Call(ada, "POST", "/api/team/join", team);
  now += 86400;
  Post(ada, "", 60, 80);
  Call(ada, "POST", "/api/team/leave");
  now += 3600;
  Post(ben, "", 60, 80);  // which fills the first chest
  Call(ada, "POST", "/api/team/join", team);
  const json gifts = Call(ada, "GET", "/api/team/chestGift")["giftIds"];
  EXPECT_FALSE(gifts.empty());
  EXPECT_EQ(gifts, Call(ben, "GET", "/api/team/chestGift")["giftIds"]);
}

// What a player has won for it stays there, and fills no chest of the next team.
TEST(HomeServer, ATeamThatADesignerTakesOutKeepsItsPoints) {
  std::filesystem::path folder = CopyOfContent("gone");
  int64_t now = DateTime(2026, 11, 16, 12).Seconds();
  HomeServer server({.content = folder, .clock = [&now] { return now; }, .seed = 1});
  json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
  auto call = [&](const char* method, const char* path, const json& body = json::object()) {
    return json::parse(server.Handle({method, path, body.dump(), guest["accessToken"], ""}).body);
  };
  auto name = [&](const char* from, const char* to) {
    std::ifstream file(folder / "teams.json");
    std::string text(std::istreambuf_iterator<char>(file), {});
    std::ofstream(folder / "teams.json") << Text::Replace(text, from, to);
  };
  auto points = [&] {
    json board = call("GET", "/api/team/chestInfo")["data"]["topRankings"];
    return std::ranges::find(board, "Ada", [](const json& each) { return each["username"].get<std::string>(); })->at("score");
  };
  call("POST", "/api/user/postUser", {{"username", "Ada"}, {"levelMax", 20}});
  call("POST", "/api/team/join", {{"teamid", "team-1"}});
  now += 7200;
  call("POST", "/api/user/postUser", {{"levelMax", 30}});
  EXPECT_EQ(points(), 10);
  name("\"team-1\"", "\"other-1\"");
  call("POST", "/api/team/join", {{"teamid", "team-2"}});
  EXPECT_EQ(points(), 0);
  name("\"other-1\"", "\"team-1\"");
  call("POST", "/api/team/join", {{"teamid", "team-1"}, {"leave", "team-2"}});
  EXPECT_EQ(points(), 10) << "it was a slip";
  std::filesystem::remove_all(folder);
}

// A chest's week with three friends. One of them leaves the day after its end, before Ada has looked into her mail.
struct WeekThatIsOver : HomeServerTest {
  void TestBody() override {}
  int CoinsIf(const char* leaves) {
    now = DateTime(2026, 11, 16, 12).Seconds();
    std::map<std::string, Device> devices;
    for (const char* name : {"Ada", "Ben", "Eve"}) devices[name] = NewGuest(name, 60, 20);
    json wanted = {{"name", "Our Team"}, {"icon", 3}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
    json team = Call(devices["Eve"], "POST", "/api/team/create", wanted)["data"];
    for (const char* name : {"Ada", "Ben"}) Call(devices[name], "POST", "/api/team/join", team);
    now += 6 * 3600;
    Post(devices["Ada"], "", 60, 21);
    Post(devices["Eve"], "", 60, 22);
    Post(devices["Ben"], "", 60, 140);
    now += 7 * 86400;
    if (devices.contains(leaves)) Call(devices[leaves], "POST", "/api/team/leave");
    json members = Call(devices["Eve"], "GET", "/api/team/myTeam")["data"]["members"];
    for (const json& each : members)
      if (each["userid"].get<std::string>().starts_with(leaves)) Call(devices["Eve"], "POST", "/api/team/kick", each);
    int coins = 0;
    json mail = Call(devices["Ada"], "GET", "/api/user/gift")["data"];
    for (const json& gift : mail) {
      const bool isPrize = gift["giftId"].get<std::string>().starts_with("team");
      for (const json& item : gift["items"]) coins += isPrize ? item["amount"].get<int>() : 0;
    }
    return coins;
  }
};

// What a week was worth stands as it ends: a player who leaves the team on the next day takes no filled chests or places along.
TEST(HomeServer, AWeekThatIsOverStaysAsItWas) {
  int all = WeekThatIsOver().CoinsIf("Nobody");
  EXPECT_GT(all, 0);
  EXPECT_EQ(WeekThatIsOver().CoinsIf("Ben"), all);
  EXPECT_EQ(WeekThatIsOver().CoinsIf("neighbour"), all);
}

// Ada has a team of her own, and wins a hundred levels on a Monday, which fill its first chest. A designer edits the calendar and the
// tables meanwhile, and she looks into her mail from some day on.
struct EditedWeek {
  struct Edit {
    int day;  // after that Monday
    const char *file, *from, *to;
  };
  int chestCame = 0;  // on which day its gift was there
  std::map<int, int> coins;  // in her mail, by its source

  EditedWeek(const std::vector<Edit>& edits, int looksFrom) {
    std::filesystem::path folder = CopyOfContent("edited");
    int64_t monday = DateTime(2026, 11, 16, 12).Seconds(), now = monday;
    HomeServer server({.content = folder, .clock = [&now] { return now; }, .seed = 1});
    json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
    auto call = [&](const char* method, const char* path, const json& body = json::object()) {
      return json::parse(server.Handle({method, path, body.dump(), guest["accessToken"], ""}).body);
    };
    call("POST", "/api/user/postUser", {{"username", "Ada"}, {"levelMax", 20}});
    call("POST", "/api/team/create",
         {{"name", "Our Team"}, {"icon", 3}, {"type", 2}, {"requiredLevel", 9999}, {"requiredLeague", 0}});
    now += 7200;
    call("POST", "/api/user/postUser", {{"levelMax", 120}});
    for (int day : {1, 2, 3, 4, 5, 6, 7, 8, 9, 49}) {
      now = monday + day * 86400;
      for (const Edit& edit : edits) {
        if (edit.day != day) continue;
        std::ifstream file(folder / edit.file);
        std::string text(std::istreambuf_iterator<char>(file), {});
        EXPECT_NE(text.find(edit.from), text.npos) << edit.from;
        std::ofstream(folder / edit.file) << text.replace(text.find(edit.from), std::strlen(edit.from), edit.to);
      }
      if (day < 4) call("GET", "/event/leaderboard?lbname=chestleague_ranking"), call("GET", "/api/team/chestInfo");
      if (day < looksFrom) continue;
      coins.clear();
      json mail = call("GET", "/api/user/gift")["data"];
      for (const json& gift : mail) coins[gift["sourceType"]] += gift["items"][0]["amount"].get<int>();
      if (coins.contains(11) && chestCame == 0) chestCame = day;
    }
    std::filesystem::remove_all(folder);
  }
};
static constexpr const char *EVENTS = "events.json", *CHEST = "tables/teamchest_rewards.csv",
                            *LEAGUE = "tables/teamleague_rewards.csv";

TEST(HomeServer, NoEditChangesWhatATeamHasWon) {
  const struct {
    const char* what;
    std::vector<EditedWeek::Edit> edits;
    int chest = 80, league = 200;
  } cases[] = {
      {"nothing", {}},
      {"other prizes", {{8, CHEST, "Hammer,80", "Hammer,7"}, {8, LEAGUE, "Bomb,200", "Bomb,7"}}},
      {"other names in the tables", {{8, CHEST, "Stone", "Iron"}, {8, LEAGUE, "Bronze,2", "Iron,2"}}},
      {"other days", {{8, EVENTS, "7/7@0", "7/28@3"}, {8, EVENTS, "35/0@7", "28/14@3"}}},
      {"no windows for years", {{8, EVENTS, "7/7@0", "7/7@9000"}, {8, EVENTS, "35/0@7", "35/0@9000"}}, 80 + 200, 0},  // all by mail
      {"other events", {{8, EVENTS, "\"teamchest\",", "\"chest\","}, {8, EVENTS, "\"teamleague\",", "\"race of teams\","}}},
      {"prizes, while it runs", {{2, CHEST, "Hammer,80", "Hammer,90"}, {2, LEAGUE, "Bomb,200", "Bomb,210"}}, 90, 210},
      {"no amount, while it runs", {{2, CHEST, "Hammer,80", "Hammer,"}, {2, LEAGUE, "Bomb,200", "Bomb,"}}},
      {"a slip, while it runs", {{2, CHEST, "rewardTypeList", "rewardTypes"}, {2, LEAGUE, "Bomb,200", "Bmob,200"}}},
  };
  for (const auto& test : cases) {
    EditedWeek week(test.edits, 49);
    EXPECT_EQ(week.coins[11], test.chest) << test.what;
    EXPECT_EQ(week.coins[12], test.league) << test.what;
  }
}

// It ends once, whenever that is. A paused one waits for its last day.
TEST(HomeServer, AnEditedTeamChestPaysWhenItEnds) {
  const struct {
    const char* what;
    std::vector<EditedWeek::Edit> edits;
    int day;
  } cases[] = {
      {"nothing", {}, 7},
      {"another event takes its place", {{2, EVENTS, "\"teamchest\",", "\"chest\","}}, 2},
      {"its first day was yesterday", {{2, EVENTS, "7/7@0", "7/7@1"}}, 8},
      {"for a day", {{2, EVENTS, "7/7@0", "7/7@1"}, {3, EVENTS, "7/7@1", "7/7@0"}}, 7},
      {"its first day is tomorrow", {{2, EVENTS, "7/7@0", "5/9@3"}}, 8},
      {"put back from another one", {{2, EVENTS, "\"teamchest\",", "\"chest\","}, {3, EVENTS, "\"chest\",", "\"teamchest\","}}, 2},
      {"its last day was yesterday", {{4, EVENTS, "7/7@0", "4/10@0"}}, 4},
      {"two days more", {{4, EVENTS, "7/7@0", "9/5@0"}}, 9},
      {"paused", {{2, EVENTS, "7/7@0", "7/7@9000"}}, 7},
      {"paused for a day", {{2, EVENTS, "7/7@0", "7/7@9000"}, {3, EVENTS, "7/7@9000", "7/7@0"}}, 7},
  };
  for (const auto& test : cases) {
    EditedWeek week(test.edits, 1);
    EXPECT_EQ(week.chestCame, test.day) << test.what;
    EXPECT_EQ(week.coins[11], 80) << test.what;
  }
}

// What its mates had won until then has filled the last one.
TEST(HomeServer, AChestThatReplacesAnotherBeginsEmpty) {
  std::filesystem::path folder = CopyOfContent("replaced");
  int64_t now = DateTime(2026, 11, 20, 12).Seconds();
  HomeServer server({.content = folder, .clock = [&now] { return now; }, .seed = 1});
  json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
  auto call = [&](const char* method, const char* path, const json& body = json::object()) {
    return json::parse(server.Handle({method, path, body.dump(), guest["accessToken"], ""}).body);
  };
  auto score = [&] { return call("GET", "/api/team/chestInfo")["data"]["chestInfo"]["score"].get<int>(); };
  call("POST", "/api/team/join", {{"teamid", "team-1"}});
  EXPECT_GT(score(), 20);
  std::ifstream file(folder / "events.json");
  std::string text(std::istreambuf_iterator<char>(file), {});
  std::ofstream(folder / "events.json") << Text::Replace(text, "\"teamchest\", \"type", "\"chest\", \"type");
  EXPECT_EQ(score(), 0);
  now += 86400;
  EXPECT_GT(score(), 0);
  std::filesystem::remove_all(folder);
}

// Two progresses become one account's. Whichever the player goes on with, the levels won from there count, and those of the other
// don't.
TEST_F(HomeServerTest, EitherProgressGoesOnFillingChests) {
  for (auto [onTablet, takesCopy] : {std::pair(90, true), {23, true}, {90, false}}) {
    now = DateTime(2026, 11, 16, 12).Seconds();
    int goesOn = takesCopy ? 20 : onTablet;
    std::string name = "Ada" + std::to_string(onTablet) + std::to_string(takesCopy);
    Device phone = NewGuest(name, 60, 20), tablet = NewGuest(name + "2", 3 * onTablet, onTablet);
    json copy = {{"accessToken", Link(phone, name)}, {"data", {{"levelMax", 20}}}, {"stats", json::object()}};
    phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];
    json wanted = {{"name", name + "s Team"}, {"icon", 3}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
    Call(phone, "POST", "/api/team/create", wanted);
    auto total = [&] { return Call(tablet, "GET", "/api/team/chestInfo?id=teamchest")["data"]["chestInfo"]["score"].get<int>(); };

    copy["accessToken"] = Link(tablet, name);
    copy["data"]["levelMax"] = goesOn;
    tablet.hash = phone.hash;
    tablet.hash = Call(tablet, "POST", takesCopy ? "/userData/resolveRestore" : "/userData", copy)["data"]["dataHash"];
    int before = total();
    Post(tablet, name, 3 * goesOn, goesOn);
    EXPECT_EQ(total(), before) << goesOn;
    now += 600;
    Post(tablet, name, 3 * goesOn + 9, goesOn + 3);
    EXPECT_EQ(total(), before + 3) << goesOn;
  }
}

// Only the game knows what was won and paid, so a player can invent it. That brings no more than the player could have won by
// playing, however many accounts there are.
TEST_F(HomeServerTest, InventedLevelsBringNextToNothing) {
  now = DateTime(2026, 11, 16, 12).Seconds();
  Device ada = NewGuest("Ada", 60, 30);
  json wanted = {{"name", "Our Team"}, {"icon", 3}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  json team = Call(ada, "POST", "/api/team/create", wanted)["data"];
  auto total = [&] { return Call(ada, "GET", "/api/team/chestInfo?id=teamchest")["data"]["chestInfo"]["score"].get<int>(); };
  int before = total();
  auto forge = [&] {
    for (int i = 0; i < 6; i++) {
      Device each = NewGuest();
      each.user = "joker";
      Call(each, "POST", "/api/user/postUser", {{"levelMax", 30}});
      Call(each, "POST", "/api/team/join", team);
      for (int level = 130; level < 1000; level += 100) Call(each, "POST", "/api/leaderboards/postScore", {{"levelMax", level}});
      Call(each, "POST", "/api/team/leave");
    }
  };
  forge();
  EXPECT_LE(total(), before + 5);
  now += 60;
  forge();
  EXPECT_LE(total(), before + 8);
  now += 7200;
  forge();
  EXPECT_LE(total(), before + 300);
}
