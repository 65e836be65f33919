/*
 * Plays out days of school life against one server. Live makes the children, then picks one for
 * every hour, raises its level, posts its score and draws what it does next. Meet carries levels
 * between a laptop and the copy on the server, and Look checks the members of the team afterwards.
 * The steps share the clock, the random numbers and the team's id, so one more draw anywhere
 * changes the rest of the story.
 */
#include <random>

#include "engine/core/Text.h"
#include "server/ServerFixture.h"

// Twelve children with a laptop each, and the teacher's computer, where they play as who runs the server. The laptops share one login at first;
// later each gets its own. The children join a team and leave it, ask for help and help, are removed, stay away, and sign in here and there;
// and others type their names there.
struct SchoolClass : HomeServerTest {
  struct Child {
    std::string name;
    Device laptop;
    int level = 20, agreed = 20;  // on the laptop; in the copy that it knows
    int helped = 0;
    bool isAway = false;
  };
  // The standard fixes what mt19937 yields for a seed, and Below takes a plain remainder, so a
  // seed draws the same numbers with any library.
  std::mt19937 chance;
  std::vector<Child> children;
  std::string team;

  int Below(int most) { return int(chance() % unsigned(most)); }
  Child& Any() { return children[size_t(Below(int(children.size())))]; }
  static std::string WordOf(const Child& child) { return "secret of " + child.name; }

  json Copy(const std::string& token, int level, const std::string& name) {
    return {{"accessToken", token}, {"data", {{"username", name}, {"levelMax", level}, {"totalStar", 3 * level}}}};
  }
  std::string TeamOf(const Child& child) {
    json mine = Call(child.laptop, "GET", "/api/team/myTeam");
    return mine["statusCode"] == 0 ? mine["data"]["teamid"].get<std::string>() : "";
  }
  // As the laptop does with each start: it follows the copy, unless it has won something itself, which then replaces it.
  void Meet(Child& child) {
    std::string token = Link(child.laptop, child.name, WordOf(child));
    json seen = Call(child.laptop, "GET", "/userData?accessToken=" + token);
    if (seen["statusCode"] == 0) {
      child.laptop.hash = seen["data"]["dataHash"];
      int there = seen["data"]["userData"]["levelMax"];
      // The teacher's computer may have put the copy ahead, so more is fine and less isn't: after
      // 27 was agreed, 28 passes and 26 fails.
      EXPECT_GE(there, child.agreed) << child.name << "'s levels are gone";
      child.level = std::max(child.level, there);
    }
    json written = Call(child.laptop, "POST", "/userData", Copy(token, child.level, child.name));
    ASSERT_EQ(written["statusCode"], 0) << written;
    child.laptop.hash = written["data"]["dataHash"];
    child.agreed = child.level;
  }
  // A child signs in at the teacher's computer, which somebody else has used before, and wins a level there.
  void MeetAtTheTeachers(const Child& child) {
    Device there = NewGuest("Guest", 9, 3);
    there.user = "owner";
    // The laptop signs in as "Zoe" and this computer as "zoe"; both must reach the same copy.
    std::string token = Link(there, Text::Lower(child.name), WordOf(child));
    json seen = Call(there, "GET", "/userData?accessToken=" + token);
    ASSERT_EQ(seen["statusCode"], 0) << seen;
    there.hash = seen["data"]["dataHash"];
    int level = seen["data"]["userData"]["levelMax"];
    // The level found in the copy is sent back first, and one more after it, so the laptop's next
    // Meet finds a copy that is ahead of what was agreed.
    there.hash = Call(there, "POST", "/userData/resolveRestore", Copy(token, level, child.name))["data"]["dataHash"];
    EXPECT_EQ(Call(there, "POST", "/userData", Copy(token, level + 1, child.name))["statusCode"], 0);
  }
  // Another one types a classmate's name, and guesses the word.
  void GuessAtTheTeachers(const std::string& name) {
    std::string needs = SignIn({.user = "owner"}, name, "guess")["needs"];
    EXPECT_TRUE(needs == "right word" || needs == "tomorrow") << needs;
  }
  void Ask(Child& child) {
    Chatter chat{server};
    json access = Call(child.laptop, "GET", "/api/gametoken");
    if (access["statusCode"] != 0) return;
    chat.Join(access);
    // Help looks for messages of this type, 3.
    chat.Say(3, json::object());
  }
  void Help(Child& child) {
    Chatter chat{server};
    json access = Call(child.laptop, "GET", "/api/gametoken");
    if (access["statusCode"] != 0) return;
    json page = chat.Join(access)["info"]["msgs"];
    for (const json& each : page) {
      if (each["type"] != 3 || each["userId"] == access["userid"]) continue;
      json answer = chat.Ask("activehelp", {{"msgId", each["id"]}});
      if (answer["statusCode"] != 0) continue;
      // The count is never set back, so the score must outlast a change of team: the third help
      // that the server accepts has to bring 3.
      EXPECT_EQ(answer["helpScore"], ++child.helped) << child.name;
    }
  }
  void Join(Child& child) {
    if (!TeamOf(child).empty()) return;
    json wishes = {{"name", "Class"}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
    json entered = team.empty() ? Call(child.laptop, "POST", "/api/team/create", wishes)
                                : Call(child.laptop, "POST", "/api/team/join", {{"teamid", team}});
    EXPECT_EQ(entered["statusCode"], 0) << entered;
    // This stays when children leave, so the next one who joins goes back to the same team.
    team = entered["data"]["teamid"];
  }
  void Kick(Child& captain, Child& other) {
    std::string id = Call(other.laptop, "GET", "/api/user")["userData"]["userid"];
    // A child may draw itself, and then nothing is asked. A refusal is fine too, as whoever asks
    // needn't be the captain; but a removal that was granted must leave the other without a team.
    bool isDone = &captain != &other && Call(captain.laptop, "POST", "/api/team/kick", {{"userid", id}})["statusCode"] == 0;
    EXPECT_TRUE(!isDone || TeamOf(other).empty()) << other.name;
  }
  void Look() {
    if (team.empty()) return;
    json members = Call(children[0].laptop, "GET", "/api/team/info?teamid=" + team)["data"]["members"];
    int heads = 0;
    for (const json& each : members) {
      heads += each["role"] == 1;
      bool isChilds = std::ranges::any_of(
          children, [&](const Child& child) { return Text::Same(child.name, each["username"].get<std::string>()); });
      // Exactly one of the two must hold: a classmate marked as computed fails here, and so does a
      // stranger who isn't.
      EXPECT_NE(isChilds, each["computed"].get<bool>()) << each;
    }
    // This must hold after the captain has left, too: somebody else has the role by then.
    EXPECT_EQ(heads, 1);
  }

  void Live(unsigned seed, int days) {
    chance.seed(seed);
    for (const char* name : {"Zoe", "Ben", "Lena", "Milo", "Nora", "Otto", "Pia", "Finn", "Kai", "Rosa", "Tess", "Ivo"}) {
      // 60 stars and level 20 fit the level that a Child starts with. The reference is used up
      // before the next emplace_back, which may move all children.
      Child& child = children.emplace_back(Child{name, NewGuest(name, 60, 20)});
      child.laptop.user = "class";
      Meet(child);
    }
    // Eleven steps of one hour and one of 13 make 24, so each day begins at the same time. After a
    // failure the day is still played to its end.
    for (int day = 0; day < days && !HasFailure(); day++)
      for (int hour = 0; hour < 12; hour++, now += hour == 12 ? 13 * 3600 : 3600) {
        SCOPED_TRACE("day " + std::to_string(day) + " " + std::to_string(hour));
        Child& child = Any();
        if (child.isAway) {
          // One draw in 20 brings the child back, and its turn is spent on that.
          child.isAway = Below(20) > 0;
          continue;
        }
        child.level += Below(6);
        Post(child.laptop, child.name, 3 * child.level, child.level);
        // Joining has two of the 13 numbers and helping has three, 10 to 12; leaving comes to one
        // turn in 52.
        switch (Below(13)) {
          case 0: Meet(child); break;
          case 1: GuessAtTheTeachers(child.name); break;
          // In this order the laptop meets a copy that has been raised elsewhere.
          case 2: MeetAtTheTeachers(child), Meet(child); break;
          case 3:
          case 4: Join(child); break;
          case 5:
            if (Below(4) == 0) Call(child.laptop, "POST", "/api/team/leave");
            break;
          case 6:
            if (Below(3) == 0) Kick(child, Any());
            break;
          case 7: child.isAway = Below(3) == 0; break;
          case 8: child.laptop.user = "login-" + child.name; break;
          case 9: Ask(child); break;
          default: Help(child);
        }
        Call(child.laptop, "GET", "/api/user/gift");
        Look();
      }
    // Levels that were lost after a child's last Meet show up here.
    for (Child& child : children) Meet(child);
  }
  // gtest leaves TestBody pure virtual, and the test below makes a SchoolClass by hand instead of
  // through TEST_F, so it needs one of its own.
  void TestBody() override {}
};

TEST(HomeServer, AClassLivesTogetherForThreeWeeks) { SchoolClass().Live(1, 21); }
