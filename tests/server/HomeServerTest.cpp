/*
 * Sends the server broken input and far too many requests, and checks that it still answers in a
 * way the game understands and that a limit stops only the one who reached it. The tests share the
 * fixture's server and push its clock `now` forward until a limit has run out. A device or a
 * chatter can carry a user beside its token; the limits on guests, accounts and messages are
 * counted by that user, whichever player the token belongs to.
 */
#include "server/ServerFixture.h"

// Whatever comes, the answer is one that the game can live with: it would shut all online features after HTTP errors.
TEST_F(HomeServerTest, NoInputMakesItFail) {
  Device guest = NewGuest("Ada");
  for (std::string body : {"", "{", "[]", "null", "{\"username\":{}}", "{\"totalStar\":1e99}", "{\"giftIds\":7}", "{\"code\":[1]}",
                           "{\"levelMax\":-1}", "\xff\xfe"}) {
    for (const char* call :
         {"POST /api/user/postUser", "POST /userData", "DELETE /api/user/gift", "POST /giftcode/apply",
          "POST /user-guest/authenticate", "GET /api/user/levelScores?level=99999999999999999999",
          "GET /api/leaderboards/getLocalRankings?limit=-5&skip=%zz&&=&", "GET /api/team/find?opt=0&name=' OR 1=1 --"}) {
      std::string line = call;
      // Cuts at the first space only, so the spaces in the query of the team search stay part of
      // the path.
      HomeServer::Reply reply = server.Handle(
          {line.substr(0, line.find(' ')), line.substr(line.find(' ') + 1), body, guest.token, ""});
      EXPECT_EQ(reply.http, 200) << call << body;
      // An answer that isn't JSON fails here as well, since parse throws.
      EXPECT_TRUE(json::parse(reply.body)["statusCode"] != 1) << call << body << reply.body;
    }
  }
  // The token in the address counts, although a good one comes along beside it.
  EXPECT_EQ(server.Handle({"GET", "/userData?accessToken=' OR 1=1 --", "", guest.token, ""}).http, 401) << "it logs in anew";
  EXPECT_EQ(Call(guest, "POST", "/userData", json::parse(std::string(15, '[') + std::string(15, ']')))["statusCode"], 4);
  // A function that calls itself for each level would run out of stack here. The text goes to
  // Handle as it is, so the test never has to build such a value itself.
  std::string deep = "{\"a\":" + std::string(100000, '[') + std::string(100000, ']') + "}";
  EXPECT_EQ(json::parse(server.Handle({"POST", "/userData", deep, guest.token, ""}).body)["statusCode"], 4);
}

// Four children take turns at one computer. A child who signs out leaves it to a new guest, until the next child has signed in.
TEST_F(HomeServerTest, AFamilyMeetsNoLimit) {
  const std::string FAMILY = "family";
  const json copy = {{"levelMax", 30}};
  // 36 guests in a row are more than the 20 that one person gets in the next test. Here each one
  // signs in before the next is made, which must free the place.
  for (int turn = 0; turn < 36; turn++) {
    json guest = Call({.user = FAMILY}, "POST", "/user-guest/create");
    ASSERT_EQ(guest["statusCode"], 0) << turn;
    Device game{.token = guest["data"]["accessToken"], .user = FAMILY};
    json body = {{"accessToken", Link(game, "Child " + std::to_string(turn % 4))}, {"data", copy}, {"stats", json::object()}};
    // The first four turns give each child's account its first copy. From then on the account has
    // one, and the child returns to it.
    std::string call = turn < 4 ? "/userData" : "/userData/resolveRestore";
    ASSERT_EQ(Call(game, "POST", call, body)["statusCode"], 0) << turn;
  }
}

// The limit holds for one person, on however many accounts. Other callers notice nothing.
TEST_F(HomeServerTest, APersonHasOnlySoMuch) {
  const std::string JOKER = "joker", OTHER = "other";
  auto makeGuests = [&](const std::string& user, int tries) {
    int made = 0;
    for (int i = 0; i < tries; i++) made += Call({.user = user}, "POST", "/user-guest/create")["statusCode"] == 0;
    return made;
  };
  testing::internal::CaptureStderr();
  EXPECT_EQ(makeGuests(JOKER, 50), 20);
  const std::string told = testing::internal::GetCapturedStderr();
  EXPECT_NE(told.find("./serve --people"), told.npos);
  // 30 of the 50 tries are refused, yet only one line is written.
  EXPECT_EQ(std::ranges::count(told, '\n'), 1) << "the administrator reads it once a day";
  EXPECT_EQ(makeGuests(OTHER, 1), 1);
  now += 86400;
  EXPECT_EQ(makeGuests(JOKER, 1), 1);

  int names = 0;
  // The 80 tries are 2 hours apart and span 158 hours, less than a week's 168, so all of them fall
  // under the same limit.
  for (int i = 0; i < 80; i++, now += 7200)
    names += SignIn({.user = JOKER}, "Joker " + std::to_string(i), "secret")["statusCode"] == 0;
  EXPECT_EQ(names, 50) << "in a week";
  now += 30 * 86400;
  EXPECT_EQ(SignIn({.user = JOKER}, "One more", "secret")["statusCode"], 0);

  Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 60, 20);
  for (const Device& each : {ada, ben}) Call(each, "POST", "/api/team/join", {{"teamid", "team-1"}});
  Chatter joker{server}, other{server};
  joker.user = JOKER;
  other.user = OTHER;
  joker.Join(Call(ada, "GET", "/api/gametoken"));
  other.Join(Call(ben, "GET", "/api/gametoken"));
  auto write = [&](int times) {
    int written = 0;
    for (int i = 0; i < times; i++) written += joker.Say(1, {{"msg", "Hello"}})["statusCode"] == 0;
    return written;
  };
  EXPECT_EQ(write(300), 100) << "all that he has written without a line";
  EXPECT_EQ(other.Say(1, {{"msg", "Hello"}})["statusCode"], 0);
  now += 60;
  EXPECT_EQ(write(50), 20);

  auto apply = [&](const char* code) { return Call(ada, "POST", "/giftcode/apply", {{"code", code}})["statusCode"]; };
  for (int i = 0; i < 25; i++) EXPECT_EQ(apply("NOTHING"), 4);
  // The right code gets the same answer as a wrong one after 25 misses, so guessing on reveals
  // nothing.
  EXPECT_EQ(apply("WELCOME"), 4) << "he has only guessed it";
  now += 86400;
  EXPECT_EQ(apply("WELCOME"), 0);
}

// What a bored pupil tries: many packets in one call, a novel as a message, and levels that push the team's talk out of the chat.
TEST_F(HomeServerTest, NobodyHoldsUpOthers) {
  Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 60, 20);
  for (const Device& each : {ada, ben}) Call(each, "POST", "/api/team/join", {{"teamid", "team-1"}});
  json access = Call(ada, "GET", "/api/gametoken");
  Chatter joker{server}, other{server};
  joker.Join(access);
  EXPECT_EQ(joker.Say(1, {{"msg", std::string(100000, 'x')}})["statusCode"], 4);
  json join = {"join", {{"roomId", access["roomId"]}, {"accessToken", access["accessToken"]}}};
  std::string packet = "42/chat," + join.dump(), packets = packet;
  // `packets` holds one already, so this makes 20, the most that one call may carry. The 21st
  // below costs the joker his connection, and Get fails too.
  for (int i = 1; i < 20; i++) packets += "\x1e" + packet;
  EXPECT_EQ(joker.Post(packets).http, 200);
  EXPECT_EQ(joker.Post(packets + "\x1e" + packet).http, 400);
  EXPECT_EQ(joker.Get().http, 400);

  now += 7200;
  other.Join(Call(ben, "GET", "/api/gametoken"));
  auto hears = [&] {
    int count = 0;
    for (const json& each : other.Take("news")) count += json::parse(each["msg"].get<std::string>()).value("nid", 0) == 4;
    return count;
  };
  // Empties what has gathered so far, so that the next count holds only the new level.
  hears();
  Post(ada, "Ada", 60, 31);
  EXPECT_EQ(hears(), 1);
  // From 40 to 1990 these are 196 levels, of which at most 35 may reach the chat.
  for (int level = 40; level < 2000; level += 10) Post(ada, "Ada", 60, level);
  EXPECT_LE(hears(), 35);
}
