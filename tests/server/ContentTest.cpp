/*
 * Checks how the server treats content that designers edit. Most tests work on a folder of their
 * own, made by CopyOfContent: they overwrite files there, ask the server through Handle as a game
 * would, and remove the folder at the end. Some files are spoilt before the server starts, others
 * while it runs, and then the next answers must show the change, or the last good state, without a
 * restart. Where time matters, the server reads a clock that the test moves.
 */
#include <fstream>

#include "server/ServerFixture.h"
#include "support/AssetFolder.h"

// Designers hear where the fault is, and everything else goes on.
TEST(HomeServer, WhatCantBeUsedIsNamedWithItsLine) {
  namespace fs = std::filesystem;
  fs::path folder = CopyOfContent("content");
  std::ofstream(folder / "codes.json")
      << "// codes\n{\n\"GOOD\": [{\"rewardType\": \"Bomb\", \"amount\": 2}],\n/* more\n */ \"BAD\": [{\"rewardType\": \"Bomm\", \"amount\": 2}]}";
  std::ofstream(folder / "events.json") << R"([
    {"id": "gates", "type": "RemoteConfig", "always": true, "keys": {"Unlock_Level_Streak": 3, "Unlock_Level_TeamChest": 3}},
    {"id": "quest", "type": "Streak", "days": "7/7@0",
      "segments": [{"name": "New_Payer", "keys": {"QuestName": "Red", "Theme_Type": "SeasonPop"}}, {"name": "Default"}],
      "tags": [{"id": "trial", "type": "abtest", "keys": {"Colour": "Blue"}}]},

    {"id": "quest-2", "type": "Streak", "days": "7/21@0"}, {"id": "quest-3", "type": "Streak", "days": "7/21@0"},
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
  // The faults are told while the server is being built, so the capture has to begin before that.
  testing::internal::CaptureStderr();
  HomeServer server({.content = folder, .seed = 1});
  std::string told = testing::internal::GetCapturedStderr();
  // The colon and space after the number keep "events.json:7" from being found in something like
  // "events.json:70".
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
  // The quest is the second event in the file, after "gates", and keeps that place in the list
  // although later entries are faulty.
  json quest = list["data"][1];
  EXPECT_EQ(quest["eventMode"], 1);
  // What is an object in the file reaches the game as a list of pairs, each with its key and val.
  EXPECT_EQ(quest["segments"][0]["info"]["keys"][0], (json{{"key", "QuestName"}, {"val", "Red"}}));
  EXPECT_EQ(quest["segments"][0]["info"]["keys"][1]["val"], "Pop") << "the game wears no season now";
  // The event names its tag by the id alone; the keys of the tag stand once, in the list's own
  // "tags".
  EXPECT_EQ(quest["tags"], json::array({"trial"}));
  EXPECT_EQ(list["tags"][0]["info"]["keys"][0]["val"], "Blue");
  // The file has the code as GOOD; small letters must do as well.
  EXPECT_EQ(call("POST", "/giftcode/apply", {{"code", "good"}})["statusCode"], 0);
  // The name "Bomb" goes out as the number 1, and addType is filled in with 0, as the file doesn't
  // give it.
  EXPECT_EQ(call("GET", "/api/user/gift", json::object())["data"][0]["items"][0],
            (json{{"rewardType", 1}, {"amount", 2}, {"addType", 0}}));
  fs::remove_all(folder);
}

// Games fetch tables again when their number differs: also when yesterday's comes back with its old date, and only then.
TEST(HomeServer, EachEditionOfATableHasItsOwnNumber) {
  namespace fs = std::filesystem;
  // The kept table lies outside of "tables" but in the same content folder, so that it can be
  // renamed into place later.
  fs::path folder = CopyOfContent("editions"), table = folder / "tables/pinatas.csv", kept = folder / "kept.csv";
  HomeServer server({.content = folder, .seed = 1});
  json guest = json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];
  // Joins the id and the version, so a change in either one counts as another number. The id is
  // compared by its beginning alone.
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
  // A copied file gets the time of copying, so the old date has to be put back by hand.
  fs::last_write_time(kept, old);
  // An empty line more changes the file's size and date, but none of its rows.
  std::ofstream(table, std::ios::app) << "\n";
  std::string second = number("/eventlist", "pinatas");
  EXPECT_NE(second, first);
  // Renaming keeps the date, so the table is now older than the one it replaces. A check for newer
  // files alone would miss this.
  fs::rename(kept, table);
  EXPECT_NE(number("/eventlist", "pinatas"), second);
  // The file that lists the race is touched, but not the race itself, so its number must stay.
  std::ofstream(folder / "events.json", std::ios::app) << "\n";
  EXPECT_EQ(number("/eventlist", "race"), race) << "nothing of it has changed";
  EXPECT_EQ(number("/liveops/list", "rules"), rules);
  std::ofstream(folder / "liveops/data/GOfferSettings.csv", std::ios::app) << "\n";
  EXPECT_NE(number("/liveops/list", "rules"), rules);
  fs::remove_all(folder);
}

// Half of what a designer writes may be missing for a while: a slip there costs no player the game, nor the way into another team.
TEST(HomeServer, WhatIsMissingStopsNobody) {
  namespace fs = std::filesystem;
  fs::path folder = CopyOfContent("missing");
  std::ofstream(folder / "teams.json")
      << R"([{"id": "gone", "name": "Gone", "mood": "merry"}, {"id": "here", "name": "Here", "mood": "calm"}])";
  // This is broken from the start, so there is no earlier good state of the chat to fall back on.
  std::ofstream(folder / "chat.json") << "{";
  int64_t now = DateTime(2026, 11, 28, 12).Seconds();
  // The clock reads the variable by reference, so raising it moves the server's time as well.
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
  // These cards are asked for in the team that is about to vanish; they must still arrive below.
  EXPECT_EQ(former.Say(5, {{"packId", 11}, {"cards", {1, 2}}})["statusCode"], 0);

  std::ofstream(folder / "teams.json") << R"([{"id": "here", "name": "Here", "mood": "calm"}])";
  // This is valid JSON, but a list and no object, which is another kind of slip than the cut-off
  // chat.json.
  std::ofstream(folder / "state.json") << "[]";
  std::ofstream(folder / "rewards.json") << R"({"places": [{"items": [{"rewardType": "Coyn", "amount": 5}]}]})";
  now += 7 * 86400;  // into the next season
  EXPECT_EQ(status("GET", "/api/user"), 0);
  // Questions about the vanished team are refused with a status of their own, while the player's
  // own data and joining another team still answer 0.
  EXPECT_EQ(status("GET", "/event/leaderboard?lbname=chestleague_myteam"), 3);
  EXPECT_EQ(status("GET", "/api/team/myTeam?option=1"), 4);
  EXPECT_EQ(status("POST", "/api/team/join", {{"teamid", "here"}}), 0);

  // A player who asks in that time gets the pack, and its coins once they are in the list, beside the cards from the team that is
  // gone.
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
  // The help reward exists from here on. A minute later it must be in the mail without a new
  // request, as it is owed since the pack was given.
  std::ofstream(folder / "rewards.json") << R"({"help": [{"rewardType": "Coin", "amount": 5}]})";
  now += 60;
  EXPECT_EQ(mail(), 3u);

  // A chest is filled while its table has a reward that nobody knows: it pays by the last good one.
  now = DateTime(2026, 12, 14, 12).Seconds();
  // Below the header, each table has a row of empty cells before its first real one.
  auto write = [&](const char* rewards) {
    std::ofstream(folder / "tables/teamchest_rewards.csv")
        << "chestLevel,rank,rewardTypeList,rewardAmountList,rewardAddTypeList\n,,,,\nStone,1," << rewards << "\n";
    std::ofstream(folder / "tables/teamchest.csv") << "chestLevel,finishScore\n,\nStone,60\n";
  };
  // The quotes keep the comma of "1,080" inside its cell; it must be read as 1080, and "item" in
  // small letters as Item.
  write(R"("Coin; Hammer","1,080; 1",Item; item)");  // as spreadsheets write them, and people
  // The good table must have been in use before the bad one replaces it, or there would be no last
  // good one to pay by.
  EXPECT_EQ(status("GET", "/api/team/chestInfo"), 0);
  write("Coyn,80,Item");
  // The level rises from 30 to 130, well beyond the 60 that the Stone chest asks for.
  EXPECT_EQ(status("POST", "/api/user/postUser", {{"levelMax", 130}}), 0);
  now += 7 * 86400;
  std::string prizes = server.Handle({"GET", "/api/user/gift", "", guest["accessToken"], ""}).body;
  EXPECT_NE(prizes.find("1080"), prizes.npos) << prizes;
  fs::remove_all(folder);
}

TEST_F(HomeServerTest, FilesComeFromTheirFolderAlone) {
  auto get = [&](const std::string& path) { return server.Handle({"GET", path, "", "", ""}); };
  HomeServer::Reply rules = get("/liveops.zip");
  EXPECT_EQ(rules.http, 200);
  EXPECT_TRUE(rules.body.starts_with("PK"));
  // A zip archive stores the names of its files uncompressed, so they can be searched for in the
  // raw bytes.
  EXPECT_NE(rules.body.find("data/GOfferSettings.csv"), std::string::npos);
  // These leave the folder by dots, plain or encoded, or by a second slash: std::filesystem drops
  // the left side when an absolute path is joined to it. Others name a folder instead of a file,
  // carry a zero byte, or lack the leading slash.
  for (const char* path :
       {"/tables/../codes.json", "/tables/%2e%2e/codes.json", "/tables/..%2fcodes.json", "//etc/passwd", "/tables//etc/passwd",
        "/codes.json", "/..", "/tables/", "/tables", "/.git/config", "/%00", "/tables/pinatas.csv%00", "tables/pinatas.csv", ""})
    EXPECT_EQ(get(path).http, 404) << path;
}

// What a designer changes in the settings of the game reaches all players, without a slip.
TEST(HomeServer, SettingsOfItsCopyOfTheGameGoToAllGames) {
  const std::filesystem::path folder = CopyOfContent("settings"), assets = folder / "assets";
  LinkAssets(assets, {"Services"});
  HomeServer server({.content = folder, .assets = assets, .onSlip = [](const home::Slip&) {}});
  const auto sent = [&](const std::string& written) {
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // before the request reads it.
    std::ofstream(assets / "Services/RemoteConfig.json") << written;
    return json::parse(server.Handle({"GET", "/config_data/GameData/Settings/RemoteConfig.json", "", "", ""}).body);
  };
  const json values = {{"speed_ball", "0.9"}};
  // "Fetch" stays behind; the games get the values alone.
  EXPECT_EQ(sent(R"({"Fetch": "Error", "Values": {"speed_ball": "0.9"}})"), json({{"Values", values}}));
  // A comma is missing after "0.5", so the whole text is refused and 0.9 from the call before is
  // sent again.
  EXPECT_EQ(sent(R"({"Values": {"speed_ball": "0.5" "a": 1}})")["Values"], values) << "the last good state stays";
  std::filesystem::remove_all(folder);
}
