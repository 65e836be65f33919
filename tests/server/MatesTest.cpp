#include <map>
#include <set>

#include "server/ServerFixture.h"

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
    std::string own = access["userid"];
    std::set<std::string> members = {own};
    int answers = 0;
    json page = later.Join(access)["info"]["msgs"];
    for (const json& each : page) {
      std::string author = each["userId"];
      if (each["type"] != 1) members.insert(author);
      else if (isFounded) EXPECT_TRUE(members.contains(author)) << each;
      else answers += author != own && each["createdate"] > asked && each["createdate"] < asked + 15;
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
