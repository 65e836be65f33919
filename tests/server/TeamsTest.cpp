/*
 * These tests drive a server's team calls through simulated devices and read the JSON answers,
 * where statusCode 0 means that a call went through. Time is the variable now, which a test moves
 * by hand, so mates arrive and captains change without waiting. Most tests found or join a team,
 * move the clock, and then look at the team's members. Two tests open a home::World directly on a
 * store of their own, because they need several starts on the same data. Steps within a test build
 * on each other, so moving a call or a clock step changes what later counts mean.
 */
#include <map>
#include <set>

#include "World.h"
#include "rankings/Players.h"
#include "server/ServerFixture.h"
#include "teams/Teams.h"

TEST_F(HomeServerTest, TeamsAreFoundedJoinedAndLeft) {
  Device guest = NewGuest("Ada", 60, 20);
  // The same filter values are checked on each answer below: type 1, and a required level of at
  // most 20.
  json teams = Call(guest, "GET", "/api/team/find?opt=1&type=1&level=20&league=0&limit=100&skip=0")["data"];
  // An ASSERT, since teams[0] and teams[1] are used further down and the test can't go on without
  // them.
  ASSERT_GT(teams.size(), 10u);
  std::set<int> sizes;
  for (const json& team : teams) {
    EXPECT_TRUE(team["type"] == 1 && team["requiredLevel"] <= 20) << team;
    sizes.insert(team["memberCount"].get<int>());
  }
  EXPECT_GT(sizes.size(), 8u);
  // Only part of the name is sent, with %20 for the space, and it has to match exactly one team.
  json named = Call(guest, "GET", "/api/team/find?opt=0&name=book%20c")["data"];
  ASSERT_EQ(named.size(), 1u);
  // The refusal must also leave no trace: the next call answers 4, so the guest is still in no
  // team.
  EXPECT_EQ(Call(guest, "POST", "/api/team/join", named[0])["statusCode"], 5);
  EXPECT_EQ(Call(guest, "GET", "/api/team/myTeam?option=1")["statusCode"], 4);

  json joined = Call(guest, "POST", "/api/team/join", teams[0]);
  EXPECT_EQ(joined["data"]["memberCount"], teams[0]["memberCount"].get<int>() + 1);
  EXPECT_EQ(joined["data"]["members"][0]["role"], 1);
  EXPECT_GT(joined["data"]["members"][0]["levelMax"], 100) << "a captain";
  for (const json& each : joined["data"]["members"]) EXPECT_GE(each["levelMax"], 20) << "teams open here: " << each;
  EXPECT_EQ(joined["info"]["keyVals"].size(), 6u);
  // The whole answer is compared, so a repeated join must neither add the guest a second time nor
  // fail. Another team is refused with 11 as long as the guest is in this one.
  EXPECT_EQ(Call(guest, "POST", "/api/team/join", teams[0]), joined);
  EXPECT_EQ(Call(guest, "POST", "/api/team/join", teams[1])["statusCode"], 11);
  // The guest is in the team but doesn't lead it, so the kick is refused. Later the same call
  // works, once the guest has founded a team.
  EXPECT_EQ(Call(guest, "POST", "/api/team/kick", {{"userid", joined["data"]["members"][1]["userid"]}})["statusCode"], 5);
  Device mate = NewGuest("Eve", 1, 20);
  Call(mate, "POST", "/api/team/join", teams[0]);
  // The second round leaves when there is no team any more, and that still answers 0.
  for (int i = 0; i < 2; i++) EXPECT_EQ(Call(guest, "POST", "/api/team/leave")["statusCode"], 0);
  EXPECT_EQ(Call(mate, "GET", "/api/team/myTeam?option=1")["data"]["members"].back()["role"], 2)
      << "who leaves without having led hands on nothing";

  json body = {{"name", "Our Team"}, {"icon", 3}, {"description", "Hi"}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  json founded = Call(guest, "POST", "/api/team/create", body);
  EXPECT_EQ(founded["data"]["memberCount"], 1);
  // Sent twice at the same moment, the request gives back the same team. After 400 seconds the
  // same body is refused with 11, so a repeat counts as one for a short time only.
  EXPECT_EQ(Call(guest, "POST", "/api/team/create", body)["data"]["teamid"], founded["data"]["teamid"]);
  now += 400;
  json members = Call(guest, "GET", "/api/team/myTeam?option=1")["data"]["members"];
  // The founder and two mates, who have come within 400 seconds. Removing one leaves 2, which is
  // where size starts below.
  ASSERT_EQ(members.size(), 3u);
  EXPECT_EQ(Call(guest, "POST", "/api/team/create", body)["statusCode"], 11);
  EXPECT_EQ(Call(guest, "POST", "/api/team/kick", {{"userid", members[1]["userid"]}})["data"]["memberCount"], 2);
  body["description"] = "Hello";
  EXPECT_EQ(Call(guest, "PUT", "/api/team/myTeam", body)["data"]["teamid"], founded["data"]["teamid"]);
  int size = 2;
  // Each round changes the type, lets three days pass and expects more members than the round
  // before. The closed round comes first, so growth there can't stem from the team being open.
  for (int type : {2, 1}) {  // closed, and open again: nobody who plays there alone stays alone
    body["type"] = type;
    Call(guest, "PUT", "/api/team/myTeam", body);
    now += 3 * 86400;
    const int grown = Call(guest, "GET", "/api/team/myTeam?option=1")["data"]["memberCount"];
    EXPECT_GT(grown, size);
    size = grown;
  }

  Device second = NewGuest("Ben", 1, 1);
  EXPECT_EQ(Call(second, "POST", "/api/team/join", founded["data"])["data"]["description"], "Hello");
  // The captain leaves while Ben is in the team, so the role goes to him and not to one of the
  // computed mates, though they were there before him.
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
  // Ben once led this team, but Ada has entered the empty team first, so he comes back with role
  // 2.
  EXPECT_EQ(Call(second, "POST", "/api/team/join", founded["data"])["data"]["members"].back()["role"], 2);
  body["type"] = 1;

  // Leaving comes first in each round, because founding is refused while the guest is in a team.
  // After the loop the guest is in "Team 3", the one whose size is read.
  for (int i = 0; i < 4; i++) {
    Call(guest, "POST", "/api/team/leave");
    body["name"] = "Team " + std::to_string(i);
    Call(guest, "POST", "/api/team/create", body);
  }
  now += 20 * 86400;
  EXPECT_GT(Call(guest, "GET", "/api/team/myTeam?option=1")["data"]["memberCount"], 10)
      << "mates come also to who has founded several";
}

// A captain decides who comes: a mate whom the captain has removed stays away, and a wish holds for those who come from then on.
TEST_F(HomeServerTest, MatesComeAsTheCaptainWishes) {
  // A fixed date keeps the chest's score readable throughout: the test moves the clock by 4 days,
  // 3 hours and 4 days again.
  now = DateTime(2026, 11, 16, 12).Seconds();  // a chest runs
  Device ada = NewGuest("Ada", 60, 20);
  json wishes = {{"name", "Our Team"},   {"icon", 3},          {"description", ""}, {"type", 1},
                 {"requiredLevel", 100}, {"requiredLeague", 0}};
  Call(ada, "POST", "/api/team/create", wishes);
  std::string self = Call(ada, "GET", "/api/user")["userData"]["userid"];
  // Maps the id of each mate to the level, without Ada herself, whose level need not meet her own
  // wish.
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
  // Taken before the kick, so the checks in the loop show that neither the removal nor the new
  // wishes change the team's score.
  int before = score();
  Call(ada, "POST", "/api/team/kick", {{"userid", removed}});
  // The wish rises from 100 to 300 while the team is closed. It stays closed for two hours and is
  // then open for one, before the four days in which others may come.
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
  // A mate from the first list may stay with level 100, but one who came later needs 300. The next
  // line checks the other direction: of the first ones, only the removed mate may be missing.
  for (const auto& [id, level] : later) EXPECT_TRUE(first.contains(id) || level >= 300) << id << " " << level;
  for (const auto& [id, level] : first) EXPECT_TRUE(id == removed || later.contains(id)) << "who is in stays: " << id;

  Chatter chat{server};
  std::set<std::string> announced;
  json page = chat.Join(Call(ada, "GET", "/api/gametoken"))["info"]["msgs"];
  // The field msg is itself a string of JSON, so it is parsed a second time. A nid of 1 is taken
  // as the line for a new mate, and a line without nid counts as 0.
  for (const json& each : page)
    if (json::parse(each["msg"].get<std::string>()).value("nid", 0) == 1) announced.insert(each["userId"]);
  for (const auto& [id, level] : later) EXPECT_TRUE(first.contains(id) || announced.contains(id)) << id;
}

// Computed neighbours are for players without mates: each founder of a team gets some, and where a class plays they make room.
TEST_F(HomeServerTest, NeighboursGiveWay) {
  json wishes = {{"name", ""}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  std::vector<Device> founders;
  // The founder is added before the name is made, so the first team is "Team 1" and belongs to
  // founders[0]. That pairing is needed at the end, where sizeOf(founders[0]) is the size of
  // first.
  auto found = [&] {
    founders.push_back(NewGuest("Founder", 60, 20));
    wishes["name"] = "Team " + std::to_string(founders.size());
    return Call(founders.back(), "POST", "/api/team/create", wishes)["data"];
  };
  auto sizeOf = [&](const Device& who) { return Call(who, "GET", "/api/team/myTeam")["data"]["memberCount"].get<int>(); };
  json first = found();
  for (int i = 1; i < 5; i++) found();
  now += 20 * 86400;
  // Five founders with twenty days of time each have at least 18 members. Seven more founders make
  // twelve, and two hours later the bound is 5 for old and new teams alike.
  for (const Device& each : founders) EXPECT_GE(sizeOf(each), 18);
  for (int i = 5; i < 12; i++) found();
  now += 7200;
  for (const Device& each : founders) EXPECT_GE(sizeOf(each), 5);

  // 49 pupils and the founder make 50. The size is read before each join and must be below 50, so
  // computed mates have to go early enough that a pupil is never turned away.
  for (int i = 1; i < 50; i++) {
    Device pupil = NewGuest("Pupil", 60, 20);
    ASSERT_LT(Call(pupil, "GET", "/api/team/info?teamid=" + first["teamid"].get<std::string>())["data"]["memberCount"], 50) << i;
    ASSERT_EQ(Call(pupil, "POST", "/api/team/join", first)["statusCode"], 0) << i;
  }
  EXPECT_EQ(sizeOf(founders[0]), 50);
  // Now the 50 are all players, nobody can make room, and the next one gets 7.
  EXPECT_EQ(Call(NewGuest("Late", 60, 20), "POST", "/api/team/join", first)["statusCode"], 7);
}

// She has sent most of them away. The few that she has kept are not taken by the next teams.
TEST_F(HomeServerTest, WhomACaptainKeepsStays) {
  json wishes = {{"name", ""}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  auto found = [&](int number) {
    Device founder = NewGuest("Founder", 60, 20);
    wishes["name"] = "Team " + std::to_string(number);
    Call(founder, "POST", "/api/team/create", wishes);
    return founder;
  };
  // Collects only members marked as computed, so the founder is not among those who can be sent
  // away.
  auto mates = [&](const Device& who) {
    std::set<std::string> ids;
    json members = Call(who, "GET", "/api/team/myTeam")["data"]["members"];
    for (const json& each : members)
      if (each["computed"]) ids.insert(each["userid"]);
    return ids;
  };
  Device ada = found(0);
  for (int i = 1; i < 5; i++) found(i);
  now += 20 * 86400;
  std::set<std::string> kept = mates(ada);
  // The id is sent before it is erased from the set, and the loop ends with three. A team that had
  // three or fewer would lose nobody.
  while (kept.size() > 3) {
    Call(ada, "POST", "/api/team/kick", {{"userid", *kept.begin()}});
    kept.erase(kept.begin());
  }
  // Nine more teams, fourteen in all, so there is demand for mates from elsewhere.
  for (int i = 5; i < 14; i++) found(i);
  now += 86400;
  std::set<std::string> left = mates(ada);
  // std::ranges::includes needs both ranges sorted, which std::set ensures. New mates may have
  // come, but the three kept ones must be among them.
  EXPECT_TRUE(std::ranges::includes(left, kept)) << left.size();
}

// A server starts with its clock years behind, after its battery was empty, and is told the time a minute later.
TEST(HomeServer, AClockThatIsBehindSendsNobodyAway) {
  // The process id in the name keeps test processes that run at the same time off each other's
  // store.
  std::string store = std::filesystem::temp_directory_path() / ("rollix-behind-" + std::to_string(::getpid()));
  const int64_t evening = DateTime(2026, 12, 23, 12).Seconds();
  // One call is one start of the server: it opens the store with a clock that stands still,
  // settles the teams, commits, and gives each member's id with the time of joining. The team and
  // its captain are inserted only when the store has no team yet, so later calls continue from
  // what the earlier ones left.
  auto mates = [&](int64_t now) {
    home::World world({.store = store, .clock = [=] { return now; }, .seed = 1});
    home::Transaction change(world.database);
    if (!world.database.Has("SELECT id FROM team")) {
      change.Run("INSERT INTO team VALUES('ours', 'Ours', 0, 1, '', 0, 0, ?)", now);
      change.Run("INSERT INTO player(id, username, team, role, joined) VALUES('ada', 'Ada', 'ours', 1, ?)", now);
    }
    world.teams.Settle(change);
    change.Commit();
    std::map<std::string, int64_t> joined;
    for (const home::Player& each : world.teams.Members("ours")) joined[each.id] = each.joined;
    return joined;
  };
  mates(evening - 10 * 86400);
  std::map<std::string, int64_t> before = mates(evening);
  EXPECT_GT(before.size(), 10u);
  mates(DateTime(2015, 1, 1).Seconds());
  // Compares ids and joining times, so a mate who was sent away in 2015 and came back under the
  // same id would still be noticed.
  EXPECT_EQ(mates(evening + 60), before);
  // One that was ahead for an evening keeps nobody from coming for longer than a day.
  mates(evening + 400 * 86400);
  mates(evening + 120);
  // The count is exact. It would show mates left over from the start 400 days ahead as well as a
  // team that stopped growing after it.
  EXPECT_EQ(mates(evening + 2 * 86400).size(), before.size() + 2);
  for (const char* part : {"", ".copy"}) std::filesystem::remove(store + part);
}

// A player who founds one team after the other doesn't make the server slow.
TEST_F(HomeServerTest, OfEmptyTeamsTheLastOnesStay) {
  Device ada = NewGuest("Ada", 60, 20);
  json wishes = {{"name", ""}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  std::vector<std::string> teams;
  // A team every two hours, and each is left again except number 3. Its founder stays in it, and a
  // new guest goes on with the others.
  for (int i = 0; i < 110; i++, now += 7200) {
    wishes["name"] = "Team " + std::to_string(i);
    teams.push_back(Call(ada, "POST", "/api/team/create", wishes)["data"]["teamid"]);
    if (i != 3) Call(ada, "POST", "/api/team/leave");
    if (i == 3) ada = NewGuest("Ada", 60, 20);
  }
  auto isThere = [&](int number) { return Call(ada, "GET", "/api/team/info?teamid=" + teams[size_t(number)])["statusCode"] == 0; };
  // Number 3 is old but has a player, so it stays. Of the empty ones, number 8 has 101 younger
  // teams and goes, while number 20 has 89 and stays, so the limit lies between them.
  for (auto [number, stays] : {std::pair(0, false), {3, true}, {8, false}, {20, true}, {109, true}})
    EXPECT_EQ(isThere(number), stays) << number;
}

// A team's card may hold an address, or anything else that a child has written.
TEST_F(HomeServerTest, WhatADeletedPlayerWroteOnCardsGoes) {
  Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 60, 20), eve = NewGuest("Eve", 60, 20);
  json wishes = {{"name", "Our Team"}, {"icon", 3},          {"description", "By Ada"},
                 {"type", 1},          {"requiredLevel", 0}, {"requiredLeague", 0}};
  // Eve looks from outside, as she is in neither team at first. A failed lookup becomes a text of
  // its own, so a team that is gone differs from a card that is empty.
  auto description = [&](const json& team) {
    json found = Call(eve, "GET", "/api/team/info?teamid=" + team["teamid"].get<std::string>());
    return found["statusCode"] == 0 ? found["data"]["description"].get<std::string>() : "no such team";
  };
  json shared = Call(ada, "POST", "/api/team/create", wishes)["data"];
  Call(ben, "POST", "/api/team/join", shared);
  Call(ada, "POST", "/api/team/leave");
  wishes["name"] = "Mine Alone";
  json own = Call(ada, "POST", "/api/team/create", wishes)["data"];
  // The body still says "By Ada" and changes only the name. Saving the card again must not make
  // the words count as Ben's, or they would outlast Ada's deletion.
  Call(ben, "PUT", "/api/team/myTeam", wishes);  // Ben leads now, and leaves Ada's words as they are
  Call(ada, "DELETE", "/userData", {{"accessToken", ""}});
  EXPECT_EQ(description(shared), "");
  EXPECT_EQ(description(own), "no such team");

  wishes["description"] = "By Ben";
  Call(ben, "PUT", "/api/team/myTeam", wishes);
  Call(eve, "POST", "/api/team/join", shared);
  Device guest = NewGuest("Guest", 60, 20);
  Call(guest, "POST", "/api/team/join", shared);
  // The guest was in the team but wrote nothing on the card, so this deletion must leave Ben's
  // text alone.
  Call(guest, "DELETE", "/userData", {{"accessToken", ""}});
  EXPECT_EQ(description(shared), "By Ben");
}

// Her laptop was wiped, and she never signed in.
TEST_F(HomeServerTest, WhoStaysAwayHandsOnHisTeam) {
  Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 60, 20);
  json wishes = {{"name", "Our Team"}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  json team = Call(ada, "POST", "/api/team/create", wishes)["data"];
  Call(ben, "POST", "/api/team/join", team);
  wishes["type"] = 2;
  // Asks by doing: changing the card works only for the captain. The first successful call also
  // closes the team, since type was set to 2 above.
  auto leads = [&](const Device& who) { return Call(who, "PUT", "/api/team/myTeam", wishes)["statusCode"] == 0; };
  auto play = [&] {
    Post(ben, "Ben", 60, 20);
    Call(ben, "GET", "/api/user/gift");
  };
  int64_t begun = now;
  for (int64_t day : {400, 20, 75, 100}) {  // the first evening is a year ahead, and the last two follow a summer
    // Counted from the start and not added up, so the second round goes back from day 400 to day
    // 20.
    now = begun + day * 86400;
    play();
    // Ada never posts progress here. On day 75 Ben himself was last there 55 days ago, and she
    // keeps the team. On day 100 his last visit is 25 days old, and the team is his.
    EXPECT_EQ(leads(ada), day != 100) << day;
  }
  EXPECT_TRUE(leads(ben));
  Chatter chat{server};
  // Searches the whole answer as text, so it doesn't matter in which field the note stands.
  EXPECT_NE(chat.Join(Call(ben, "GET", "/api/gametoken")).dump().find("Ben leads the team now"), std::string::npos);
}

// A class comes back after the summer: the pupil who joins the team first has no say in whose team it is.
TEST_F(HomeServerTest, ANewcomerTakesNoTeamFromWhoIsAway) {
  Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 60, 20);
  json wishes = {{"name", "Our Team"}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  json team = Call(ada, "POST", "/api/team/create", wishes)["data"];
  Call(ben, "POST", "/api/team/join", team);
  auto leads = [&](const Device& who) { return Call(who, "PUT", "/api/team/myTeam", wishes)["statusCode"] == 0; };
  now += 70 * 86400;
  Device eve = NewGuest("Eve", 60, 20);
  // Eve is the only one who has been there lately, and still the captain keeps her role after 70
  // days.
  Call(eve, "POST", "/api/team/join", team);
  EXPECT_TRUE(leads(ada));
  Call(ada, "POST", "/api/team/leave");
  EXPECT_TRUE(leads(ben)) << "he has been there for longer, though not lately";
  now += 31 * 86400;
  // Eve joined 31 days ago and plays again now, while Ben has stayed away. That is what sets her
  // apart from the Eve of 70 days after the founding, who had only just come.
  Post(eve, "Eve", 60, 20);
  Device late = NewGuest("Late", 60, 20);
  Call(late, "POST", "/api/team/join", team);
  EXPECT_TRUE(leads(eve)) << "by now she was there last month";
}

// She has played as a guest, and her account for the last time months ago.
TEST_F(HomeServerTest, ACaptainWhoSignsInKeepsHerTeam) {
  Device old = NewGuest("Ada", 60, 20);
  json copy = {{"accessToken", Link(old, "ada")}, {"data", {{"levelMax", 20}}}};
  std::string hash = Call(old, "POST", "/userData", copy)["data"]["dataHash"];
  now += 130 * 86400;
  Device ada = NewGuest("Ada2", 60, 20), ben = NewGuest("Ben", 60, 20);
  json wishes = {{"name", "Our Team"}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  json team = Call(ada, "POST", "/api/team/create", wishes)["data"];
  Call(ben, "POST", "/api/team/join", team);
  now += 31 * 86400;
  // Both have just played, so Ben could take over if Ada seemed to be away. Only the account's own
  // last visit, 130 + 31 = 161 days ago, could make it look so.
  for (const Device* each : {&ada, &ben}) Post(*each, "", 60, 20);
  copy["accessToken"] = Link(ada, "ada");
  ada.hash = hash;
  // The restore brings the old account's data to the device that leads the team. Eve's join
  // follows, so that the captain is checked after the team has changed.
  Call(ada, "POST", "/userData/resolveRestore", copy);
  Call(NewGuest("Eve", 60, 20), "POST", "/api/team/join", team);
  EXPECT_EQ(Call(ada, "PUT", "/api/team/myTeam", wishes)["statusCode"], 0);
}

// One call leaves the old team and enters the new one. Whatever speaks against the new one, the player still has the old one.
TEST_F(HomeServerTest, ASwitchIsOneStep) {
  Device ada = NewGuest("Ada", 60, 30);
  // The field leave names the team that the player believes to be in. If it is another one than
  // the server knows, the switch is refused with 11.
  auto enter = [&](const std::string& team, const std::string& leave) {
    return Call(ada, "POST", "/api/team/join", {{"teamid", team}, {"leave", leave}})["statusCode"].get<int>();
  };
  EXPECT_EQ(enter("team-1", ""), 0);
  EXPECT_EQ(enter("team-2", "team-3"), 11) << "the player doesn't know of the first one";
  std::string own = "team-1", other = "team-2";
  // The swap keeps own as the team that the player is in. With the first join, these 19 switches
  // make 20 entries, and the next one is refused with 8. After an odd number of swaps, own is
  // "team-2".
  for (int i = 1; i < 20; i++, std::swap(own, other)) EXPECT_EQ(enter(other, own), 0);
  EXPECT_EQ(enter(other, own), 8) << "enough for a day";
  EXPECT_EQ(Call(ada, "GET", "/api/team/myTeam")["data"]["teamid"], own);
}

// A user who invents guests gets no further than a family.
TEST_F(HomeServerTest, ADayHasRoomForSoManyTeamsAndRequests) {
  Device ada = NewGuest("Ada", 60, 30);
  ada.user = "ada";
  json wishes = {{"name", "Our Team"}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  json team = Call(ada, "POST", "/api/team/create", wishes)["data"];
  auto enter = [&](const std::string& user) {
    Device guest = NewGuest("Guest", 60, 30);
    guest.user = user;
    return Call(guest, "POST", "/api/team/join", team)["statusCode"].get<int>();
  };
  auto enterAll = [&](const std::string& user) {
    int entered = 0;
    for (int i = 0; i < 25; i++) entered += enter(user) == 0;
    return entered;
  };
  // Founding the team counts too: 1 + 19 = 20 for this user. At most 42 members come together in
  // this test, so the refusals don't stem from the limit of 50.
  EXPECT_EQ(enterAll("ada"), 19);
  EXPECT_EQ(enterAll(""), 20) << "those who can't be told are one";
  EXPECT_EQ(enter("ben"), 0);
  now += 86400;
  EXPECT_EQ(enter("ada"), 0);

  int asked = 0;
  for (int i = 0; i < 25; i++) {
    Device guest = NewGuest("Guest", 60, 30);
    wishes["name"] = "Team " + std::to_string(i);
    Call(guest, "POST", "/api/team/create", wishes);
    // Each request comes from another guest with a team of their own. What they share is the
    // chat's user, and 20 of the 25 requests go through.
    Chatter chat{server};
    chat.user = "ada";
    chat.Join(Call(guest, "GET", "/api/gametoken"));
    asked += chat.Say(3, json::object())["statusCode"] == 0;
  }
  EXPECT_EQ(asked, 20);
}

// Servers from before 31 December 2026 worked out who is in a founded team each time, whatever level it asked for, and kept all others out of a closed one.
TEST(HomeServer, AnOlderServersMatesStay) {
  std::string store = std::filesystem::temp_directory_path() / ("rollix-mates-" + std::to_string(::getpid()));
  int64_t now = DateTime(2026, 12, 23, 12).Seconds();
  {
    home::Database old(store);
    home::Transaction change(old);
    change.Run("INSERT INTO world VALUES(?, 7)", now - 60 * 86400);
    for (const char* team : {"open", "closed"}) {
      // Both teams ask for level 300, though mates below that are expected to stay. Type 1 is the
      // open team, type 2 the closed one.
      change.Run("INSERT INTO team VALUES(?1, ?1, 0, ?2, '', 300, 0, ?3)", team, *team == 'o' ? 1 : 2, now - 10 * 86400);
      change.Run("INSERT INTO player(id, username, team, role) VALUES(?1 || '-captain', 'Ada', ?1, 1)", team);
    }
    change.Run("INSERT INTO player(id, username, team) VALUES('friend', 'Ben', 'closed')");
    // Writes 499 rows for the closed team, and one is expected to be left after the start.
    for (int i = 0; i < 500; i++)  // all but one, who is in, and one of them had to go
      if (i != 310) change.Run("INSERT INTO removed VALUES('closed', ?)", "neighbour-" + std::to_string(i));
    change.Run("INSERT INTO removed VALUES('open', 'neighbour-395')");
    change.Run("INSERT INTO message VALUES('closed', 1, 'neighbour-305', 2, '{\"lv\":0,\"nid\":2,\"note\":\"\"}', ?1, ?1)", now);
    change.Run("INSERT INTO message VALUES('closed', 2, 'neighbour-310', 2, '{\"lv\":0,\"nid\":1,\"note\":\"\"}', ?1, ?1)", now);
    change.Commit();
  }
  // The second start finds a store that the first has already brought up to date, and must arrive
  // at the same members.
  for (int start = 0; start < 2; start++) {
    home::World world({.store = store, .clock = [&now] { return now; }, .seed = 1});
    std::vector<home::Player> open = world.teams.Members("open"), closed = world.teams.Members("closed");
    EXPECT_EQ(open.size(), 14u) << "the captain, and fourteen mates but one";
    EXPECT_TRUE(std::ranges::any_of(open, [](const home::Player& each) { return each.computed && each.level < 300; }));
    // The captain, the friend, and the one neighbour who was not in the list of the removed.
    EXPECT_EQ(closed.size(), 3u);
    EXPECT_EQ(world.database.Rows("SELECT * FROM removed WHERE team = 'closed'").size(), 1u);
  }
  for (const char* part : {"", ".copy"}) std::filesystem::remove(store + part);
}
