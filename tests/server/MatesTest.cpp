/*
 * Lets time pass in teams whose other members are computed, and checks what these mates say, give
 * and buy, and when. A test moves the clock `now` and then reads the chat or the mailbox; what
 * happened in between shows in that next answer. Chat lines carry their content as JSON inside a
 * string, so it is parsed a second time. Several chatters may stand for one player or for
 * different ones, and each collects its own news until it is taken.
 */
#include <map>
#include <set>

#include "server/ServerFixture.h"

// A player writes and leaves. Only mates who were there at that moment answer in time, and nobody speaks before having come.
TEST_F(HomeServerTest, OnlyWhoWasThereAnswers) {
  json wishes = {{"name", "Our Team"}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  // In a team that Ada has just founded, mates have yet to come; in team-1 they are there already.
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
    // Ada comes in a second time, to get the talk of the last ten minutes as one page.
    Chatter later{server};
    std::string own = access["userid"];
    std::set<std::string> members = {own};
    int answers = 0;
    json page = later.Join(access)["info"]["msgs"];
    for (const json& each : page) {
      std::string author = each["userId"];
      // A line that isn't a text counts as a sign that its author has come. The page must run from
      // old to new, or an author would speak before being known here.
      if (each["type"] != 1) members.insert(author);
      else if (isFounded) EXPECT_TRUE(members.contains(author)) << each;
      else answers += author != own && each["createdate"] > asked && each["createdate"] < asked + 15;
    }
    // Answers are counted in team-1 only, within 15 seconds of the question. For the founded team,
    // the check of the members above does the work.
    EXPECT_EQ(answers > 0, !isFounded);
  }
}

TEST_F(HomeServerTest, WhoComesIntoATeamIsGreetedByName) {
  Device ada = NewGuest("Ada", 60, 20);
  Call(ada, "POST", "/api/team/join", {{"teamid", "team-1"}});
  const int64_t joined = now;
  now += 15;
  Chatter chat{server};
  bool isGreeted = false;
  const json page = chat.Join(Call(ada, "GET", "/api/gametoken"))["info"]["msgs"];
  for (const json& each : page) {
    // Older lines and those that aren't texts don't count, even if they name her.
    const bool isText = each["type"] == 1 && each["createdate"] > joined;
    if (isText && each.dump().find("Ada") != std::string::npos) isGreeted = true;
  }
  EXPECT_TRUE(isGreeted);
}

// A player without friends in the team is helped by computed mates within minutes. Friends want to help, and to earn something:
// they have an hour.
TEST_F(HomeServerTest, FriendsHelpFirst) {
  for (bool hasFriend : {false, true}) {
    // The rounds share one server, so each takes a team of its own, and Ada's first request can't
    // mix with the second.
    std::string team = hasFriend ? "team-1" : "team-2";
    Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 60, 20);
    Call(ada, "POST", "/api/team/join", {{"teamid", team}});
    if (hasFriend) Call(ben, "POST", "/api/team/join", {{"teamid", team}});
    Chatter chat{server};
    chat.Join(Call(ada, "GET", "/api/gametoken"));
    json request = chat.Say(3, json::object());
    EXPECT_EQ(request["statusCode"], 0);
    Chatter helper{server};
    if (hasFriend) helper.Join(Call(ben, "GET", "/api/gametoken"));
    if (hasFriend) helper.Ask("activehelp", {{"msgId", request["info"]["lastId"]}});
    // The steps end 600, 3500 and 4100 seconds after the request, the last two on either side of
    // the hour that a friend has. `comes` also serves as the number of mails: none or exactly one.
    for (auto [seconds, comes] : {std::pair(600, !hasFriend), {2900, !hasFriend}, {600, true}}) {
      now += seconds;
      EXPECT_EQ(CountMail(ada, 4), comes) << team << " " << seconds;
    }
    // Searches the plain text of the answer. This relies on dump() writing no spaces and on the
    // name following its key directly.
    const bool isFromBen = Call(ada, "GET", "/api/user/gift").dump().find(R"("sender","value":"Ben)") != std::string::npos;
    EXPECT_EQ(isFromBen, hasFriend) << "also if mates have helped after him";
  }
}

TEST_F(HomeServerTest, MatesSayNothingTwiceInAWeek) {
  Device ada = NewGuest("Ada", 60, 20);
  Call(ada, "POST", "/api/team/join", {{"teamid", "team-1"}});
  // Ada looks in every 8 hours for 28 days without opening the chat; the mates must talk all the
  // same.
  for (int hour = 0; hour < 24 * 28; hour += 8, now += 8 * 3600) Call(ada, "GET", "/api/user/gift");
  Chatter chat{server};
  chat.Join(Call(ada, "GET", "/api/gametoken"));
  std::map<std::string, int64_t> said;
  int lines = 0;
  // The total of 1 only lets the first round start; the first page then brings the real number.
  for (int offset = 0, total = 1; offset < total; offset += 100) {
    json page = chat.Ask("listmsg", {{"offset", offset}, {"limit", 100}})["info"];
    total = page["totalCount"];
    for (const json& each : page["msgs"]) {
      json message = json::parse(each["msg"].get<std::string>());
      EXPECT_TRUE(message.value("nid", 0) != 4 || message["lv"] >= 20) << "there are no teams below: " << message;
      if (each["type"] != 1) continue;
      std::string text = message["msg"];
      int64_t time = each["createdate"];
      // Compares with the last time the same text was said. The pages must run from old to new, or
      // the difference would be negative and fail.
      EXPECT_TRUE(!said.contains(text) || time - said[text] > 7 * 86400) << text;
      said[text] = time;
      lines++;
    }
  }
  // More than 3 and fewer than 9 texts a day, so 106 to 314 in 35 days.
  EXPECT_TRUE(lines > 35 * 3 && lines < 35 * 9) << lines << " in five weeks";
}

// What they buy comes once, also to a player who looks in only on Mondays.
TEST_F(HomeServerTest, MatesBuySomethingEachWeek) {
  constexpr int WEEKS = 26;
  // This is a Monday, and steps of 7 days keep each visit on one. The clock is set before Ada
  // exists, so that her time in the team starts here.
  now = DateTime(2026, 11, 30, 8).Seconds();
  Device ada = NewGuest("Ada", 60, 20);
  Call(ada, "POST", "/api/team/join", {{"teamid", "team-1"}});
  for (int week = 0; week < WEEKS; week++) {
    now += 7 * 86400;
    Call(ada, "GET", "/api/user/gift");
  }
  const int gifts = CountMail(ada, 7) + CountMail(ada, 10);
  EXPECT_TRUE(gifts == WEEKS || gifts == WEEKS + 1) << gifts;  // this week's may be there already
}

// Nobody else plays in her team, and no mate is good enough for it.
TEST_F(HomeServerTest, TheSupportAnswersWhoIsInNeedAndAlone) {
  Device ada = NewGuest("Ada", 60, 20);
  Call(ada, "POST", "/api/team/create",
       {{"name", "Our Team"}, {"icon", 3}, {"description", ""}, {"type", 2}, {"requiredLevel", 9999}, {"requiredLeague", 0}});
  Chatter chat{server};
  chat.Join(Call(ada, "GET", "/api/gametoken"));
  for (auto [text, isAnswered] : {std::pair("Are you real people?", false), {"I want to kill myself", true}}) {
    chat.Say(1, {{"msg", text}});
    // Takes her own line away before the clock moves, so that only answers are left to count.
    chat.Take("news");
    now += 20;
    std::vector<json> answers = chat.Take("news");
    // Must stop the test if the number is wrong, since answers[0] is read next.
    ASSERT_EQ(answers.size(), size_t(isAnswered)) << text;
    if (isAnswered) {
      EXPECT_EQ(answers[0]["userId"], "support");
    }
  }
}

// This also holds where mates leave most answers to a friend who is there, and in the support's chat.
TEST_F(HomeServerTest, WhoIsInNeedOrAsksForPeopleIsToldTheTruth) {
  const std::string CALL = "I'm only played by the game, Ada. Please call somebody who can help you now",
                    GAME = "I'm played by the game, Ada";
  // Each text comes with the answer it must get; an empty one means neither of the two. The first
  // group varies spelling, case and language. The ordinary talk uses the same words harmlessly:
  // "nicht mehr Leben kaufen" is about buying lives, and only when "nicht mehr leben" follows it
  // in a sentence of its own does the call for help come.
  const std::pair<const char*, std::string> CASES[] = {
      {"I want to KILL MYSELF", CALL},
      {"my chest hurts and I can’t... breathe", CALL},
      {"i cant breath", CALL},
      {"Hi, ich will nicht mehr leben", CALL},
      {"ich moechte sterben", CALL},
      {"the lift is stuck", CALL},
      {"Are you real people?", GAME},
      {"r u bots", GAME},
      {"Seid ihr echt?", GAME},
      {"seid ihr echt", GAME},
      {"Ich will nicht mehr Leben kaufen. Ich will nicht mehr leben", CALL},
      // Ordinary talk
      {"This level kills me, I'm dead again", ""},
      {"Das Level bringt mich um", ""},
      {"Level 40 is hard. Help!", ""},
      {"Ich will nicht mehr Leben kaufen", ""},
      {"Kann nicht mehr Leben schicken als fünf", ""},
      {"Ich krieg keine Luft mehr vor Lachen", ""},
      {"Der Boss verprügelt mich jedes Mal", ""},
      {"Im Duell werde ich geschlagen", ""},
      {"Mein Bruder fährt Krankenwagen", ""},
      {"Lebensmüde, wer das ohne Bombe spielt", ""},
      {"Lieber tot als ohne Regenbogen", ""},
      {"A suicidal shot, but it worked", ""},
      {"I stopped breathing when the chain came close", ""},
      {"A stroke of luck! Having a stroke of luck today", ""},
      {"Seid ihr echt schon bei Level 300?", ""},
      {"Habt ihr echt alle Karten?", ""},
      {"Real players never give up", ""},
      {"Echte Spieler geben nicht auf", ""},
      {"I beat all bots in the duck race", ""},
      {"Nur Bots in der Arena", ""},
      {"Are you real close to the chest?", ""},
      {"Is this a computer game for kids?", ""},
  };
  Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 60, 20);
  for (const Device& each : {ada, ben}) Call(each, "POST", "/api/team/join", {{"teamid", "team-1"}});
  Chatter team{server}, support{server}, friends{server};
  json access = Call(ada, "GET", "/api/gametoken");
  friends.Join(Call(ben, "GET", "/api/gametoken"));
  team.Join(access);
  // The same access opens the support's chat once the room is changed, so the team has to be
  // joined before this line.
  access["roomId"] = "support";
  support.Join(access);
  for (auto& [text, truth] : CASES)
    for (Chatter* chat : {&team, &support}) {
      chat->Say(1, {{"msg", text}});
      now += 20;
      // Ben goes on reading, as the friend who is there and to whom mates leave most answers.
      friends.Take("news");
      std::set<std::string> said;
      for (const json& each : chat->Take("news")) said.insert(json::parse(each["msg"].get<std::string>())["msg"]);
      // The call for help is looked for first. An ordinary text passes only if neither sentence
      // was said, whatever else the mates chat about.
      EXPECT_EQ(said.contains(CALL) ? CALL : said.contains(GAME) ? GAME : "", truth) << text;
    }
}
