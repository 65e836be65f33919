/*
 * Plays devices against a home server and checks which names players get, how they are found by
 * them, what a month's end brings, and whose scores stand at a level. Most tests go through the
 * fixture: NewGuest makes a device, Post tells its name and progress, Link ties it to an account,
 * and Call reads back what the server made of it. The server's clock reads the fixture's now, so a
 * test moves time by assigning it. Players stay in the server for the whole test, so later steps
 * depend on the names taken before.
 */
#include <fstream>
#include <set>

#include "World.h"
#include "engine/core/Text.h"
#include "server/ServerFixture.h"

// A refused name still gets status 0, so the refusal shows only when the name is read back. The
// rest of such a post counts: Ada began with 0 stars and has 7 in the end. Some of these names are
// blank to the eye, and the last one has just two visible letters.
TEST_F(HomeServerTest, BadNamesAreNotTaken) {
  Device guest = NewGuest("Ada");
  for (const char* name :
       {"ab", "sixteen letters!", "sixteenletterssx", "Holy shit", "SCHEIßE", "a<b>c", "x'; DROP", "Ada\u0301\u0301\u0301\u0301",
        "\u3000\u3000\u3000", "\u3164\u3164\u3164\u3164", " \u115f\u200bab\u3164"}) {
    EXPECT_EQ(Post(guest, name, 7, 2)["statusCode"], 0);
    EXPECT_EQ(Call(guest, "GET", "/api/user")["userData"]["username"], "Ada") << name;
  }
  EXPECT_EQ(Call(guest, "GET", "/api/user")["userData"]["totalStar"], 7);
  // The Cyrillic name takes two bytes a letter and is longer than 15 bytes, so the limit must
  // count characters. The space before each name and the invisible filler after it have to be cut
  // off.
  for (const char* name : {"Jürgen_9 Ünal", "น้องแป้ง", "Jose\u0301", "ЩЩЩЩЩЩЩЩЩЩЩЩЩЩЩ"}) {
    Post(guest, std::string(" ") + name + "\u3164", 7, 2);
    EXPECT_EQ(Call(guest, "GET", "/api/user")["userData"]["username"], name);
  }
}

// The list of blocked words has grown since somebody chose this name.
TEST(HomeServer, AnUpdateMasksOlderNames) {
  std::string store = std::filesystem::temp_directory_path() / ("rollix-names-" + std::to_string(::getpid()));
  // Both rounds open the same file. The first writes the name by SQL, past the check that a posted
  // name goes through, and the second must mask it: six blocked letters become six stars, and 88
  // stays.
  for (int start = 0; start < 2; start++) {
    home::World world({.store = store, .seed = 1});
    std::string expected = start == 0 ? "Rollix" : "******88";  // nobody is there yet
    EXPECT_EQ(world.players.NameOf("a"), expected);
    home::Transaction change(world.database);
    // The second round meets its own row from the first, which OR IGNORE passes over.
    change.Run("INSERT OR IGNORE INTO player(id, username) VALUES('a', 'Hitler88')");
    change.Commit();
  }
  for (const char* part : {"", ".copy"}) std::filesystem::remove(store + part);
  std::filesystem::remove_all(store + ".content");
}

// Otherwise nobody would know who has written, and whom to trust.
TEST_F(HomeServerTest, NoNeighbourIsCalledLikeAPlayer) {
  auto called = [&](const std::string& name) {
    int count = 0;
    // The ranking has 501 rows, so six pages of a hundred reach its end.
    for (int skip = 0; skip < 600; skip += 100) {
      json page = Call(
          NewGuest(), "GET",
          "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=&limit=100&skip=" + std::to_string(skip));
      for (const json& each : page["topRankings"]) count += Text::Same(each["username"].get<std::string>(), name);
    }
    return count;
  };
  // Several neighbours bear the name until a player takes it, in whatever case. Then the one row
  // left is the player's own, and once she is called Milo the neighbours may be Lena again.
  EXPECT_GT(called("Lena"), 1);
  Device lena = NewGuest("lena", 60, 20);
  EXPECT_EQ(called("Lena"), 1);
  Post(lena, "Milo", 60, 20);
  EXPECT_GT(called("Lena"), 1);
  EXPECT_EQ(called("Milo"), 1);
}

TEST_F(HomeServerTest, WhoeverHasWonEverythingIsStillSaved) {
  Device ada = NewGuest("Ada");
  EXPECT_EQ(Post(ada, "Ada", 30900, 10000)["statusCode"], 0);
  // The same progress arrives by three ways, and none of them may refuse it as too high.
  const json copy = {{"levelMax", 10000}, {"totalStar", 30900}};
  EXPECT_EQ(Call(ada, "POST", "/userData", {{"accessToken", Link(ada, "ada")}, {"data", copy}})["statusCode"], 0);
  EXPECT_EQ(Call(ada, "POST", "/api/leaderboards/postScore", {{"levelMax", 10000}, {"totalStar", 30900}})["statusCode"], 0);
}

TEST_F(HomeServerTest, NobodyIsTakenForAClassmate) {
  Device zoe = NewGuest("Zoe", 60, 20), other = NewGuest("zoe", 9, 3), third = NewGuest("Zoë", 9, 3);
  auto name = [&](const Device& device) { return Call(device, "GET", "/api/user")["userData"]["username"]; };
  // The second round shows that telling a name again doesn't count as a new wish: zoe2 must not
  // become zoe3, nor may Zoe lose her name to the other.
  for (int i = 0; i < 2; i++) {  // each game tells its name again and again
    EXPECT_EQ(name(zoe), "Zoe");
    EXPECT_EQ(name(other), "zoe2");
    EXPECT_EQ(name(third), "Zoë") << "that is another name";
    Post(other, "zoe", 9, 3);
    Post(zoe, "Zoe", 60, 20);
  }
  // The number goes when the name is free, but not before the other game posts its wish again.
  Post(zoe, "Milo", 60, 20);
  Post(other, "zoe", 9, 3);
  EXPECT_EQ(name(other), "zoe");
}

// Each of these is somebody else's name, written in another way. The answer tells the player what others see.
TEST_F(HomeServerTest, NamesThatLookAlikeAreOneName) {
  // The order matters, as each guest stays and keeps the name. RolIix gets a 3 because the server
  // has Rollix and the guest before it Rollix2. A name of 15 letters has no room for a digit, so
  // the last letter gives way to it. Adam merely begins like Ada and stays as it is.
  const struct {
    const char *wished, *seen;
  } cases[] = {
      {"Rollix", "Rollix2"},  // the server writes under this name
      {"RolIix", "RolIix3"},  // with a capital i
      {"Ada", "Ada"},        {"Аdа", "Аdа2"},  // with Cyrillic letters
      {"ａｄａ", "ａｄａ3"}, {"Adam", "Adam"}, {"Fifteen Letters", "Fifteen Letters"}, {"FIFTEEN LETTERS", "FIFTEEN LETTER2"},
  };
  for (const auto& each : cases) EXPECT_EQ(Post(NewGuest(), each.wished, 60, 20)["data"]["username"], each.seen);
}

// The account of one Zoe is called as the others call the second one.
TEST_F(HomeServerTest, EitherNameFindsAPlayer) {
  auto play = [&](const std::string& account, const std::string& word, const std::string& name, int level) {
    const Device game = NewGuest();
    Call(game, "POST", "/userData",
         {{"accessToken", Link(game, account, word)}, {"data", {{"username", name}, {"levelMax", level}}}});
    return game;
  };
  // After these three calls the account zoe belongs to the player Zoe2, and the account sunflower
  // to the player Zoe. The name Zoe therefore fits both, one by account and one by player.
  const Device second = play("zoe", "regen", "Tulip", 9);
  play("sunflower", "wolke", "Zoe", 72);
  Post(second, "Zoe", 27, 9);
  NewGuest("Cem", 30, 12);
  const struct {
    const char *typed, *word;
  } signIns[] = {{"Sunflower", "wolke"}, {"zoe", "regen"}, {"ZOE2", "regen"}};
  // What is typed may be the account or the player's name, in any case. For zoe, which fits both,
  // the word regen has to lead to the account zoe.
  for (const auto& each : signIns) EXPECT_EQ(SignIn({}, each.typed, each.word)["needs"], "") << each.typed;
  EXPECT_EQ(SignIn({}, "Cem")["needs"], "new") << "he has no account yet";

  auto erase = [&](const json& names) { return Call({.user = "owner"}, "POST", "/home/deleteplayer", names); };
  // A name that fits two players deletes nobody. The answer lists both, and seenAs then picks one.
  // With Zoe2 gone, the same name fits a single player and is enough.
  const json several = erase({{"player", "Zoe"}});
  EXPECT_EQ(several["statusCode"], 11);
  for (const char* line : {"'sunflower' 'Zoe'   level 72", "'zoe' 'Zoe2'   level 9"})
    EXPECT_NE(several["message"].get<std::string>().find(line), std::string::npos) << several;
  EXPECT_EQ(erase({{"player", "zoe"}, {"seenAs", "Zoe2"}})["done"], "Zoe2 is deleted.");
  EXPECT_EQ(erase({{"player", ""}, {"seenAs", ""}})["statusCode"], 3);
  EXPECT_EQ(erase({{"player", "zoe"}})["done"], "Zoe is deleted.");
  EXPECT_EQ(erase({{"player", ""}, {"seenAs", "Cem"}})["done"], "Cem is deleted.");
  // As names these two are different, so neither gets a number. The search for a player to delete
  // ignores the accent, so jose finds both, and josé finds Jose once José is gone.
  NewGuest("José", 30, 12), NewGuest("Jose", 30, 12);
  EXPECT_EQ(erase({{"player", "jose"}})["statusCode"], 11) << "some keyboards have no é";
  EXPECT_EQ(erase({{"player", ""}, {"seenAs", "José"}})["done"], "José is deleted.");
  EXPECT_EQ(erase({{"player", "josé"}})["done"], "Jose is deleted.");
}

TEST_F(HomeServerTest, AMonthsEndBringsRankingGiftsOnce) {
  Device guest = NewGuest("Ada", 900, 300);
  json ranking = Call(guest, "GET", "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=&limit=100&skip=0");
  ASSERT_EQ(ranking["topRankings"].size(), 100u);
  int rank = ranking["memberRanking"]["rank"];
  EXPECT_GT(rank, 1);
  EXPECT_LT(rank, 100);
  // Ranks begin at 1 and the rows at 0.
  EXPECT_EQ(ranking["topRankings"][size_t(rank - 1)], ranking["memberRanking"]);
  EXPECT_EQ(Call(guest, "GET",
                 "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=&limit=100&skip=500")["topRankings"]
                .size(),
            1u);
  EXPECT_TRUE(Call(guest, "GET", "/api/user/gift")["data"].empty());

  // From 28 November this leads to 1 December. Ben comes after the turn, so he has no rank in the
  // past month and gets no gift.
  now += 3 * 86400;
  Device late = NewGuest("Ben", 10, 4);
  EXPECT_EQ(Post(guest, "Ada", 950, 310)["data"]["notifyMark"], 2);
  json gifts = Call(guest, "GET", "/api/user/gift")["data"];
  ASSERT_EQ(gifts.size(), 2u);
  EXPECT_EQ(gifts[1]["sourceType"], 2);
  json last = Call(guest, "GET",
                   "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=lastSeason&limit=100&skip=0");
  // The 950 stars were posted in December, so November's ranking keeps the 900.
  EXPECT_EQ(last["memberRanking"]["totalStar"], 900);
  EXPECT_EQ(gifts[1]["info"][0]["value"], std::to_string(last["memberRanking"]["rank"].get<int>()));
  EXPECT_FALSE(gifts[1]["items"].empty());
  // The mark tells of new gifts once, although both still lie in the mail.
  EXPECT_EQ(Post(guest, "Ada", 950, 310)["data"]["notifyMark"], 0);
  EXPECT_TRUE(Call(late, "GET", "/api/user/gift")["data"].empty());

  json ids = {{"giftIds", {gifts[1]["giftId"], "unknown"}}};
  EXPECT_EQ(Call(late, "DELETE", "/api/user/gift", ids)["statusCode"], 0);  // another player's gift stays
  EXPECT_EQ(Call(guest, "GET", "/api/user/gift")["data"].size(), 2u);
  // A game may repeat its call when an answer is lost, so deleting a gift that is gone, or an
  // unknown one, still succeeds.
  for (int i = 0; i < 3; i++) EXPECT_EQ(Call(guest, "DELETE", "/api/user/gift", ids)["statusCode"], 0);
  EXPECT_EQ(Call(guest, "GET", "/api/user/gift")["data"].size(), 1u);
}

TEST_F(HomeServerTest, ThePrizeOfTheLastMonthPlayedWaitsAllSummer) {
  now = DateTime(2026, 6, 28, 12).Seconds();
  Device ada = NewGuest("Ada", 29000, 300);
  now = DateTime(2026, 9, 10, 12).Seconds();
  // The second post must not bring June's two gifts again.
  for (int start = 0; start < 2; start++) {
    Post(ada, "Ada", 29000, 300);
    json gifts = Call(ada, "GET", "/api/user/gift")["data"];
    ASSERT_EQ(gifts.size(), 2u) << "in the world and in her country, and none for months without her";
    std::map<std::string, std::string> info;
    for (const json& each : gifts[0]["info"]) info[each["name"]] = each["value"];
    EXPECT_EQ(info["rank"], "1");
    EXPECT_EQ(info["starttime"], std::to_string(DateTime(2026, 6, 1).Seconds()));
  }
  // September has ended too, and she played in it, so two more gifts join those that still wait.
  now = DateTime(2026, 10, 1, 12).Seconds();
  Post(ada, "Ada", 29000, 300);
  EXPECT_EQ(Call(ada, "GET", "/api/user/gift")["data"].size(), 4u);
}

TEST_F(HomeServerTest, NobodyStandsTwiceAmongALevelsScores) {
  Device guest = NewGuest("Ada");
  for (int level = 1; level <= 420; level++) {
    // A set keeps each id once, so a player who stood twice among eight rows would leave seven.
    std::set<std::string> players;
    json reply = Call(guest, "GET", "/api/user/levelScores?level=" + std::to_string(level));
    for (const json& row : reply["data"]["bestScores"]) players.insert(row["userid"]);
    EXPECT_EQ(players.size(), 8u) << level;
  }
}

// A friend who has an account stands there with the friend's own score, if there is one.
TEST_F(HomeServerTest, FriendsStandAmongALevelsScores) {
  Device ada = NewGuest("Ada", 9, 3), ben = NewGuest("Ben", 9, 3);
  json copy = {{"levelMax", 3}, {"username", "Ada"}, {"bestScores", {5120, 0, 7300}}};
  EXPECT_EQ(
      Call(ada, "POST", "/userData", {{"data", copy}, {"stats", json::object()}, {"accessToken", Link(ada, "ada")}})["statusCode"],
      0);
  const std::filesystem::path assets = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets";
  // Gives 0 both when nobody of that name is in the list and when the score there is 0. The list
  // itself must have eight rows even for a level as high as 9999.
  auto scoreOf = [&](const Device& asks, int level, const std::string& name = "Ada") {
    json rows = Call(asks, "GET", "/api/user/levelScores?level=" + std::to_string(level))["data"]["bestScores"];
    EXPECT_GE(rows.size(), 8u);
    for (const json& row : rows) {
      if (row["username"] != name) continue;
      json config = json::parse(std::ifstream(assets / "Levels/Normal" / (std::to_string(level) + ".txt")));
      // The rate is a percentage of the score for the last star. If that star needs 10000, a score
      // of 5120 may come with a rate of 51, as 5100 is less than 100 away.
      double star = config["starScore"].back(), rate = row["bestScoreRate"];
      EXPECT_NEAR(rate * star / 100, row["bestScore"].get<double>(), star / 100)
          << "games from before 31 December 2026 know only the rate";
      return row["bestScore"].get<int>();
    }
    return 0;
  };
  // The first entry of bestScores is level 1, so level 3 has 7300, and level 4 lies beyond the
  // list.
  EXPECT_EQ(scoreOf(ben, 1), 5120);
  EXPECT_EQ(scoreOf(ben, 2), 0);
  EXPECT_EQ(scoreOf(ben, 3), 7300);
  for (int level : {4, 9999}) EXPECT_EQ(scoreOf(ben, level), 0);

  // Where another level has taken the place of the one that an older game knows, its score is about that.
  const json editions = json::parse(std::ifstream(assets / "Configs/ReplacedLevels.json"))["editions"];
  int replaced = editions[0]["replaced"][0];  // the lowest of all, so the level before it is still the same
  // Looking at the first number of each edition is enough as long as their lists ascend.
  for (const json& edition : editions) replaced = std::min(replaced, edition["replaced"][0].get<int>());
  for (const std::string name : {"Older", "Newer"}) {
    Device guest = NewGuest(name, 9, replaced);
    json written = {{"levelMax", replaced}, {"username", name}, {"bestScores", std::vector<int>(size_t(replaced), 5630)}};
    // A copy without levelEdition counts as older than all editions. Its score for the replaced
    // level is dropped, while the one for the level before stays.
    if (name == "Newer") written["levelEdition"] = editions.size();
    Call(guest, "POST", "/userData", {{"data", written}, {"stats", json::object()}, {"accessToken", Link(guest, name)}});
    EXPECT_EQ(scoreOf(ben, replaced, name), name == "Newer" ? 5630 : 0);
    EXPECT_EQ(scoreOf(ben, replaced - 1, name), 5630);
  }
}
