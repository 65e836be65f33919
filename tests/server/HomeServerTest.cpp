#include "HomeServer.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/core/DateTime.h"
#include "engine/data/Encoding.h"

// A client that knows no more than the addresses and members that both sides have agreed on.
class HomeServerTest : public testing::Test {
 protected:
  int64_t now = DateTime(2026, 11, 28, 12).Seconds();
  HomeServer server{{.clock = [this] { return now; }, .seed = 1}};

  struct Device {
    std::string id, secret, nonce, token, hash;
  };
  json Call(const Device& device, const std::string& method, const std::string& target, const json& body = {}) {
    HomeServer::Reply reply = server.Handle({method, target, body.is_null() ? "" : body.dump(), device.token, device.hash});
    json answer = json::parse(reply.body, nullptr, false);
    return answer.is_object() ? answer : json{{"statusCode", -1}, {"http", reply.http}};
  }
  Device NewGuest(const std::string& name = "", int stars = 0, int level = 0) {
    json data = Call({}, "POST", "/user-guest/create")["data"];
    Device device{data["user"]["id"], data["user"]["token"], data["user"]["nonce"], data["accessToken"], ""};
    if (!name.empty()) Post(device, name, stars, level);
    return device;
  }
  json Post(const Device& device, const std::string& name, int stars, int level) {
    return Call(device, "POST", "/api/user/postUser",
                {{"username", name}, {"avatarId", 3}, {"frameId", 0}, {"countryCode", "de"}, {"totalStar", stars}, {"levelMax", level}, {"league", 0}, {"gameVer", "1.0"}, {"resInt", json::array()}});
  }
  std::string Link(const Device& device, const std::string& name) {
    json identity = Call({}, "POST", "/home/signin", {{"account", name}});
    return Call({}, "POST", "/user-gg/create", {{"idToken", identity["idToken"]}})["data"]["accessToken"];
  }
};

TEST_F(HomeServerTest, AGuestComesBackWithItsSignature) {
  Device guest = NewGuest("Ada", 12, 5);
  auto login = [&](const std::string& nonce) {
    return Call({}, "POST", "/user-guest/authenticate", {{"id", guest.id}, {"sig", Encoding::Md5(guest.secret + nonce)}});
  };
  json back = login(guest.nonce);
  EXPECT_EQ(back["statusCode"], 0);
  EXPECT_EQ(back["data"]["user"]["token"], "");
  EXPECT_EQ(login(guest.nonce)["statusCode"], 4);  // each signature is good once
  json nonce = Call({}, "GET", "/user-guest/nonce?id=" + guest.id);
  EXPECT_EQ(nonce["nonce"], back["data"]["user"]["nonce"]);
  guest.token = login(nonce["nonce"])["data"]["accessToken"];
  json profile = Call(guest, "GET", "/api/user")["userData"];
  EXPECT_EQ(profile["username"], "Ada");
  EXPECT_EQ(profile["levelMax"], 5);

  EXPECT_EQ(Call({}, "POST", "/user-guest/authenticate", {{"id", "nobody"}, {"sig", "x"}})["statusCode"], 3);
  EXPECT_EQ(server.Handle({"GET", "/api/user", "", "stolen", ""}).http, 401);
}

TEST_F(HomeServerTest, BadNamesAreNotTaken) {
  Device guest = NewGuest("Ada");
  for (const char* name : {"ab", "sixteen letters!", "sixteenletterssx", "Holy shit", "a<b>c", "x'; DROP"}) {
    EXPECT_EQ(Post(guest, name, 7, 2)["statusCode"], 0);
    EXPECT_EQ(Call(guest, "GET", "/api/user")["userData"]["username"], "Ada") << name;
  }
  EXPECT_EQ(Call(guest, "GET", "/api/user")["userData"]["totalStar"], 7);
  Post(guest, "Jürgen_9 Ünal", 7, 2);
  EXPECT_EQ(Call(guest, "GET", "/api/user")["userData"]["username"], "Jürgen_9 Ünal");
}

TEST_F(HomeServerTest, TheCloudCopyTellsDevicesApart) {
  Device phone = NewGuest("Phone", 30, 12), tablet = NewGuest("Tablet", 3, 1);
  std::string social = Link(phone, "ada@example"), same = Link(tablet, "ada@example");
  json copy = {{"accessToken", social}, {"data", {{"levelMax", 12}, {"resInt", {100, 1}}, {"unknown", {1, 2}}}}, {"stats", {{"totalRV", 3}}}};
  EXPECT_EQ(Call(phone, "GET", "/userData?accessToken=" + social)["statusCode"], 3);
  phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];
  EXPECT_EQ(Post(phone, "Phone", 30, 12)["statusCode"], 0);

  json seen = Call(tablet, "GET", "/userData?accessToken=" + same)["data"];
  EXPECT_EQ(seen["userData"], copy["data"]);
  EXPECT_EQ(seen["userStats"], copy["stats"]);
  EXPECT_EQ(seen["dataHash"], phone.hash);
  json taken = Call(tablet, "POST", "/userData/resolveRestore", {{"accessToken", same}, {"opt", 0}, {"userid", "x"}, {"dataHash", ""}});
  tablet.hash = taken["data"]["dataHash"];
  EXPECT_EQ(Call(tablet, "GET", "/api/user")["userData"]["username"], "Phone");

  copy["accessToken"] = same;
  tablet.hash = Call(tablet, "POST", "/userData", copy)["data"]["dataHash"];
  json refused = Post(phone, "Phone", 31, 12);
  EXPECT_EQ(refused["statusCode"], 5);
  EXPECT_EQ(refused["message"], "hash not match");

  copy["data"]["resInt"] = {-1};
  EXPECT_EQ(Call(tablet, "POST", "/userData", copy)["statusCode"], 4);
  copy["data"]["resInt"] = std::string(300000, 'x');
  EXPECT_EQ(Call(tablet, "POST", "/userData", copy)["statusCode"], 4);
}

TEST_F(HomeServerTest, AMonthsEndBringsRankingGiftsOnce) {
  Device guest = NewGuest("Ada", 900, 300);
  json ranking = Call(guest, "GET", "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=&limit=100&skip=0");
  ASSERT_EQ(ranking["topRankings"].size(), 100u);
  int rank = ranking["memberRanking"]["rank"];
  EXPECT_GT(rank, 1);
  EXPECT_LT(rank, 100);
  EXPECT_EQ(ranking["topRankings"][size_t(rank - 1)], ranking["memberRanking"]);
  EXPECT_EQ(Call(guest, "GET", "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=&limit=100&skip=300")["topRankings"].size(), 1u);
  EXPECT_TRUE(Call(guest, "GET", "/api/user/gift")["data"].empty());

  now += 3 * 86400;
  Device late = NewGuest("Ben", 10, 4);
  EXPECT_EQ(Post(guest, "Ada", 950, 310)["data"]["notifyMark"], 2);
  json gifts = Call(guest, "GET", "/api/user/gift")["data"];
  ASSERT_EQ(gifts.size(), 2u);
  EXPECT_EQ(gifts[0]["sourceType"], 2);
  json last = Call(guest, "GET", "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=lastSeason&limit=100&skip=0");
  EXPECT_EQ(last["memberRanking"]["totalStar"], 900);
  EXPECT_EQ(gifts[0]["info"][0]["value"], std::to_string(last["memberRanking"]["rank"].get<int>()));
  EXPECT_FALSE(gifts[0]["items"].empty());
  EXPECT_EQ(Post(guest, "Ada", 950, 310)["data"]["notifyMark"], 0);
  EXPECT_TRUE(Call(late, "GET", "/api/user/gift")["data"].empty());

  json ids = {{"giftIds", {gifts[0]["giftId"], "unknown"}}};
  EXPECT_EQ(Call(late, "DELETE", "/api/user/gift", ids)["statusCode"], 0);  // another player's gift stays
  EXPECT_EQ(Call(guest, "GET", "/api/user/gift")["data"].size(), 2u);
  for (int i = 0; i < 3; i++) EXPECT_EQ(Call(guest, "DELETE", "/api/user/gift", ids)["statusCode"], 0);
  EXPECT_EQ(Call(guest, "GET", "/api/user/gift")["data"].size(), 1u);
}

TEST_F(HomeServerTest, CodesGiveOnce) {
  Device guest = NewGuest("Ada");
  json body = {{"code", "welcome"}, {"pass", ""}, {"gameVer", "1.0"}, {"deviceId", "phone"}};
  EXPECT_EQ(Call(guest, "POST", "/giftcode/apply", body)["statusCode"], 0);
  EXPECT_EQ(Call(guest, "POST", "/giftcode/apply", body)["statusCode"], 11);
  EXPECT_EQ(Call(guest, "GET", "/api/user/gift")["data"].size(), 1u);
  body["code"] = "nosuchcode";
  EXPECT_EQ(Call(guest, "POST", "/giftcode/apply", body)["statusCode"], 4);
  EXPECT_EQ(Call(guest, "POST", "/usercheat", {{"name", "version_update_gift"}})["statusCode"], 4);
  body["code"] = "TESTMODE";
  json tester = Call(guest, "POST", "/giftcode/apply", body)["data"];
  EXPECT_EQ(tester["mode"], "testuser");
  EXPECT_EQ(json::parse(tester["infos"][0]["val"].get<std::string>())["id"], "phone");
  EXPECT_EQ(Call(guest, "POST", "/usercheat", {{"name", "version_update_gift"}})["statusCode"], 0);
}

// Whatever comes, the answer is one that the game can live with: it would shut all online features after HTTP errors.
TEST_F(HomeServerTest, NoInputMakesItFail) {
  Device guest = NewGuest("Ada");
  for (std::string body : {"", "{", "[]", "null", "{\"username\":{}}", "{\"totalStar\":1e99}", "{\"giftIds\":7}", "{\"code\":[1]}", "{\"levelMax\":-1}", "\xff\xfe"}) {
    for (const char* call : {"POST /api/user/postUser", "POST /userData", "DELETE /api/user/gift", "POST /giftcode/apply", "POST /user-guest/authenticate",
                             "GET /api/user/levelScores?level=99999999999999999999", "GET /api/leaderboards/getLocalRankings?limit=-5&skip=%zz&&=&",
                             "GET /userData?accessToken=' OR 1=1 --"}) {
      std::string line = call;
      HomeServer::Reply reply = server.Handle({line.substr(0, line.find(' ')), line.substr(line.find(' ') + 1), body, guest.token, ""});
      EXPECT_EQ(reply.http, 200) << call << body;
      EXPECT_TRUE(json::parse(reply.body)["statusCode"] != 1) << call << body << reply.body;
    }
  }
  EXPECT_EQ(Call(guest, "POST", "/userData", json::parse(std::string(15, '[') + std::string(15, ']')))["statusCode"], 4);
  std::string deep = "{\"a\":" + std::string(100000, '[') + std::string(100000, ']') + "}";
  EXPECT_EQ(json::parse(server.Handle({"POST", "/userData", deep, guest.token, ""}).body)["statusCode"], 4);
}

TEST_F(HomeServerTest, TheCalendarLivesOnAnyDay) {
  Device guest = NewGuest("Ada");
  std::set<std::string> kinds, windows;
  for (int day = 0; day < 400; day++, now += 86400) {
    json list = Call(guest, "GET", "/eventlist?clientVer=1.0&country=de");
    EXPECT_EQ(list["serverTime"], now);
    std::map<std::string, int> running;
    for (const json& event : list["data"]) {
      int64_t from = event["fromDate"], to = event["toDate"];
      EXPECT_TRUE(to == 0 || (to > now - 14 * 3600 && to > from)) << event;
      if (to == 0 || (from <= now && now <= to)) EXPECT_EQ(++running[event["type"]], 1) << event;
      kinds.insert(event["type"]);
      windows.insert(event["id"]);
      for (const json& key : event["info"]["keys"]) {
        EXPECT_FALSE(key["val"].get<std::string>().empty()) << event;
        std::string value = key["val"];
        if (value.starts_with("http") && day == 0) EXPECT_GT(server.Handle({"GET", value.substr(22), "", "", ""}).body.size(), 20u) << value;
      }
    }
  }
  json rules = Call(guest, "GET", "/liveops/list?clientVer=1.0&country=de")["data"];
  ASSERT_EQ(rules.size(), 1u);
  EXPECT_EQ(rules[0]["info"]["keys"][0]["key"], "ConfigURL");
  EXPECT_TRUE(kinds.contains("Pinatas") && kinds.contains("GameTheme"));
  EXPECT_TRUE(windows.contains("christmas-20261215") && windows.contains("newyear-20261229") && windows.contains("newyear-20271229"));
}

TEST_F(HomeServerTest, FilesComeFromTheirFolderAlone) {
  auto get = [&](const std::string& path) { return server.Handle({"GET", path, "", "", ""}); };
  HomeServer::Reply rules = get("/liveops.zip");
  EXPECT_EQ(rules.http, 200);
  EXPECT_TRUE(rules.body.starts_with("PK"));
  EXPECT_NE(rules.body.find("data/GOfferSettings.csv"), std::string::npos);
  for (const char* path : {"/tables/../codes.json", "/tables/%2e%2e/codes.json", "/tables/..%2fcodes.json", "//etc/passwd", "/tables//etc/passwd", "/codes.json",
                           "/..", "/tables/", "/tables", "/.git/config", "/%00", "/tables/pinatas.csv%00", "tables/pinatas.csv", ""})
    EXPECT_EQ(get(path).http, 404) << path;
}
