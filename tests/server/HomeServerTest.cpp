#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "HomeServer.h"
#include "engine/core/DateTime.h"
#include "engine/data/Encoding.h"

// A client that knows no more than the addresses and members that both sides have agreed on.
class HomeServerTest : public testing::Test {
 protected:
  int64_t now = DateTime(2026, 11, 28, 12).Seconds();
  HomeServer server{{.clock = [this] { return now; }, .seed = 1}};

  struct Device {
    std::string id, secret, nonce, token, hash;
    std::optional<int64_t> user;  // of the machine
  };
  json Call(const Device& device, const std::string& method, const std::string& target, const json& body = {}) {
    HomeServer::Reply reply = server.Handle(
        {method, target, body.is_null() ? "" : body.dump(), device.token, device.hash, 0, device.user});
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
                {{"username", name},
                 {"avatarId", 3},
                 {"frameId", 0},
                 {"countryCode", "de"},
                 {"totalStar", stars},
                 {"levelMax", level},
                 {"league", 0},
                 {"gameVer", "1.0"},
                 {"resInt", json::array()}});
  }
  int CountMail(const Device& device, int sourceType) {
    json mail = Call(device, "GET", "/api/user/gift")["data"];
    return int(std::ranges::count_if(mail, [&](const json& gift) { return gift["sourceType"] == sourceType; }));
  }
  std::string Link(const Device& device, const std::string& name) {
    Device provider{.user = device.user};
    json identity = Call(provider, "POST", "/home/signin", {{"account", name}});
    return Call(provider, "POST", "/user-gg/create", {{"idToken", identity["idToken"]}})["data"]["accessToken"];
  }
};

// One game in the chat of its player's team.
struct Chatter {
  HomeServer& server;
  std::string sid;
  std::vector<json> events;  // that nobody has asked for yet
  std::optional<int64_t> user;  // of the machine

  HomeServer::Reply Get() {
    return server.Handle({"GET", "/socket.io/?EIO=4&transport=polling" + (sid.empty() ? "" : "&sid=" + sid), "", "", ""});
  }
  HomeServer::Reply Post(const std::string& packet) {
    return server.Handle({"POST", "/socket.io/?EIO=4&transport=polling&sid=" + sid, packet, "", "", 0, user});
  }
  // All events of this name that have come since the last time.
  std::vector<json> Take(const std::string& name) {
    HomeServer::Reply reply = Get();
    for (size_t at = 0; !reply.waits && (at = reply.body.find("42/chat,", at)) != reply.body.npos; at++)
      events.push_back(json::parse(reply.body.substr(at + 8, reply.body.find('\x1e', at) - at - 8)));
    std::vector<json> found;
    for (const json& event : events)
      if (event[0] == name) found.push_back(event[1]);
    std::erase_if(events, [&](const json& event) { return event[0] == name; });
    return found;
  }
  json Ask(const std::string& name, const json& record) {
    EXPECT_EQ(Post("42/chat," + json{name, record}.dump()).body, "ok");
    std::vector<json> answers = Take(name);
    return answers.size() == 1 ? answers[0] : json();
  }
  json Say(int type, const json& payload) { return Ask("chat", {{"type", type}, {"msg", payload.dump()}}); }
  json Join(const json& access) {
    sid = json::parse(Get().body.substr(1))["sid"];
    Post("40/chat,");
    EXPECT_TRUE(Get().body.starts_with("40/chat,{"));
    return Ask("join", {{"userId", "whoever"},
                        {"roomId", access["roomId"]},
                        {"accessToken", access["accessToken"]},
                        {"option", 1},
                        {"offset", -1},
                        {"limit", 30}});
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
  for (const char* name : {"ab", "sixteen letters!", "sixteenletterssx", "Holy shit", "SCHEIßE", "a<b>c", "x'; DROP",
                           "\u3000\u3000\u3000", "\u3164\u3164\u3164\u3164", " \u115f\u200bab\u3164"}) {
    EXPECT_EQ(Post(guest, name, 7, 2)["statusCode"], 0);
    EXPECT_EQ(Call(guest, "GET", "/api/user")["userData"]["username"], "Ada") << name;
  }
  EXPECT_EQ(Call(guest, "GET", "/api/user")["userData"]["totalStar"], 7);
  for (const char* name : {"Jürgen_9 Ünal", "น้องแป้ง", "Jose\u0301", "ЩЩЩЩЩЩЩЩЩЩЩЩЩЩЩ"}) {
    Post(guest, std::string(" ") + name + "\u3164", 7, 2);
    EXPECT_EQ(Call(guest, "GET", "/api/user")["userData"]["username"], name);
  }
}

TEST_F(HomeServerTest, TheCloudCopyTellsDevicesApart) {
  Device phone = NewGuest("Phone", 30, 12), tablet = NewGuest("Tablet", 3, 1);
  std::string social = Link(phone, "ada@example"), same = Link(tablet, "ada@example");
  json copy = {{"accessToken", social},
               {"data", {{"levelMax", 12}, {"resInt", {100, 1}}, {"unknown", {1, 2}}}},
               {"stats", {{"totalRV", 3}}}};
  EXPECT_EQ(Call(phone, "GET", "/userData?accessToken=" + social)["statusCode"], 3);
  phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];
  EXPECT_EQ(Post(phone, "Phone", 30, 12)["statusCode"], 0);

  json seen = Call(tablet, "GET", "/userData?accessToken=" + same)["data"];
  EXPECT_EQ(seen["userData"], copy["data"]);
  EXPECT_EQ(seen["userStats"], copy["stats"]);
  EXPECT_EQ(seen["dataHash"], phone.hash);
  json taken = Call(tablet, "POST", "/userData/resolveRestore",
                    {{"accessToken", same}, {"opt", 0}, {"userid", "x"}, {"dataHash", ""}});
  tablet.hash = taken["data"]["dataHash"];
  EXPECT_EQ(Call(tablet, "GET", "/api/user")["userData"]["username"], "Phone");

  copy["accessToken"] = same;
  tablet.hash = Call(tablet, "POST", "/userData", copy)["data"]["dataHash"];
  json refused = Post(phone, "Phone", 31, 12);
  EXPECT_EQ(refused["statusCode"], 5);
  EXPECT_EQ(refused["message"], "hash not match");

  // Nor does a copy go over one that its device has never seen.
  copy["accessToken"] = social;
  copy["data"]["resInt"] = {7, 7};
  EXPECT_EQ(Call(phone, "POST", "/userData", copy)["message"], "hash not match");
  phone.hash = "";
  EXPECT_EQ(Call(phone, "POST", "/userData", copy)["message"], "hash not match");
  EXPECT_EQ(Call(tablet, "GET", "/userData?accessToken=" + same)["data"]["userData"]["resInt"], (json{100, 1}));
  copy["accessToken"] = same;

  copy["data"]["resInt"] = {-1};
  EXPECT_EQ(Call(tablet, "POST", "/userData", copy)["statusCode"], 4);
  copy["data"]["resInt"] = std::string(300000, 'x');
  EXPECT_EQ(Call(tablet, "POST", "/userData", copy)["statusCode"], 4);
}

// Both have had the same prize; only one of them has claimed it.
TEST_F(HomeServerTest, AWaitingPrizeIsOfTheProgressThatGoesOn) {
  for (bool hasGuestClaimed : {false, true})
    for (bool takesCopy : {false, true}) {
      std::string name = "Ada" + std::to_string(hasGuestClaimed) + std::to_string(takesCopy);
      Device phone = NewGuest(name, 60, 30), guest = NewGuest(name + "2", 60, 30);
      json copy = {{"accessToken", Link(phone, name)}, {"data", json::object()}, {"stats", json::object()}};
      phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];
      for (const Device* each : {&phone, &guest}) {
        Call(*each, "POST", "/giftcode/apply", {{"code", "WELCOME"}});
        json id = Call(*each, "GET", "/api/user/gift")["data"][0]["giftId"];
        if ((each == &guest) == hasGuestClaimed) Call(*each, "DELETE", "/api/user/gift", {{"giftIds", {id}}});
      }
      copy["accessToken"] = Link(guest, name);
      guest.hash = phone.hash;
      Call(guest, "POST", takesCopy ? "/userData/resolveRestore" : "/userData", copy);
      EXPECT_EQ(CountMail(guest, 11), hasGuestClaimed == takesCopy) << name;
    }
}

// Whichever progress goes on, nobody is twice in his team, and nobody has lost it.
TEST_F(HomeServerTest, AnAccountKeepsItsTeamAndMail) {
  json copy = {{"data", {{"levelMax", 30}}}, {"stats", json::object()}}, code = {{"code", "welcome"}, {"deviceId", ""}};
  json wishes = {{"name", ""}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  auto signIn = [&](Device& device, const std::string& name, bool takesCopy) {
    copy["accessToken"] = Link(device, name);
    json known = Call(device, "GET", "/userData?accessToken=" + copy["accessToken"].get<std::string>());
    if (known["statusCode"] == 0) device.hash = known["data"]["dataHash"];
    json settled = Call(device, "POST", takesCopy ? "/userData/resolveRestore" : "/userData", copy);
    device.hash = settled["data"]["dataHash"];
    return settled["data"]["userid"].get<std::string>();
  };
  auto members = [&](const Device& device) { return Call(device, "GET", "/api/team/myTeam?option=1")["data"]["members"]; };
  for (bool takesCopy : {false, true}) {
    std::string one = takesCopy ? "Ada" : "Eve", other = one + "2";
    Device old = NewGuest(one, 60, 30), friendly = NewGuest(one + "sFriend", 60, 30), fresh = NewGuest(other, 3, 20);
    wishes["name"] = one + "s Team";
    std::string team = Call(old, "POST", "/api/team/create", wishes)["data"]["teamid"];
    Call(friendly, "POST", "/api/team/join", {{"teamid", team}});
    std::string player = signIn(old, one, false);
    Call(fresh, "POST", "/giftcode/apply", code);
    Call(fresh, "POST", "/api/team/join", {{"teamid", team}});
    EXPECT_EQ(members(friendly).size(), 3u);
    EXPECT_EQ(signIn(fresh, one, takesCopy), player);
    json now = members(fresh);
    ASSERT_EQ(now.size(), 2u) << now;
    EXPECT_EQ(now[0]["userid"], player);
    EXPECT_EQ(now[0]["role"], 1);
    EXPECT_EQ(Call(fresh, "GET", "/api/user/gift")["data"].size(), 1u);
    EXPECT_EQ(Call(old, "GET", "/api/user")["userData"]["userid"], player);

    // An account without a team gets the one of the device, lead included.
    Device alone = NewGuest(one + "3", 60, 30), leader = NewGuest(one + "4", 60, 30);
    player = signIn(alone, other, false);
    wishes["name"] = one + "s Other";
    Call(leader, "POST", "/api/team/create", wishes);
    EXPECT_EQ(signIn(leader, other, takesCopy), player);
    ASSERT_EQ(members(leader).size(), 1u);
    EXPECT_EQ(members(alone)[0]["role"], 1);
    EXPECT_EQ(members(alone)[0]["userid"], player);
    EXPECT_NE(signIn(leader, one + " too", false), player) << "each account has a player of its own";
  }
}

TEST_F(HomeServerTest, WhoDeletesHisDataIsGone) {
  Device guest = NewGuest("Ada_77", 9000, 900), mate = NewGuest("Ben", 10, 30), linked = NewGuest("Eve_77", 8000, 900);
  for (const Device* each : {&guest, &mate, &linked}) Call(*each, "POST", "/api/team/join", {{"teamid", "team-1"}});
  std::string token = Link(linked, "eve");
  linked.hash = Call(linked, "POST", "/userData", {{"accessToken", token}, {"data", json::object()}})["data"]["dataHash"];
  Call(guest, "POST", "/giftcode/apply", {{"code", "welcome"}, {"deviceId", ""}});
  for (int i = 0; i < 2; i++) {  // the first answer was lost
    EXPECT_EQ(Call(guest, "DELETE", "/userData", {{"accessToken", ""}})["statusCode"], 0);
    EXPECT_EQ(Call(linked, "DELETE", "/userData", {{"accessToken", token}})["statusCode"], 0);
  }
  std::string ranking = "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=&limit=3&skip=0";
  std::string left = Call(mate, "GET", ranking).dump() + Call(mate, "GET", "/api/team/myTeam?option=1").dump();
  EXPECT_EQ(left.find("_77"), left.npos) << left;
  EXPECT_TRUE(Call(guest, "GET", "/api/user/gift")["data"].empty());
}

// Else whoever was in it goes on as her, and claims her new mail.
TEST_F(HomeServerTest, ADeletedAccountShutsAllOut) {
  Device phone = NewGuest("Ada", 60, 30), tablet = NewGuest("Tablet", 60, 30);
  for (Device* each : {&phone, &tablet}) {
    std::string token = Link(*each, "ada");
    json known = Call(*each, "GET", "/userData?accessToken=" + token);
    if (known["statusCode"] == 0) each->hash = known["data"]["dataHash"];
    each->hash = Call(*each, "POST", "/userData", {{"accessToken", token}, {"data", json::object()}})["data"]["dataHash"];
  }
  auto who = [&](const Device& device) { return Call(device, "GET", "/api/user")["userData"]["userid"].get<std::string>(); };
  std::string ada = who(phone);
  ASSERT_EQ(who(tablet), ada);
  Call(phone, "POST", "/api/team/join", {{"teamid", "team-1"}});
  json access = Call(tablet, "GET", "/api/gametoken");
  EXPECT_EQ(Call(phone, "DELETE", "/userData", {{"accessToken", Link(phone, "ada")}})["statusCode"], 0);
  EXPECT_EQ(who(phone), ada);
  EXPECT_NE(who(tablet), ada);
  Call(phone, "POST", "/api/team/join", {{"teamid", "team-1"}});
  Chatter chat{server};
  EXPECT_EQ(chat.Join(access)["statusCode"], 4);
}

// A guest who signs in to his account may have written before: to his team, and to the support.
TEST_F(HomeServerTest, AGuestsWordsAreHisAccounts) {
  Device phone = NewGuest("Ada", 60, 30), tablet = NewGuest("Guest", 60, 30), mate = NewGuest("Ben", 60, 30);
  json copy = {{"accessToken", Link(phone, "ada")}, {"data", json::object()}};
  phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];
  for (const Device* each : {&phone, &tablet, &mate}) Call(*each, "POST", "/api/team/join", {{"teamid", "team-1"}});
  auto enter = [&](const Device& who, bool isSupport) {
    json access = Call(who, "GET", "/api/gametoken");
    if (isSupport) access["roomId"] = "support";
    Chatter chat{server};
    json joined = chat.Join(access);
    return std::pair(chat, joined["info"]["msgs"].dump());
  };
  for (const Device* each : {&phone, &tablet}) {
    now += 60;
    for (bool isSupport : {false, true})
      enter(*each, isSupport).first.Say(1, {{"msg", each == &phone ? "First letter" : "Second one"}});
  }
  now += 60;
  copy["accessToken"] = Link(tablet, "ada");
  tablet.hash = phone.hash;
  Call(tablet, "POST", "/userData/resolveRestore", copy);
  std::string letters = enter(phone, true).second;
  EXPECT_LT(letters.find("First letter"), letters.find("Second one")) << letters;
  EXPECT_NE(letters.find("Second one"), letters.npos) << letters;
  EXPECT_NE(enter(mate, false).second.find("Second one"), std::string::npos);

  Call(phone, "DELETE", "/userData", {{"accessToken", Link(phone, "ada")}});
  std::string left = enter(mate, false).second;
  for (const char* own : {"First letter", "Second one"}) EXPECT_EQ(left.find(own), left.npos) << left;
}

TEST_F(HomeServerTest, ANameBelongsToOneUserOfTheMachine) {
  Device ada = NewGuest("Ada"), eve = NewGuest("Eve");
  ada.user = 1000, eve.user = 1001;
  std::string own = Link(ada, "ada");
  EXPECT_EQ(Call(eve, "POST", "/home/signin", {{"account", "ada"}})["statusCode"], 11);
  EXPECT_EQ(Call(ada, "POST", "/home/signin", {{"account", "ada"}})["statusCode"], 0);
  // Both ask for a new one at the same time, and a token isn't good for others.
  json first = Call(ada, "POST", "/home/signin", {{"account", "new"}}),
       second = Call(eve, "POST", "/home/signin", {{"account", "new"}});
  EXPECT_EQ(Call(eve, "POST", "/user-gg/create", second)["statusCode"], 0);
  EXPECT_EQ(Call(ada, "POST", "/user-gg/create", first)["statusCode"], 11);
  EXPECT_EQ(Call(eve, "POST", "/user-gg/create", Call(ada, "POST", "/home/signin", {{"account", "ada"}}))["statusCode"], 11);
  // Who knows the account's secret from elsewhere finds none. Whom the system doesn't tell comes back later.
  json known = Call(ada, "POST", "/user-gg/create", Call(ada, "POST", "/home/signin", {{"account", "ada"}}))["data"]["user"];
  std::string secret = known["token"], nonce = known["nonce"];
  json login = {{"id", known["id"]}, {"sig", Encoding::Md5(secret + nonce)}};
  for (auto [user, status] : {std::pair(1001, 3), {-1, 10}, {1000, 0}}) {
    Device caller{.user = user};
    EXPECT_EQ(Call(caller, "POST", "/user-gg/authenticate", login)["statusCode"], status) << user;
  }
  // Whose game had given up waiting can't be told any more: that takes his name from nobody.
  Device lin = NewGuest("Lin");
  lin.user = -1;
  Link(lin, "lin");
  lin.user = 1002;
  EXPECT_EQ(Call(lin, "POST", "/home/signin", {{"account", "lin"}})["statusCode"], 0);
  // What nobody has any more is free.
  Call(ada, "DELETE", "/userData", {{"accessToken", own}});
  EXPECT_EQ(Call(eve, "POST", "/home/signin", {{"account", "ada"}})["statusCode"], 0);
}

TEST_F(HomeServerTest, CapitalsMakeNoSecondAccount) {
  auto account = [&](const std::string& typed, std::optional<int64_t> user = {}) {
    Device caller{.user = user};
    json identity = Call(caller, "POST", "/home/signin", {{"account", typed}});
    if (identity["statusCode"] != 0) return identity["statusCode"].dump();
    return Call(caller, "POST", "/user-gg/create", identity)["data"]["user"]["id"].dump();
  };
  std::string ada = account("Ada");
  EXPECT_EQ(account("ada"), ada);
  std::string jana = account("Яна", 1000);
  EXPECT_EQ(account("яна", 1000), jana);
  EXPECT_EQ(account("яна", 1001), "11") << "somebody else's";

  // An older server has made two: each is found as it is written, the oldest in any other way.
  std::string store = testing::TempDir() + "twins.db";
  std::filesystem::remove(store);
  {
    home::World world({.store = store, .clock = [this] { return now; }});
    home::Transaction change(world.database);
    for (const char* name : {"EVE", "Eve"})
      change.Run("INSERT INTO account(id, kind, secret, nonce, subject, created) VALUES(?1, 'google', '', '', ?1, ?2)", name,
                 ++now);
    change.Commit();
  }
  HomeServer older{{.store = store, .clock = [this] { return now; }}};
  for (auto [typed, found] : {std::pair("eve", "EVE"), {"Eve", "Eve"}, {"EVE", "EVE"}}) {
    std::string identity = older.Handle({"POST", "/home/signin", json{{"account", typed}}.dump(), "", ""}).body;
    EXPECT_EQ(json::parse(older.Handle({"POST", "/user-gg/create", identity, "", ""}).body)["data"]["user"]["id"], found) << typed;
  }

  std::string longest;  // as the game's field takes it
  for (int i = 0; i < 40; i++) longest += "ไ";
  EXPECT_GT(account(longest).size(), 5u);
}

TEST_F(HomeServerTest, AMonthsEndBringsRankingGiftsOnce) {
  Device guest = NewGuest("Ada", 900, 300);
  json ranking = Call(guest, "GET", "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=&limit=100&skip=0");
  ASSERT_EQ(ranking["topRankings"].size(), 100u);
  int rank = ranking["memberRanking"]["rank"];
  EXPECT_GT(rank, 1);
  EXPECT_LT(rank, 100);
  EXPECT_EQ(ranking["topRankings"][size_t(rank - 1)], ranking["memberRanking"]);
  EXPECT_EQ(Call(guest, "GET",
                 "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=&limit=100&skip=500")["topRankings"]
                .size(),
            1u);
  EXPECT_TRUE(Call(guest, "GET", "/api/user/gift")["data"].empty());

  now += 3 * 86400;
  Device late = NewGuest("Ben", 10, 4);
  EXPECT_EQ(Post(guest, "Ada", 950, 310)["data"]["notifyMark"], 2);
  json gifts = Call(guest, "GET", "/api/user/gift")["data"];
  ASSERT_EQ(gifts.size(), 2u);
  EXPECT_EQ(gifts[0]["sourceType"], 2);
  json last = Call(guest, "GET",
                   "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=lastSeason&limit=100&skip=0");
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
  json gifts = Call(guest, "GET", "/api/user/gift")["data"];
  ASSERT_EQ(gifts.size(), 1u);
  Device next = NewGuest("Eva");  // also on the same device. A progress that both go on with knows it by its name
  EXPECT_EQ(Call(next, "POST", "/giftcode/apply", body)["statusCode"], 0);
  EXPECT_EQ(Call(next, "GET", "/api/user/gift")["data"][0]["giftId"], gifts[0]["giftId"]);
  // He claims it, and leaves that progress for his account's, which hasn't had it.
  Device phone = NewGuest("Eva");
  json copy = {{"accessToken", Link(phone, "eva")}, {"data", json::object()}};
  Call(phone, "POST", "/userData", copy);
  Call(next, "DELETE", "/api/user/gift", {{"giftIds", {gifts[0]["giftId"]}}});
  copy["accessToken"] = Link(next, "eva");
  Call(next, "POST", "/userData/resolveRestore", copy);
  EXPECT_EQ(Call(next, "POST", "/giftcode/apply", body)["statusCode"], 0);
  EXPECT_EQ(Call(next, "GET", "/api/user/gift")["data"].size(), 1u);
  body["code"] = "nosuchcode";
  EXPECT_EQ(Call(guest, "POST", "/giftcode/apply", body)["statusCode"], 4);
  // Thanks for an update: once, whichever versions a game names.
  for (const char* version : {"", "_0", "_1", "_3", "_4", "_5", "_99"})
    Call(guest, "POST", "/usercheat", {{"name", std::string("version_update_gift") + version}});
  EXPECT_EQ(Call(guest, "GET", "/api/user/gift")["data"].size(), 2u);
}

// A player's own server has none, whatever his game says.
TEST(HomeServer, OnlyDevelopersHaveTesters) {
  for (bool isDeveloper : {false, true}) {
    HomeServer server({.developer = isDeveloper, .seed = 1});
    json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
    auto call = [&](const char* path, const json& body) {
      return json::parse(server.Handle({"POST", path, body.dump(), guest["accessToken"], ""}).body);
    };
    int refusal = isDeveloper ? 0 : 3;
    EXPECT_EQ(call("/user-test/register", {{"id", "phone"}})["statusCode"], refusal);
    json tester = call("/giftcode/apply", {{"code", "TESTMODE"}, {"deviceId", "phone"}});
    EXPECT_EQ(tester["statusCode"], refusal);
    if (isDeveloper) {
      EXPECT_EQ(json::parse(tester["data"]["infos"][0]["val"].get<std::string>())["id"], "phone");
    }
    EXPECT_EQ(call("/usercheat", {{"name", "version_update_gift"}})["statusCode"] == 0, isDeveloper);
    std::string id = guest["user"]["id"], secret = guest["user"]["token"], nonce = guest["user"]["nonce"];
    json login = {{"id", id}, {"sig", Encoding::Md5(secret + nonce)}, {"mode", 1}, {"testId", "phone"}};
    EXPECT_EQ(call("/user-guest/authenticate/test", login)["statusCode"], refusal);
  }
}

TEST(HomeServer, OnlyADamagedFileIsSetAside) {
  namespace fs = std::filesystem;
  fs::path folder = fs::temp_directory_path() / ("rollix-store-" + std::to_string(::getpid()));
  fs::create_directories(folder);
  std::string store = folder / "server.db";
  auto players = [&] {
    HomeServer server({.store = store, .seed = 1});
    server.Handle({"POST", "/user-guest/create", "", "", ""});
    return home::Database(store).One("SELECT COUNT(*) AS count FROM player")["count"].get<int>();
  };
  EXPECT_EQ(players(), 1);
  EXPECT_EQ(players(), 2);

  // Somebody else holds it: it stays as it is.
  {
    home::Database other(store);
    home::Transaction busy(other);
    busy.Run("DELETE FROM gift");
    EXPECT_THROW(players(), std::runtime_error);
  }
  EXPECT_FALSE(fs::exists(store + ".broken"));
  EXPECT_EQ(players(), 3);

  // Damage behind the first pages, then in all of it.
  {
    std::fstream file(store, std::ios::in | std::ios::out | std::ios::binary);
    for (uintmax_t at = 8192; at < fs::file_size(store); at += 4096) file.seekp(long(at)).write("damaged pages", 13);
  }
  EXPECT_EQ(players(), 1);
  std::ofstream(store, std::ios::trunc) << "no database at all, but long enough to be taken for one";
  EXPECT_EQ(players(), 1);
  EXPECT_TRUE(fs::exists(store + ".broken") && fs::exists(store + ".broken2"));
  fs::remove_all(folder);
}

// Else another program that looks into the database takes the journal with it as it leaves, and all that is written from then on.
TEST(HomeServer, HoldsItsDatabaseWhileItRuns) {
  std::string store = std::filesystem::temp_directory_path() / ("rollix-held-" + std::to_string(::getpid()));
  {
    HomeServer server({.store = store});
    pid_t other = ::fork();
    if (other == 0) {
      struct flock lock = {};
      lock.l_type = F_WRLCK;
      lock.l_start = 0x40000002, lock.l_len = 510;  // where SQLite marks its readers
      bool isHeld = ::fcntl(::open(store.c_str(), O_RDWR), F_GETLK, &lock) == 0 && lock.l_type != F_UNLCK;
      ::_exit(isHeld ? 0 : 1);
    }
    int status = -1;
    ::waitpid(other, &status, 0);
    EXPECT_EQ(status, 0);
  }
  for (const char* part : {"", ".head"}) std::filesystem::remove(store + part);
}

// Whichever page it is: a power cut costs nobody his account, neither at the next start nor under a running server.
TEST(HomeServer, OneBadPageTakesNoAccounts) {
  namespace fs = std::filesystem;
  constexpr int PLAYERS = 100;
  constexpr uintmax_t PAGE = 4096;
  fs::path folder = fs::temp_directory_path() / ("rollix-pages-" + std::to_string(::getpid()));
  fs::create_directories(folder);
  std::string store = folder / "server.db", whole = folder / "whole.db";
  auto create = [](HomeServer& server) {
    return json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["statusCode"];
  };
  {
    HomeServer server({.store = store, .seed = 1});
    for (int i = 0; i < PLAYERS; i++) create(server);
  }
  fs::copy_file(store, whole);
  auto damage = [&](uintmax_t page) {
    std::fstream file(store, std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(long(page * PAGE)).write(std::string(PAGE, '\0').data(), PAGE);
  };
  auto accounts = [&] { return home::Database(store).One("SELECT COUNT(*) AS count FROM account")["count"]; };
  for (uintmax_t page = 0; page < fs::file_size(whole) / PAGE; page += 3) {
    fs::copy_file(whole, store, fs::copy_options::overwrite_existing);
    damage(page);
    HomeServer server({.store = store, .seed = 2});
    EXPECT_EQ(create(server), 0) << "page " << page;
    EXPECT_EQ(accounts(), PLAYERS + 1) << "page " << page;
  }

  fs::copy_file(whole, store, fs::copy_options::overwrite_existing);
  HomeServer server({.store = store, .seed = 3});
  home::Database other(store);
  for (uintmax_t page = 2; page < 6; page++) damage(page);
  home::Transaction change(other);  // what others change is read anew
  change.Run("UPDATE world SET starts = 9");
  change.Commit();
  EXPECT_EQ(create(server), 0);
  EXPECT_EQ(accounts(), PLAYERS + 1);
  fs::remove_all(folder);
}

TEST(HomeServer, AShortenedFileTakesNoAccounts) {
  namespace fs = std::filesystem;
  fs::path folder = fs::temp_directory_path() / ("rollix-short-" + std::to_string(::getpid()));
  fs::create_directories(folder);
  std::string store = folder / "server.db", whole = folder / "whole.db";
  {
    HomeServer server({.store = store, .seed = 1});
    for (int i = 0; i < 12; i++) server.Handle({"POST", "/user-guest/create", "", "", ""});
  }
  fs::copy_file(store, whole);
  for (int part : {2, 3, 4}) {
    fs::copy_file(whole, store, fs::copy_options::overwrite_existing);
    fs::resize_file(store, fs::file_size(whole) / 4096 * uintmax_t(part) / 5 * 4096);
    HomeServer server({.store = store, .seed = 2});
    EXPECT_EQ(home::Database(store).One("SELECT COUNT(*) AS count FROM account")["count"], 12) << part << "/5";
  }
  fs::remove_all(folder);
}

// Nothing would reach the account any more: the copy lies aside, and the next device sends its own.
TEST(HomeServer, AnUnreadableCopyCountsAsNone) {
  std::string store = std::filesystem::temp_directory_path() / ("rollix-copy-" + std::to_string(::getpid()) + ".db");
  HomeServer server({.store = store, .seed = 1});
  auto call = [&](const json& guest, const char* method, const std::string& path, const json& body) {
    return json::parse(server.Handle({method, path, body.is_null() ? "" : body.dump(), guest["accessToken"], ""}).body);
  };
  json guest = call({{"accessToken", ""}}, "POST", "/user-guest/create", {})["data"];
  json identity = call(guest, "POST", "/home/signin", {{"account", "ada"}});
  std::string token = call(guest, "POST", "/user-gg/create", identity)["data"]["accessToken"];
  json copy = {{"accessToken", token}, {"data", {{"levelMax", 3}}}};
  EXPECT_EQ(call(guest, "POST", "/userData", copy)["statusCode"], 0);
  copy["data"]["levelMax"] = 4;
  EXPECT_EQ(call(guest, "POST", "/userData", copy)["statusCode"], 5);
  {
    home::Database other(store);
    home::Transaction damage(other);
    damage.Run("UPDATE backup SET data = '{\"levelMax\":'");
    damage.Commit();
  }
  EXPECT_EQ(call(guest, "GET", "/userData?accessToken=" + token, {})["statusCode"], 3);
  EXPECT_EQ(call(guest, "POST", "/userData", copy)["statusCode"], 0);
  EXPECT_EQ(call(guest, "GET", "/userData?accessToken=" + token, {})["data"]["userData"]["levelMax"], 4);
  for (const char* part : {"", ".head", "-wal", "-shm"}) std::filesystem::remove(store + part);
}

// All that the home server gives out, to be changed. Whoever asks for it removes it.
static std::filesystem::path CopyOfContent(const std::string& name) {
  namespace fs = std::filesystem;
  fs::path folder = fs::temp_directory_path() / ("rollix-" + name + "-" + std::to_string(::getpid()));
  fs::path content = fs::read_symlink("/proc/self/exe").parent_path() / "server/content";
  fs::copy(fs::canonical(content), folder, fs::copy_options::recursive);
  return folder;
}

// Designers hear where the fault is, and everything else goes on.
TEST(HomeServer, WhatCantBeUsedIsNamedWithItsLine) {
  namespace fs = std::filesystem;
  fs::path folder = CopyOfContent("content");
  std::ofstream(folder / "codes.json")
      << "// codes\n{\n\"GOOD\": [{\"rewardType\": \"Bomb\", \"amount\": 2}],\n/* more\n */ \"BAD\": [{\"rewardType\": \"Bomm\", \"amount\": 2}]}";
  std::ofstream(folder / "events.json") << R"([
    {"id": "gates", "type": "RemoteConfig", "always": true, "keys": {"Unlock_Level_Quest": 3, "Unlock_Level_TeamChest": 3}},
    {"id": "quest", "type": "Quest", "days": "7/7@0",
      "segments": [{"name": "Payers", "keys": {"QuestName": "Red", "Theme_Type": "SeasonPop"}}, {"name": "Default"}],
      "tags": [{"id": "trial", "type": "abtest", "keys": {"Colour": "Blue"}}]},

    {"id": "quest-2", "type": "Quest", "days": "7/21@0"}, {"id": "quest-3", "type": "Quest", "days": "7/21@0"},
    {"id": "typo", "type": "Qeust", "always": true},
    {"id": "teamchest", "type": "TeamChest", "days": "7-7", "tables": {"ConfigURL": "teamchest"}},
    {"id": "chest", "type": "TeamChest", "always": true, "tables": {"ConfigURL": "nosuchtable"}}
  ])";
  std::ofstream(folder / "chat.json") << R"({"lines": [{"text": "Hello!", "de": "Hallo!"},
    // the next one is wrong
    {"txt": "Bye!"}],
    "answers": [{"text": "Hi {name}"},
    {"to": 7, "text": "Yes"}], "support": {"greeting": "ChatSupportHello_Name", "answer": "ChatSupportAnswer_Name"}})";
  std::ofstream(folder / "teams.json") << R"([
    {"id": "team-1", "name": "Sunny Side", "mood": "merry"},
    {"id": "team-1", "name": "Its Twin", "mood": "merry"},
    {"id": "team-2", "name": "Nowhere", "mood": "sad"}])";
  testing::internal::CaptureStderr();
  HomeServer server({.content = folder, .seed = 1});
  std::string told = testing::internal::GetCapturedStderr();
  for (const char* line : {"codes.json:5", "events.json:7", "events.json:8", "events.json:9", "events.json:10", "chat.json:3",
                           "chat.json:5", "teams.json:3", "teams.json:4"})
    EXPECT_NE(told.find(line + std::string(": ")), told.npos) << line << " in " << told;
  EXPECT_EQ(std::count(told.begin(), told.end(), '\n'), 9) << told;

  json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
  auto call = [&](const char* method, const char* path, const json& body) {
    return json::parse(server.Handle({method, path, body.dump(), guest["accessToken"], ""}).body);
  };
  json list = call("GET", "/eventlist", json::object());
  ASSERT_GE(list["data"].size(), 2u);
  json quest = list["data"][1];
  EXPECT_EQ(quest["eventMode"], 1);
  EXPECT_EQ(quest["segments"][0]["info"]["keys"][0], (json{{"key", "QuestName"}, {"val", "Red"}}));
  EXPECT_EQ(quest["segments"][0]["info"]["keys"][1]["val"], "Pop") << "the game wears no season now";
  EXPECT_EQ(quest["tags"], json::array({"trial"}));
  EXPECT_EQ(list["tags"][0]["info"]["keys"][0]["val"], "Blue");
  EXPECT_EQ(call("POST", "/giftcode/apply", {{"code", "good"}})["statusCode"], 0);
  EXPECT_EQ(call("GET", "/api/user/gift", json::object())["data"][0]["items"][0],
            (json{{"rewardType", 1}, {"amount", 2}, {"addType", 0}}));
  fs::remove_all(folder);
}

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

// Games fetch tables again when their number differs: also when yesterday's comes back with its old date, and only then.
TEST(HomeServer, EachEditionOfATableHasItsOwnNumber) {
  namespace fs = std::filesystem;
  fs::path folder = CopyOfContent("editions"), table = folder / "tables/pinatas.csv", kept = folder / "kept.csv";
  HomeServer server({.content = folder, .seed = 1});
  json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
  auto number = [&](const std::string& list, const std::string& id) {
    json answer = json::parse(server.Handle({"GET", list, "", guest["accessToken"], ""}).body);
    auto found = std::ranges::find_if(answer["data"],
                                      [&](const json& each) { return each["id"].get<std::string>().starts_with(id); });
    return (*found)["id"].get<std::string>() + " " + (*found)["ver"].dump();
  };
  std::string first = number("/eventlist", "pinatas"), race = number("/eventlist", "race"),
              rules = number("/liveops/list", "rules");
  auto old = fs::last_write_time(table);
  fs::copy_file(table, kept);
  fs::last_write_time(kept, old);
  std::ofstream(table, std::ios::app) << "\n";
  std::string second = number("/eventlist", "pinatas");
  EXPECT_NE(second, first);
  fs::rename(kept, table);
  EXPECT_NE(number("/eventlist", "pinatas"), second);
  std::ofstream(folder / "events.json", std::ios::app) << "\n";
  EXPECT_EQ(number("/eventlist", "race"), race) << "nothing of it has changed";
  EXPECT_EQ(number("/liveops/list", "rules"), rules);
  fs::last_write_time(folder / "liveops/data/GOfferSettings.csv", old);
  EXPECT_NE(number("/liveops/list", "rules"), rules);
  fs::remove_all(folder);
}

// Whatever comes, the answer is one that the game can live with: it would shut all online features after HTTP errors.
TEST_F(HomeServerTest, NoInputMakesItFail) {
  Device guest = NewGuest("Ada");
  for (std::string body : {"", "{", "[]", "null", "{\"username\":{}}", "{\"totalStar\":1e99}", "{\"giftIds\":7}", "{\"code\":[1]}",
                           "{\"levelMax\":-1}", "\xff\xfe"}) {
    for (const char* call :
         {"POST /api/user/postUser", "POST /userData", "DELETE /api/user/gift", "POST /giftcode/apply",
          "POST /user-guest/authenticate", "GET /api/user/levelScores?level=99999999999999999999",
          "GET /api/leaderboards/getLocalRankings?limit=-5&skip=%zz&&=&", "GET /userData?accessToken=' OR 1=1 --"}) {
      std::string line = call;
      HomeServer::Reply reply = server.Handle(
          {line.substr(0, line.find(' ')), line.substr(line.find(' ') + 1), body, guest.token, ""});
      EXPECT_EQ(reply.http, 200) << call << body;
      EXPECT_TRUE(json::parse(reply.body)["statusCode"] != 1) << call << body << reply.body;
    }
  }
  EXPECT_EQ(Call(guest, "POST", "/userData", json::parse(std::string(15, '[') + std::string(15, ']')))["statusCode"], 4);
  std::string deep = "{\"a\":" + std::string(100000, '[') + std::string(100000, ']') + "}";
  EXPECT_EQ(json::parse(server.Handle({"POST", "/userData", deep, guest.token, ""}).body)["statusCode"], 4);
}

TEST_F(HomeServerTest, NobodyStandsTwiceAmongALevelsScores) {
  Device guest = NewGuest("Ada");
  for (int level = 1; level <= 420; level++) {
    std::set<std::string> players;
    json reply = Call(guest, "GET", "/api/user/levelScores?level=" + std::to_string(level));
    for (const json& row : reply["data"]["bestScores"]) players.insert(row["userid"]);
    EXPECT_EQ(players.size(), 8u) << level;
  }
}

TEST_F(HomeServerTest, TeamsAreFoundedJoinedAndLeft) {
  Device guest = NewGuest("Ada", 60, 20);
  json teams = Call(guest, "GET", "/api/team/find?opt=1&type=1&level=20&league=0&limit=100&skip=0")["data"];
  ASSERT_GT(teams.size(), 10u);
  std::set<int> sizes;
  for (const json& team : teams) {
    EXPECT_TRUE(team["type"] == 1 && team["requiredLevel"] <= 20) << team;
    sizes.insert(team["memberCount"].get<int>());
  }
  EXPECT_GT(sizes.size(), 8u);
  json named = Call(guest, "GET", "/api/team/find?opt=0&name=book%20c")["data"];
  ASSERT_EQ(named.size(), 1u);
  EXPECT_EQ(Call(guest, "POST", "/api/team/join", named[0])["statusCode"], 5);
  EXPECT_EQ(Call(guest, "GET", "/api/team/myTeam?option=1")["statusCode"], 4);

  json joined = Call(guest, "POST", "/api/team/join", teams[0]);
  EXPECT_EQ(joined["data"]["memberCount"], teams[0]["memberCount"].get<int>() + 1);
  EXPECT_EQ(joined["data"]["members"][0]["role"], 1);
  EXPECT_GT(joined["data"]["members"][0]["levelMax"], 100) << "a captain";
  for (const json& each : joined["data"]["members"]) EXPECT_GE(each["levelMax"], 20) << "teams open here: " << each;
  EXPECT_EQ(joined["info"]["keyVals"].size(), 6u);
  EXPECT_EQ(Call(guest, "POST", "/api/team/join", teams[0]), joined);
  EXPECT_EQ(Call(guest, "POST", "/api/team/join", teams[1])["statusCode"], 11);
  EXPECT_EQ(Call(guest, "POST", "/api/team/kick", {{"userid", joined["data"]["members"][1]["userid"]}})["statusCode"], 5);
  Device mate = NewGuest("Eve", 1, 20);
  Call(mate, "POST", "/api/team/join", teams[0]);
  for (int i = 0; i < 2; i++) EXPECT_EQ(Call(guest, "POST", "/api/team/leave")["statusCode"], 0);
  EXPECT_EQ(Call(mate, "GET", "/api/team/myTeam?option=1")["data"]["members"].back()["role"], 2)
      << "who leaves without having led hands on nothing";

  json body = {{"name", "Our Team"}, {"icon", 3}, {"description", "Hi"}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  json founded = Call(guest, "POST", "/api/team/create", body);
  EXPECT_EQ(founded["data"]["memberCount"], 1);
  EXPECT_EQ(Call(guest, "POST", "/api/team/create", body)["data"]["teamid"], founded["data"]["teamid"]);
  now += 400;
  json members = Call(guest, "GET", "/api/team/myTeam?option=1")["data"]["members"];
  ASSERT_EQ(members.size(), 3u);
  EXPECT_EQ(Call(guest, "POST", "/api/team/create", body)["statusCode"], 11);
  EXPECT_EQ(Call(guest, "POST", "/api/team/kick", {{"userid", members[1]["userid"]}})["data"]["memberCount"], 2);
  body["description"] = "Hello";
  EXPECT_EQ(Call(guest, "PUT", "/api/team/myTeam", body)["data"]["teamid"], founded["data"]["teamid"]);
  for (int type : {2, 1}) {  // closed, and open again
    body["type"] = type;
    Call(guest, "PUT", "/api/team/myTeam", body);
    now += 3 * 86400;
    json grown = Call(guest, "GET", "/api/team/myTeam?option=1")["data"]["memberCount"];
    EXPECT_TRUE(type == 2 ? grown == 2 : grown > 4) << grown;
  }

  Device second = NewGuest("Ben", 1, 1);
  EXPECT_EQ(Call(second, "POST", "/api/team/join", founded["data"])["data"]["description"], "Hello");
  Call(guest, "POST", "/api/team/leave");
  json left = Call(second, "GET", "/api/team/myTeam?option=1")["data"]["members"];
  EXPECT_EQ(left.back()["username"], "Ben");
  EXPECT_EQ(left.back()["role"], 1);

  // A team that all players have left is open, and belongs to the next one who enters.
  body["type"] = 2;
  body["requiredLevel"] = 0;
  Call(second, "PUT", "/api/team/myTeam", body);
  Call(second, "POST", "/api/team/leave");
  now += 8000;
  json back = Call(guest, "POST", "/api/team/join", founded["data"])["data"]["members"].back();
  EXPECT_EQ(back["username"], "Ada");
  EXPECT_EQ(back["role"], 1);
  EXPECT_EQ(Call(second, "POST", "/api/team/join", founded["data"])["data"]["members"].back()["role"], 2);
  body["type"] = 1;

  for (int i = 0; i < 4; i++) {
    Call(guest, "POST", "/api/team/leave");
    body["name"] = "Team " + std::to_string(i);
    Call(guest, "POST", "/api/team/create", body);
  }
  now += 20 * 86400;
  EXPECT_GT(Call(guest, "GET", "/api/team/myTeam?option=1")["data"]["memberCount"], 10)
      << "mates come also to who has founded several";
}

// A captain decides who comes: a mate whom he has removed stays away, and a wish holds for those who come from then on.
TEST_F(HomeServerTest, MatesComeAsTheCaptainWishes) {
  now = DateTime(2026, 11, 16, 12).Seconds();  // a chest runs
  Device ada = NewGuest("Ada", 60, 20);
  json wishes = {{"name", "Our Team"},   {"icon", 3},          {"description", ""}, {"type", 1},
                 {"requiredLevel", 100}, {"requiredLeague", 0}};
  Call(ada, "POST", "/api/team/create", wishes);
  std::string self = Call(ada, "GET", "/api/user")["userData"]["userid"];
  auto mates = [&] {
    std::map<std::string, int> levels;
    json members = Call(ada, "GET", "/api/team/myTeam?option=1")["data"]["members"];
    for (const json& each : members)
      if (each["userid"] != self) levels[each["userid"]] = each["levelMax"];
    return levels;
  };
  auto score = [&] { return Call(ada, "GET", "/api/team/chestInfo")["data"]["chestInfo"]["score"].get<int>(); };
  now += 4 * 86400;
  std::map<std::string, int> first = mates();
  EXPECT_EQ(first.size(), 8u);
  for (const auto& [id, level] : first) EXPECT_GE(level, 100) << id;

  std::string removed = first.begin()->first;
  int before = score();
  Call(ada, "POST", "/api/team/kick", {{"userid", removed}});
  for (int type : {2, 1}) {  // closed, and open again, which also brings those who have waited
    wishes["type"] = type, wishes["requiredLevel"] = 300;
    Call(ada, "PUT", "/api/team/myTeam", wishes);
    EXPECT_EQ(score(), before);
    now += type * 3600;
  }
  now += 4 * 86400;
  std::map<std::string, int> later = mates();
  EXPECT_FALSE(later.contains(removed));
  EXPECT_GT(later.size(), first.size());
  for (const auto& [id, level] : later) EXPECT_TRUE(first.contains(id) || level >= 300) << id << " " << level;
  for (const auto& [id, level] : first) EXPECT_TRUE(id == removed || later.contains(id)) << "who is in stays: " << id;

  Chatter chat{server};
  std::set<std::string> announced;
  json page = chat.Join(Call(ada, "GET", "/api/gametoken"))["info"]["msgs"];
  for (const json& each : page)
    if (json::parse(each["msg"].get<std::string>()).value("nid", 0) == 1) announced.insert(each["userId"]);
  for (const auto& [id, level] : later) EXPECT_TRUE(first.contains(id) || announced.contains(id)) << id;
}

// He writes and is gone. Who was there answers in time, and nobody speaks before he has come.
TEST_F(HomeServerTest, OnlyWhoWasThereAnswers) {
  json wishes = {{"name", "Our Team"}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  for (bool isFounded : {true, false}) {
    Device ada = NewGuest("Ada", 60, 20);
    if (isFounded) Call(ada, "POST", "/api/team/create", wishes);
    else Call(ada, "POST", "/api/team/join", {{"teamid", "team-1"}});
    json access = Call(ada, "GET", "/api/gametoken");
    Chatter chat{server};
    chat.Join(access);
    int64_t asked = now;
    chat.Ask("chat", {{"type", 1}, {"msg", R"({"msg":"Hello all"})"}});
    now += 600;
    Chatter later{server};
    std::set<std::string> members = {access["userid"]};
    int answers = 0;
    json page = later.Join(access)["info"]["msgs"];
    for (const json& each : page) {
      std::string author = each["userId"];
      if (each["type"] != 1) members.insert(author);
      else if (isFounded) EXPECT_TRUE(members.contains(author)) << each;
      else answers += author != access["userid"] && each["createdate"] > asked && each["createdate"] < asked + 15;
    }
    EXPECT_EQ(answers, isFounded ? 0 : 1);
  }
}

TEST_F(HomeServerTest, MatesSayNothingTwiceInAWeek) {
  Device ada = NewGuest("Ada", 60, 20);
  Call(ada, "POST", "/api/team/join", {{"teamid", "team-1"}});
  for (int hour = 0; hour < 24 * 28; hour += 8, now += 8 * 3600) Call(ada, "GET", "/api/user/gift");
  Chatter chat{server};
  chat.Join(Call(ada, "GET", "/api/gametoken"));
  std::map<std::string, int64_t> said;
  int lines = 0;
  for (int offset = 0, total = 1; offset < total; offset += 100) {
    json page = chat.Ask("listmsg", {{"offset", offset}, {"limit", 100}})["info"];
    total = page["totalCount"];
    for (const json& each : page["msgs"]) {
      json message = json::parse(each["msg"].get<std::string>());
      EXPECT_TRUE(message.value("nid", 0) != 4 || message["lv"] >= 20) << "there are no teams below: " << message;
      if (each["type"] != 1) continue;
      std::string text = message["msg"];
      int64_t time = each["createdate"];
      EXPECT_TRUE(!said.contains(text) || time - said[text] > 7 * 86400) << text;
      said[text] = time;
      lines++;
    }
  }
  EXPECT_TRUE(lines > 35 * 3 && lines < 35 * 9) << lines << " in five weeks";
}

TEST_F(HomeServerTest, TheTeamTalksAndHelps) {
  Device guest = NewGuest("Ada", 60, 20);
  json team = Call(guest, "POST", "/api/team/join", {{"teamid", "team-1"}})["data"];
  json access = Call(guest, "GET", "/api/gametoken");
  Chatter chatter{server};
  std::string& sid = chatter.sid;
  auto get = [&] { return chatter.Get(); };
  auto post = [&](const std::string& packet) { return chatter.Post(packet); };
  auto take = [&](const std::string& name) { return chatter.Take(name); };
  auto ask = [&](const std::string& name, const json& record) { return chatter.Ask(name, record); };
  sid = json::parse(server.Handle({"GET", "/socket.io/?EIO=4&transport=polling", "", "", ""}).body.substr(1))["sid"];
  post("40/chat,");
  EXPECT_TRUE(get().body.starts_with("40/chat,{"));
  EXPECT_TRUE(get().waits);

  json join = {{"userId", "whoever"}, {"roomId", access["roomId"]}, {"accessToken", "guessed"}, {"option", 1}, {"offset", -1},
               {"limit", 30}};
  EXPECT_EQ(ask("join", join)["statusCode"], 4);
  EXPECT_EQ(ask("chat", {{"type", 1}, {"msg", "{\"msg\":\"Hello\"}"}})["statusCode"], 4);
  join["accessToken"] = access["accessToken"];
  json page = ask("join", join)["info"];
  EXPECT_EQ(page["msgs"].size(), 30u);
  EXPECT_GT(page["offsetVal"], 20);
  EXPECT_EQ(ask("listmsg", {{"offset", 0}, {"limit", 30}})["info"]["msgs"].size(), 30u);

  json said = ask("chat", {{"type", 1}, {"msg", R"({"msg":"Hello all","name":"Somebody else","avatar":3,"frame":0})"}});
  EXPECT_EQ(said["info"]["msgs"][0]["userId"], access["userid"]);
  EXPECT_NE(said["info"]["msgs"][0]["msg"].get<std::string>().find("Ada"), std::string::npos);
  EXPECT_EQ(take("news").size(), 1u);
  now += 13;
  EXPECT_GE(take("news").size(), 1u);  // a mate answers

  json help = {{"type", 3}, {"msg", R"({"rq":1,"ap":99,"name":"","avatar":0,"frame":0,"ids":null})"}};
  EXPECT_EQ(ask("chat", help)["statusCode"], 0);
  json early = ask("chat", help);
  EXPECT_EQ(early["statusCode"], 8);
  EXPECT_EQ(early["remainTime"], 14400);
  int steps = 0;
  bool gift = false;
  for (int i = 0; i < 50 && !gift; i++, now += 10)
    for (const json& change : take("updateMsg")) steps++, gift = gift || change["giftUsers"] == json::array({access["userid"]});
  EXPECT_TRUE(gift);
  EXPECT_GE(steps, 5);
  EXPECT_EQ(Call(guest, "GET", "/api/user/gift")["data"].size(), 1u);

  json pack = ask("chat",
                  {{"type", 5}, {"msg", R"({"packId":12,"cards":[1,2],"rq":3,"ap":0,"name":"","avatar":0,"frame":0,"ids":[]})"}});
  json id = pack["info"]["msgs"][0]["id"];
  EXPECT_EQ(ask("cancelhelp", {{"msgId", id}})["statusCode"], 8);
  EXPECT_EQ(ask("activehelp", {{"msgId", id}})["statusCode"], 3);  // not one's own
  for (int i = 0; i < 50; i++, now += 20) take("news");
  json gifts = Call(guest, "GET", "/api/user/gift")["data"];
  EXPECT_EQ(gifts.back()["items"][0], (json{{"addType", 2}, {"rewardType", 12}, {"amount", 1}}));
  EXPECT_EQ(ask("cancelhelp", {{"msgId", id}})["statusCode"], 3);  // never cards and pack

  page = ask("listmsg", {{"offset", 0}, {"limit", 100}})["info"];
  for (const json& each : page["msgs"]) EXPECT_NE(each["id"], id);
  now += 8 * 86400;
  int shared = 0;
  gifts = Call(guest, "GET", "/api/user/gift")["data"];
  for (const json& each : gifts) shared += each["sourceType"] == 7 || each["sourceType"] == 10;
  EXPECT_EQ(shared, 1);  // a mate has bought something
}

// It is that of the player's machine.
TEST_F(HomeServerTest, AClockThatWasAheadForAnEveningKeepsNobodyWaiting) {
  Device guest = NewGuest("Ada", 60, 20);
  Call(guest, "POST", "/api/team/join", {{"teamid", "team-1"}});
  auto ask = [&] {
    Chatter chat{server};
    chat.Join(Call(guest, "GET", "/api/gametoken"));
    return chat.Say(3, json::object())["statusCode"];
  };
  now += 20 * 86400;
  EXPECT_EQ(ask(), 0);
  now -= 20 * 86400;
  EXPECT_EQ(ask(), 8);
  EXPECT_EQ(CountMail(guest, 4), 1) << "his mates have helped at once";
  now += 14400;
  EXPECT_EQ(ask(), 0);
}

TEST_F(HomeServerTest, AnEveningAYearAheadOrBehindTakesNoMail) {
  Device guest = NewGuest("Ada", 60, 20);
  auto mail = [&] { return Call(guest, "GET", "/api/user/gift")["data"]; };
  Call(guest, "POST", "/giftcode/apply", {{"code", "WELCOME"}});
  json before = mail();
  ASSERT_EQ(before.size(), 1);
  now += 400 * 86400;
  mail();  // others come
  now -= 400 * 86400;
  EXPECT_EQ(mail()[0], before[0]);
  now -= 400 * 86400;
  Device other = NewGuest("Ben", 60, 20);
  Call(other, "POST", "/giftcode/apply", {{"code", "WELCOME"}});
  now += 400 * 86400;
  EXPECT_EQ(CountMail(other, 11), 1);

  // Nor does a year without a word.
  now += 500 * 86400;
  EXPECT_EQ(CountMail(other, 11), 1);
  EXPECT_EQ(mail()[0], before[0]);
}

// What one has bought for his team every mate gets, once, also when the report comes again, or weeks late.
TEST_F(HomeServerTest, AGiftForTheTeamReachesEveryMate) {
  now = DateTime(2024, 1, 1).Seconds() + (30 * 28 + 22) * 86400;
  Device ada = NewGuest("Ada", 60, 90), ben = NewGuest("Ben", 60, 90), eve = NewGuest("Eve", 60, 90);
  json team = Call(
      ada, "POST", "/api/team/create",
      {{"name", "Our Team"}, {"icon", 3}, {"description", "Hi"}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}})["data"];
  Call(ben, "POST", "/api/team/join", {{"teamid", team["teamid"]}});
  std::string window, season;
  json events = Call(ada, "GET", "/eventlist?clientVer=1.0&country=de")["data"];
  for (const json& event : events) {
    if (event["fromDate"] > now || event["toDate"] < now) continue;
    if (event["type"] == "TeamGift") window = event["id"];
    if (event["type"] == "MissionPass") season = event["id"];
  }
  ASSERT_FALSE(window.empty() || season.empty());
  auto report = [&](const Device& from, const std::string& eventId, const std::string& pack) {
    json log = {{"logName", "teamgift"}, {"keys", {"eventId", "pack"}}, {"vals", {eventId, pack}}};
    EXPECT_EQ(Call(from, "POST", "/tracking/userlogs", {{"logs", {log}}})["statusCode"], 0);
  };
  auto gifts = [&](const Device& of) {
    int count = 0;
    json mail = Call(of, "GET", "/api/user/gift")["data"];
    for (const json& each : mail) count += each["sourceType"] == 7;
    return count;
  };
  report(ada, window, "Gold");
  report(ada, window, "Gold");
  EXPECT_EQ(gifts(ben), 1);
  EXPECT_EQ(gifts(ada), 0) << "the buyer has his own";
  report(ben, window, "Gold");
  report(ada, window, "Nothing");
  report(ada, "teamgift-20200101", "Silver");
  report(eve, window, "Silver");
  EXPECT_EQ(gifts(ben), 1);
  EXPECT_EQ(gifts(ada), 1);
  // A payment counts once, also when another device tells of it; a second one of the same pack counts, too.
  auto pay = [&](const Device& from, const std::string& pack, const std::string& payment) {
    const std::string& sale = pack == "Mission Pass" ? season : window;
    json log = {{"logName", "teamgift"}, {"keys", {"eventId", "pack", "transId"}}, {"vals", {sale, pack, payment}}};
    Call(from, "POST", "/tracking/userlogs", {{"logs", {log}}});
  };
  int had = gifts(ben);
  for (const char* payment : {"A", "B", "A"}) pay(ada, "Gold", payment);
  EXPECT_EQ(gifts(ben), had + 2);
  // Nobody pays more often than that: they are invented.
  for (int i = 0; i < 20; i++) pay(ada, "Gold", "invented " + std::to_string(i));
  EXPECT_EQ(gifts(ben), had + 2);
  pay(ada, "Mission Pass", "C");
  json mail = Call(ben, "GET", "/api/user/gift")["data"];
  EXPECT_EQ(std::ranges::count(mail, 10, [](const json& gift) { return gift["sourceType"].get<int>(); }), 1) << mail;

  now += 20 * 86400;
  int before = gifts(ben);  // other mates may have bought something, too
  report(ada, window, "Silver");
  EXPECT_EQ(gifts(ben), before + 1);
}

// Nobody speaks for others, and who is no member any more neither writes nor reads.
TEST_F(HomeServerTest, ARoomBelongsToItsMembers) {
  Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 9, 4), eve = NewGuest("Eve", 9, 4);
  json team = Call(
      ada, "POST", "/api/team/create",
      {{"name", "Our Team"}, {"icon", 3}, {"description", "Hi"}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}})["data"];
  Call(ben, "POST", "/api/team/join", {{"teamid", team["teamid"]}});
  json benAccess = Call(ben, "GET", "/api/gametoken");
  Chatter first{server}, second{server}, stranger{server};
  EXPECT_EQ(first.Join(Call(ada, "GET", "/api/gametoken"))["statusCode"], 0);
  EXPECT_EQ(second.Join(benAccess)["statusCode"], 0);
  EXPECT_EQ(Call(eve, "GET", "/api/gametoken")["statusCode"], 4);
  Call(eve, "POST", "/api/team/join", {{"teamid", "team-1"}});
  json stolen = Call(eve, "GET", "/api/gametoken");
  stolen["roomId"] = team["teamid"];
  EXPECT_EQ(stranger.Join(stolen)["statusCode"], 4);

  // What is kept is made from what a message may say.
  first.Take("news");
  json said = second.Say(
      1, {{"msg", "Holy shit, a\nnew card"}, {"name", "Ada"}, {"avatar", "x"}, {"frame", 7}, {"extra", {1, 2}}})["info"]["msgs"][0];
  EXPECT_EQ(json::parse(said["msg"].get<std::string>()),
            (json{{"msg", "Holy ****, a new card"}, {"name", "Ben"}, {"avatar", 3}, {"frame", 0}}));
  std::vector<json> heard = first.Take("news");
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_EQ(heard[0], said);
  std::string long80, long81 = "ä";
  for (int i = 0; i < 80; i++) long80 += "ä", long81 += "ä";
  EXPECT_EQ(second.Say(1, {{"msg", long80}})["statusCode"], 0);
  EXPECT_EQ(second.Say(1, {{"msg", long81}})["statusCode"], 4);
  for (const json& bad : {json{{"msg", 7}}, json{{"msg", "  "}}, json::object()})
    EXPECT_EQ(second.Say(1, bad)["statusCode"], 4) << bad;
  EXPECT_EQ(second.Say(4, {{"nid", 2}, {"name", "Ada"}})["statusCode"], 4);  // only the server says who has left
  for (auto [told, kept] : {std::pair(999, 4), {2, 2}}) {  // he may tell later where he was
    json notice = second.Say(4, {{"nid", 5}, {"name", "Ada"}, {"lv", told}})["info"]["msgs"][0];
    EXPECT_EQ(json::parse(notice["msg"].get<std::string>())["lv"], kept);
  }
  EXPECT_EQ(second.Say(2, {{"nid", 2}})["statusCode"], 4);
  EXPECT_EQ(second.Say(5, {{"packId", "x"}, {"cards", "y"}})["statusCode"], 4);
  EXPECT_EQ(second.Say(3, json::object())["statusCode"], 0);
  EXPECT_EQ(second.Say(5, {{"packId", 11}, {"cards", {3, "x"}}})["statusCode"], 0);

  // He is removed while he writes: he hears it once, and nothing after it.
  json page = first.Ask("listmsg", {{"offset", 0}, {"limit", 100}})["info"];
  first.Take("updateMsg");
  second.Take("news");
  EXPECT_EQ(Call(ada, "POST", "/api/team/kick", {{"userid", benAccess["userid"]}})["statusCode"], 0);
  EXPECT_EQ(second.Say(1, {{"msg", "Am I still here?"}})["statusCode"], 4);
  EXPECT_EQ(second.Ask("listmsg", {{"offset", 0}, {"limit", 100}})["statusCode"], 4);
  heard = second.Take("news");
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_EQ(json::parse(heard[0]["msg"].get<std::string>())["nid"], 2);
  EXPECT_EQ(first.Take("updateMsg").back()["delUserMsgs"],
            (json{{{"userId", benAccess["userid"]}, {"type", 3}}, {{"userId", benAccess["userid"]}, {"type", 5}}}));
  EXPECT_EQ(first.Ask("listmsg", {{"offset", 0}, {"limit", 100}})["info"]["totalCount"],
            page["totalCount"].get<int>() - 1);  // two requests less, one notice more
  first.Say(1, {{"msg", "Bye"}});
  EXPECT_TRUE(second.Take("news").empty());
  Chatter again{server};
  EXPECT_EQ(again.Join(benAccess)["statusCode"], 4);
}

// The answer tells which gift has them: who hears it takes the cards at once, and never that gift, too.
TEST_F(HomeServerTest, FriendsHearOfEachOther) {
  Device ada = NewGuest("Ada", 60, 30), ben = NewGuest("Ben", 60, 30), eve = NewGuest("Eve", 60, 30);
  json wishes = {{"name", "Übermut"}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  Call(ada, "POST", "/api/team/create", wishes);
  json found = Call(ben, "GET", "/api/team/find?opt=0&name=%C3%BCberm")["data"];
  ASSERT_EQ(found.size(), 1u);
  for (const Device* each : {&ben, &eve}) Call(*each, "POST", "/api/team/join", found[0]);
  auto mark = [&](const Device& device, const char* name) { return Post(device, name, 60, 30)["data"]["notifyMark"]; };
  Chatter chat{server}, friends{server};
  chat.Join(Call(ada, "GET", "/api/gametoken"));
  json request = chat.Say(3, json::object())["info"]["msgs"][0];
  EXPECT_EQ(json::parse(request["msg"].get<std::string>())["rq"], 2);
  EXPECT_EQ(mark(ben, "Ben"), 1);
  friends.Join(Call(ben, "GET", "/api/gametoken"));
  EXPECT_EQ(mark(ben, "Ben"), 0);

  // Who could have helped is gone: the one who has is enough.
  EXPECT_EQ(friends.Ask("activehelp", {{"msgId", request["id"]}})["helpScore"], 1);
  std::string who = Call(eve, "GET", "/api/user")["userData"]["userid"];
  Call(ada, "POST", "/api/team/kick", {{"userid", who}});
  EXPECT_EQ(Call(ada, "GET", "/api/user/gift")["data"].size(), 1u);
  EXPECT_EQ(Call(eve, "GET", "/api/team/myTeam?option=1")["info"]["keyVals"][0]["k"], "Removed");

  auto helps = [&] {
    json members = Call(ben, "GET", "/api/team/myTeam?option=1")["data"]["members"];
    return std::ranges::find(members, "Ben", [](const json& each) { return each["username"].get<std::string>(); })->at("helpScore");
  };
  EXPECT_EQ(helps(), 1);
  now += 7 * 86400;
  EXPECT_EQ(helps(), 0) << "of this week";
}

// Who sends and never reads, and who only knocks, costs nobody else his chat.
TEST_F(HomeServerTest, AFloodEndsAtItsOwnSession) {
  Device guest = NewGuest("Ada", 60, 20);
  Call(guest, "POST", "/api/team/join", {{"teamid", "team-1"}});
  json access = Call(guest, "GET", "/api/gametoken");
  Chatter chatter{server}, flood{server};
  chatter.Join(access);
  flood.Join(access);
  std::string packets;
  for (int i = 0; i < 2000; i++) packets += "42/chat,[\"listmsg\",{\"offset\":0,\"limit\":100}]\x1e";
  flood.Post(packets);
  EXPECT_EQ(flood.Get().http, 400);
  for (int i = 0; i < 1500; i++) Chatter{server}.Get();
  Chatter late{server};
  EXPECT_EQ(late.Join(access)["statusCode"], 0);
  EXPECT_EQ(chatter.Say(1, {{"msg", "Hello"}})["statusCode"], 0);

  // Of all requests that wait in one session only the newest goes on, and a player has few of them.
  late.Get();
  auto poll = [&](int64_t again) {
    return server.Handle({"GET", "/socket.io/?EIO=4&transport=polling&sid=" + late.sid, "", "", "", again});
  };
  int64_t older = poll(0).waits, newer = poll(0).waits;
  EXPECT_EQ(poll(older).body, "6");
  EXPECT_EQ(poll(newer).waits, newer);
  std::vector<Chatter> many(20, Chatter{server});
  for (Chatter& each : many) EXPECT_EQ(each.Join(access)["statusCode"], 0);
  EXPECT_EQ(std::ranges::count(many, 200, [](Chatter& each) { return each.Get().http; }), 5);
}

TEST_F(HomeServerTest, CardsOfAWithdrawnRequestComeBackByMail) {
  Device ada = NewGuest("Ada", 60, 20);
  Call(ada, "POST", "/api/team/create",
       {{"name", "Our Team"}, {"icon", 3}, {"description", "Hi"}, {"type", 2}, {"requiredLevel", 0}, {"requiredLeague", 0}});
  Chatter chat{server};
  chat.Join(Call(ada, "GET", "/api/gametoken"));
  json asked = chat.Say(5, {{"packId", 11}, {"cards", {3, 4}}})["info"]["msgs"][0];
  for (int i = 0; i < 18; i++, now += 50) chat.Take("news");
  json back = chat.Ask("cancelhelp", {{"msgId", asked["id"]}});
  EXPECT_EQ(back["statusCode"], 0);
  json gifts = Call(ada, "GET", "/api/user/gift")["data"];
  ASSERT_EQ(gifts.size(), 1u);
  EXPECT_EQ(gifts[0]["giftId"], back["giftId"]);
  EXPECT_EQ(gifts[0]["info"][0], (json{{"name", "cards"}, {"value", "3;4"}}));

  // Asked for on an evening that was ahead: he needn't wait for that day, and its name stays.
  Chatter ahead{server}, later{server};
  now += 20 * 86400;
  ahead.Join(Call(ada, "GET", "/api/gametoken"));
  asked = ahead.Say(5, {{"packId", 11}, {"cards", {3, 4}}})["info"]["msgs"][0];
  now -= 20 * 86400;
  later.Join(Call(ada, "GET", "/api/gametoken"));
  EXPECT_EQ(later.Ask("cancelhelp", {{"msgId", asked["id"]}})["info"]["msgs"][0]["createdate"], asked["createdate"]);
}

// For a pack that waits in his mail, whichever progress he chooses as he signs in.
TEST_F(HomeServerTest, CardsArePaidByTheProgressThatHasGivenThem) {
  json copy = {{"data", {{"levelMax", 30}}}, {"stats", json::object()}};
  int accounts = 0;
  for (bool isGuests : {false, true})
    for (bool takesCopy : {false, true}) {
      std::string name = "ada" + std::to_string(++accounts);
      Device phone = NewGuest("Ada", 60, 30), guest = NewGuest("Guest", 60, 30);
      copy["accessToken"] = Link(phone, name);
      phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];

      const Device& giver = isGuests ? guest : phone;
      Call(giver, "POST", "/api/team/join", {{"teamid", "team-1"}});
      Chatter chat{server};
      chat.Join(Call(giver, "GET", "/api/gametoken"));
      EXPECT_EQ(chat.Say(5, {{"packId", 11}, {"cards", {3, 4}}})["statusCode"], 0);
      now += 600;
      EXPECT_NE(Call(giver, "GET", "/api/user/gift").dump().find("\"3;4\""), std::string::npos);

      copy["accessToken"] = Link(guest, name);
      guest.hash = phone.hash;
      EXPECT_EQ(Call(guest, "POST", takesCopy ? "/userData/resolveRestore" : "/userData", copy)["statusCode"], 0);
      json mail = Call(guest, "GET", "/api/user/gift")["data"];
      EXPECT_EQ(mail.size(), 1u) << name;
      EXPECT_EQ(mail.dump().find("\"given\"") != std::string::npos, isGuests != takesCopy) << name;
    }
}

// They wait for the progress that has given them, which knows their request. Another one isn't asked to pay them.
TEST_F(HomeServerTest, CardsComeBackWhicheverProgressGoesOn) {
  json wishes = {{"name", ""}, {"icon", 3}, {"description", ""}, {"type", 2}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  json copy = {{"data", {{"levelMax", 30}}}, {"stats", json::object()}};
  int accounts = 0;
  for (bool isAccountInTeam : {false, true})
    for (bool takesCopy : {false, true}) {
      std::string name = "ada" + std::to_string(++accounts);
      Device phone = NewGuest("Ada", 60, 30), guest = NewGuest("Guest", 60, 30);
      wishes["name"] = "Phone " + std::to_string(accounts);
      if (isAccountInTeam) Call(phone, "POST", "/api/team/create", wishes);
      copy["accessToken"] = Link(phone, name);
      guest.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];

      wishes["name"] = "Guest " + std::to_string(accounts);
      std::string hash = std::exchange(guest.hash, "");
      Call(guest, "POST", "/api/team/create", wishes);
      Chatter chat{server};
      chat.Join(Call(guest, "GET", "/api/gametoken"));
      EXPECT_EQ(chat.Say(5, {{"packId", 11}, {"cards", {3, 4}}})["statusCode"], 0);
      copy["accessToken"] = Link(guest, name);
      guest.hash = hash;
      EXPECT_EQ(Call(guest, "POST", takesCopy ? "/userData/resolveRestore" : "/userData", copy)["statusCode"], 0);
      Call(phone, "POST", "/api/team/leave");
      std::string mail = Call(phone, "GET", "/api/user/gift").dump();
      EXPECT_TRUE(mail.find("\"cards\"") != mail.npos && mail.find("\"givenAt\"") != mail.npos) << name;
      EXPECT_EQ(mail.find(R"("given","value":"3;4")") != mail.npos, !takesCopy) << name;
    }
}

TEST_F(HomeServerTest, CardsThatWaitOutlastASignOut) {
  json wishes = {{"name", ""}, {"icon", 3}, {"description", ""}, {"type", 2}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  for (bool isTakenBack : {true, false}) {
    std::string name = isTakenBack ? "ada" : "ben";
    Device phone = NewGuest(name, 60, 30), guest = NewGuest(name, 60, 30);
    json copy = {{"data", {{"levelMax", 30}}}, {"stats", json::object()}, {"accessToken", Link(phone, name)}};
    phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];
    wishes["name"] = "Team of " + name;
    Call(phone, "POST", "/api/team/create", wishes);
    Chatter chat{server};
    chat.Join(Call(phone, "GET", "/api/gametoken"));
    json asked = chat.Say(5, {{"packId", 11}, {"cards", {3, 4}}})["info"]["msgs"][0];
    if (isTakenBack) Call(phone, "POST", "/api/team/leave");

    // The same phone, after he has played on as a guest.
    copy["accessToken"] = Link(guest, name);
    guest.hash = phone.hash;
    guest.hash = Call(guest, "POST", "/userData", copy)["data"]["dataHash"];
    if (!isTakenBack) {
      now += 1000;
      Chatter again{server};
      again.Join(Call(guest, "GET", "/api/gametoken"));
      json back = again.Ask("cancelhelp", {{"msgId", asked["id"]}});
      EXPECT_EQ(back["statusCode"], 0);
      EXPECT_EQ(back["giftId"], "") << "the mail alone brings them";
    }
    json mail = Call(guest, "GET", "/api/user/gift")["data"];
    ASSERT_EQ(mail.size(), 1u) << name;
    EXPECT_EQ(mail[0]["info"][0], (json{{"name", "cards"}, {"value", "3;4"}}));
    EXPECT_NE(mail.dump().find(asked["createdate"].dump()), std::string::npos);
  }
}

// Who invents guests gets no further than a family.
TEST_F(HomeServerTest, ADayHasRoomForSoManyTeamsAndRequests) {
  Device ada = NewGuest("Ada", 60, 30);
  ada.user = 1000;
  json wishes = {{"name", "Our Team"}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  json team = Call(ada, "POST", "/api/team/create", wishes)["data"];
  auto enter = [&](std::optional<int64_t> user) {
    Device guest = NewGuest("Guest", 60, 30);
    guest.user = user;
    return Call(guest, "POST", "/api/team/join", team)["statusCode"].get<int>();
  };
  auto enterAll = [&](int64_t user) {
    int entered = 0;
    for (int i = 0; i < 25; i++) entered += enter(user) == 0;
    return entered;
  };
  EXPECT_EQ(enterAll(1000), 19);
  EXPECT_EQ(enterAll(-1), 20) << "those who can't be told are one";
  EXPECT_EQ(enter(1001), 0);
  now += 86400;
  EXPECT_EQ(enter(1000), 0);

  int asked = 0;
  for (int i = 0; i < 25; i++) {
    Device guest = NewGuest("Guest", 60, 30);
    wishes["name"] = "Team " + std::to_string(i);
    Call(guest, "POST", "/api/team/create", wishes);
    Chatter chat{server};
    chat.user = 1000;
    chat.Join(Call(guest, "GET", "/api/gametoken"));
    asked += chat.Say(3, json::object())["statusCode"] == 0;
  }
  EXPECT_EQ(asked, 20);
}

// Half of what its author writes may be missing for a while: a slip there takes nobody's game, nor his way into another team.
TEST(HomeServer, WhatIsMissingStopsNobody) {
  namespace fs = std::filesystem;
  fs::path folder = CopyOfContent("missing");
  std::ofstream(folder / "teams.json")
      << R"([{"id": "gone", "name": "Gone", "mood": "merry"}, {"id": "here", "name": "Here", "mood": "calm"}])";
  std::ofstream(folder / "chat.json") << "{";
  int64_t now = DateTime(2026, 11, 28, 12).Seconds();
  HomeServer server({.content = folder, .clock = [&now] { return now; }, .seed = 1});
  json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
  auto status = [&](const char* method, const char* path, const json& body = json::object()) {
    return json::parse(server.Handle({method, path, body.dump(), guest["accessToken"], ""}).body)["statusCode"];
  };
  EXPECT_EQ(status("POST", "/api/user/postUser", {{"username", "Ada"}, {"totalStar", 60}, {"levelMax", 30}, {"countryCode", "de"}}),
            0);
  EXPECT_EQ(status("POST", "/api/team/join", {{"teamid", "gone"}}), 0);
  auto enter = [&](Chatter& chat) {
    chat.Join(json::parse(server.Handle({"GET", "/api/gametoken", "", guest["accessToken"], ""}).body));
  };
  Chatter former{server};
  enter(former);
  EXPECT_EQ(former.Say(5, {{"packId", 11}, {"cards", {1, 2}}})["statusCode"], 0);

  std::ofstream(folder / "teams.json") << R"([{"id": "here", "name": "Here", "mood": "calm"}])";
  std::ofstream(folder / "state.json") << "[]";
  std::ofstream(folder / "rewards.json") << R"({"places": [{"items": [{"rewardType": "Coyn", "amount": 5}]}]})";
  now += 7 * 86400;  // into the next season
  EXPECT_EQ(status("GET", "/api/user"), 0);
  EXPECT_EQ(status("GET", "/event/leaderboard?lbname=chestleague_myteam"), 3);
  EXPECT_EQ(status("GET", "/api/team/myTeam?option=1"), 4);
  EXPECT_EQ(status("POST", "/api/team/join", {{"teamid", "here"}}), 0);

  // Whoever asks in that time gets his pack, and his coins once they are in the list; beside the cards from the team that is gone.
  Chatter chat{server};
  enter(chat);
  EXPECT_EQ(chat.Say(1, {{"msg", "Hello"}})["statusCode"], 0);
  EXPECT_EQ(chat.Say(3, json::object())["statusCode"], 0);
  EXPECT_EQ(chat.Say(5, {{"packId", 11}, {"cards", {3, 4}}})["statusCode"], 0);
  auto mail = [&] {
    return json::parse(server.Handle({"GET", "/api/user/gift", "", guest["accessToken"], ""}).body)["data"].size();
  };
  now += 1800;
  EXPECT_EQ(mail(), 2u);
  std::ofstream(folder / "rewards.json") << R"({"help": [{"rewardType": "Coin", "amount": 5}]})";
  now += 60;
  EXPECT_EQ(mail(), 3u);

  // A chest that is full, with a reward that nobody knows: the rest of the mail comes, and the chest when it can.
  now = DateTime(2026, 12, 14, 12).Seconds();
  auto write = [&](const char* rewards) {
    std::ofstream(folder / "tables/teamchest_rewards.csv")
        << "chestLevel,rank,rewardTypeList,rewardAmountList,rewardAddTypeList\n,,,,\nStone,1," << rewards << "\n";
  };
  write("Coyn,80,Item");
  EXPECT_EQ(status("POST", "/api/user/postUser", {{"levelMax", 130}}), 0);
  now += 7 * 86400;
  EXPECT_EQ(status("POST", "/giftcode/apply", {{"code", "welcome"}}), 0);
  size_t others = mail();
  EXPECT_GE(others, 1u);
  write(R"("Coin; Hammer","1,080; 1",Item; item)");  // as spreadsheets write them, and people
  EXPECT_EQ(mail(), others + 1);
  fs::remove_all(folder);
}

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

  Device late = NewGuest("Bob", 60, 20);  // who helps, and doesn't look until it is over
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
  int prizes = 0;
  json waiting = Call(guest, "GET", "/api/user/gift")["data"];
  for (const json& each : waiting) prizes += each["sourceType"] == 12;
  EXPECT_EQ(prizes, 1);
  auto chests = [&] {
    int count = 0;
    json mail = Call(late, "GET", "/api/user/gift")["data"];
    for (const json& each : mail) count += each["sourceType"] == 11;
    return count;
  };
  int waits = chests();
  EXPECT_GE(waits, int(gifts.size()));
  now += 5 * 86400;
  EXPECT_EQ(chests(), waits) << "each comes once, and nobody plays on";
}

// He has left his team for a moment. His points wait there for him, and nobody counts them twice.
TEST_F(HomeServerTest, WhoComesBackHasHisPointsAgain) {
  now = DateTime(2026, 11, 16, 12).Seconds();
  Device ada = NewGuest("Ada", 60, 20);
  std::string self = Call(ada, "GET", "/api/user")["userData"]["userid"];
  auto enter = [&](const char* team) { Call(ada, "POST", "/api/team/join", {{"teamid", team}}); };
  using Seen = std::pair<int, int>;  // his own points, and the team's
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
  auto prizes = [&] { return CountMail(ada, 12); };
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
  json wishes = {{"name", ""}, {"icon", 3}, {"description", ""}, {"type", 2}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  std::vector<Device> captains;
  for (const char* name : {"Ada", "Ben", "Eve"}) {
    captains.push_back(NewGuest(name, 60, 20));
    wishes["name"] = std::string("Team ") + name;
    Call(captains.back(), "POST", "/api/team/create", wishes);
  }
  for (int day = 1; day < 6; day++) {  // a hundred levels count in a day; Eve rests on the last one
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

// Older servers named a round by its window and number. That window has moved since: what was won in a week still counts for it, and
// its prize comes once.
TEST(HomeServer, ARoundKeepsItsPointsWhenTheWindowMoves) {
  std::string store = std::filesystem::temp_directory_path() / ("rollix-rounds-" + std::to_string(::getpid()));
  int64_t now = DateTime(2026, 12, 23, 12).Seconds();
  json user;
  // The server starts, and he has won levels up to this one. Gives his points in the running round, and the prizes in his mail.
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
    for (const json& gift : mail["data"]) seen.second += gift["sourceType"] == 12;
    return seen;
  };
  auto nameAsBefore = [&] {
    home::Database other(store);
    home::Transaction change(other);
    for (const char* sql : {"UPDATE score SET event = ? WHERE event = ?", "UPDATE gift SET cause = ? WHERE cause = ?",
                            "UPDATE code SET code = ? WHERE code = ?"})
      change.Run(sql, "teamleague-20261130-3", "teamleague-20261221");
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
  for (const char* part : {"", ".head", "-wal", "-shm"}) std::filesystem::remove(store + part);
}

// Older servers worked out who is in a founded team each time, whatever level it asked for, and kept all others out of a closed one.
TEST(HomeServer, AnOlderServersMatesStay) {
  std::string store = std::filesystem::temp_directory_path() / ("rollix-mates-" + std::to_string(::getpid()));
  int64_t now = DateTime(2026, 12, 23, 12).Seconds();
  {
    home::Database old(store);
    home::Transaction change(old);
    change.Run("INSERT INTO world VALUES(?, 7)", now - 60 * 86400);
    for (const char* team : {"open", "closed"}) {
      change.Run("INSERT INTO team VALUES(?1, ?1, 0, ?2, '', 300, 0, ?3)", team, *team == 'o' ? 1 : 2, now - 10 * 86400);
      change.Run("INSERT INTO player(id, username, team, role) VALUES(?1 || '-captain', 'Ada', ?1, 1)", team);
    }
    for (int i = 0; i < 500; i++)  // all but one, who is in, and one of them had to go
      if (i != 310) change.Run("INSERT INTO removed VALUES('closed', ?)", "neighbour-" + std::to_string(i));
    change.Run("INSERT INTO removed VALUES('open', 'neighbour-395')");
    change.Run("INSERT INTO message VALUES('closed', 1, 'neighbour-305', 2, '{\"lv\":0,\"nid\":2,\"note\":\"\"}', ?1, ?1)", now);
    change.Run("INSERT INTO message VALUES('closed', 2, 'neighbour-310', 2, '{\"lv\":0,\"nid\":1,\"note\":\"\"}', ?1, ?1)", now);
    change.Commit();
  }
  for (int start = 0; start < 2; start++) {
    home::World world({.store = store, .clock = [&now] { return now; }, .seed = 1});
    std::vector<home::Player> open = world.teams.Members("open"), closed = world.teams.Members("closed");
    EXPECT_EQ(open.size(), 14u) << "the captain, and fourteen mates but one";
    EXPECT_TRUE(std::ranges::any_of(open, [](const home::Player& each) { return each.computed && each.level < 300; }));
    EXPECT_EQ(closed.size(), 2u);
    EXPECT_EQ(world.database.Rows("SELECT * FROM removed WHERE team = 'closed'").size(), 1u);
  }
  for (const char* part : {"", ".head", "-wal", "-shm"}) std::filesystem::remove(store + part);
}

// A team's chests belong to those who filled them: who comes late gets only the later ones, and who goes leaves his points.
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
  json wanted = {{"name", "Our Team"}, {"icon", 3}, {"type", 2}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  json team = Call(ada, "POST", "/api/team/create", wanted)["data"];
  win(ada, 120);  // a hundred points count in a day at most: one chest is full
  Call(ada, "PUT", "/api/team/myTeam", {{"type", 1}});
  Call(ben, "POST", "/api/team/join", team);
  win(ben, 30);
  EXPECT_TRUE(Call(ben, "GET", "/api/team/chestGift")["giftIds"].empty()) << "it was full before he came";
  win(ben, 50);
  EXPECT_EQ(Call(ben, "GET", "/api/team/chestGift")["giftIds"].size(), 1u);

  Call(ada, "POST", "/api/team/leave");  // she has never looked
  EXPECT_EQ(chests(ada), 2);
  EXPECT_GE(Call(ben, "GET", "/api/team/chestInfo?id=teamchest")["data"]["chestInfo"]["score"], 130);

  // Another team's are hers, and have the same names: who goes on with Ada's progress has had them.
  Device eva = NewGuest("Eva", 60, 20);
  wanted["name"] = "Next Team";
  Call(eva, "POST", "/api/team/create", wanted);
  win(eva, 120);
  json own = Call(eva, "GET", "/api/team/chestGift")["giftIds"];
  ASSERT_EQ(own.size(), 1u);
  EXPECT_EQ(own[0], Call(ada, "GET", "/api/user/gift")["data"][0]["giftId"]);
}

// Two progresses become one account's. Which one he goes on with, the levels that he wins from there count, and those of the other don't.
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

// The game alone knows what was won and paid, so one can invent it: it brings what he could have played, however many accounts he has.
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
      each.user = 1000;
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
  EXPECT_LE(total(), before + 100);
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

TEST_F(HomeServerTest, FilesComeFromTheirFolderAlone) {
  auto get = [&](const std::string& path) { return server.Handle({"GET", path, "", "", ""}); };
  HomeServer::Reply rules = get("/liveops.zip");
  EXPECT_EQ(rules.http, 200);
  EXPECT_TRUE(rules.body.starts_with("PK"));
  EXPECT_NE(rules.body.find("data/GOfferSettings.csv"), std::string::npos);
  for (const char* path :
       {"/tables/../codes.json", "/tables/%2e%2e/codes.json", "/tables/..%2fcodes.json", "//etc/passwd", "/tables//etc/passwd",
        "/codes.json", "/..", "/tables/", "/tables", "/.git/config", "/%00", "/tables/pinatas.csv%00", "tables/pinatas.csv", ""})
    EXPECT_EQ(get(path).http, 404) << path;
}
