// Designers edit tables while people play. Whatever slips into one, players go on with the last good state.
#include <fstream>

#include "edited/Files.h"
#include "server/ServerFixture.h"
#include "support/AssetFolder.h"

namespace fs = std::filesystem;

namespace {
// A server whose content is edited. It can be started again with the same database.
struct EditedContent {
  // The tests edit and delete files in here, and the destructor removes it all.
  fs::path folder = CopyOfContent("good");
  std::unique_ptr<HomeServer> server;
  // Belongs to the guest that the latest Restart made; each restart brings a new one.
  std::string token;

  // The assets must stand in the folder before Restart builds a server on it.
  EditedContent() {
    LinkAssets(folder / "assets", {"Services"});
    Restart();
  }
  ~EditedContent() {
    server.reset();  // It writes copies of its database into this folder.
    fs::remove_all(folder);
  }

  // The old server goes first: with make_unique alone, the new one would open the database while
  // the old one still had it open. The database file stays, so whatever the next server knows of
  // earlier good states must have been stored.
  void Restart() {
    server.reset();
    server = std::make_unique<HomeServer>(
        HomeServer::Options{.store = folder / "server.db", .content = folder, .assets = folder / "assets", .seed = 1});
    token = json::parse(server->Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"]["accessToken"];
  }
  // Replaces the first place where `from` stands, so `from` must be long enough to hit the right
  // row. If it is missing, the assertion leaves only this function: the test is marked as failed
  // but goes on.
  void Edit(const std::string& file, const std::string& from, const std::string& to) {
    std::string text = home::ReadFile(folder / file);
    const size_t place = text.find(from);
    ASSERT_NE(place, text.npos) << file << ": " << from;
    // The whole text is in memory already, so it does no harm that opening the stream empties the
    // file.
    std::ofstream(folder / file) << text.replace(place, from.size(), to);
  }

  json Ask(const std::string& path) { return json::parse(server->Handle({"GET", path, "", token, ""}).body)["data"]; }
  // The edition of an event's tables; 0 if the event isn't listed.
  int EditionOf(const std::string& id) {
    // Compares only the beginning of the id, and the first event that fits wins. No other listed
    // event may start with the same letters.
    for (const json& event : Ask("/eventlist"))
      if (event["id"].get<std::string>().starts_with(id)) return event["ver"];
    return 0;
  }
  std::string Get(const std::string& file) { return server->Handle({"GET", "/" + file, "", "", ""}).body; }
  // What designers read as the next game asks for its events.
  std::string Told() {
    // Edits are noticed when somebody asks, and a slip is told once. Call this right after an
    // edit: EditionOf asks for the same list, and if it came first, the message would be gone
    // before the capture began.
    testing::internal::CaptureStderr();
    Ask("/eventlist");
    Ask("/liveops/list");
    return testing::internal::GetCapturedStderr();
  }
};
}  // namespace

TEST(GoodFiles, ATableWithASlipIsNeverHandedOut) {
  EditedContent content;
  const std::string good = content.Get("tables/race.csv");
  const int edition = content.EditionOf("race");
  // Two empty answers would be equal as well, and the comparisons below would prove nothing.
  ASSERT_FALSE(good.empty());
  // The row keeps its 2 kinds and 2 ways but has 1 amount left, which is what the message counts.
  content.Edit("tables/race.csv", ",150;2,", ",150,");
  EXPECT_EQ(content.Told(),
            "tables/race.csv:3: 2 kinds, 1 amounts and 2 ways stand in rewardTypeList; there must be as many of each; "
            "the last good state stays\n");
  EXPECT_EQ(content.Told(), "") << "it was told already";
  // Each round checks first and restarts then. The second round thus asks a server that has only
  // ever met the broken file, so the good table must come from its store.
  for (const char* when : {"now", "after a restart"}) {
    EXPECT_EQ(content.Get("tables/race.csv"), good) << when;
    EXPECT_EQ(content.EditionOf("race"), edition) << when;
    content.Restart();
  }
  content.Edit("tables/race.csv", ",150,", ",150;2,");
  EXPECT_EQ(content.Told(), "");
  // The repair in between has ended the silence about this slip, so it is told anew.
  content.Edit("tables/race.csv", ",150;2,", ",150,");
  EXPECT_NE(content.Told(), "") << "the same mistake was made again";
  // Repairs the row and changes 150 to 160 in one step, so now both the edition and the table must
  // be new.
  content.Edit("tables/race.csv", ",150,", ",160;2,");
  EXPECT_EQ(content.Told(), "");
  EXPECT_NE(content.EditionOf("race"), edition);
  EXPECT_NE(content.Get("tables/race.csv").find(",160;2,"), std::string::npos);
  fs::remove(content.folder / "tables/race.csv");
  EXPECT_EQ(content.Told(), "tables/race.csv:1: there is no such file; the last good state stays\n");
  EXPECT_NE(content.EditionOf("race"), 0) << "a table that was deleted goes on, too";
}

TEST(GoodFiles, TablesThatBelongTogetherChangeTogether) {
  EditedContent content;
  const std::string pass = content.Get("tables/pass.csv"), chests = content.Get("tables/pass_chests.csv");
  // This edit is fine by itself. It has to wait because the slip in the chests, made before
  // anybody asks, holds back both tables.
  content.Edit("tables/pass.csv", "\n1,1,1,,Coin,50,", "\n1,1,1,,Coin,55,");
  content.Edit("tables/pass_chests.csv", "\nBonus Bank,", "\nBonus Bnak,");
  EXPECT_NE(content.Told().find("no row is called \"Bonus Bank\""), std::string::npos);
  EXPECT_EQ(content.Get("tables/pass.csv"), pass);
  EXPECT_EQ(content.Get("tables/pass_chests.csv"), chests);
  content.Edit("tables/pass_chests.csv", "Bonus Bnak", "Bonus Bank");
  EXPECT_EQ(content.Told(), "");
  // The change from 50 to 55 arrives without another edit of its own file, as soon as the chests
  // are right again.
  EXPECT_NE(content.Get("tables/pass.csv"), pass);
}

TEST(GoodFiles, AnEventWhoseTableWasNeverGoodWaitsForIt) {
  EditedContent content;
  content.Edit("events.json", "{\"ConfigURL\": \"ladder\"}", "{\"ConfigURL\": \"steps\"}");
  const int edition = content.EditionOf("ladder");
  EXPECT_NE(edition, 0) << "its line goes on as it was, since the new one names no table";
  fs::copy_file(content.folder / "tables/ladder.csv", content.folder / "tables/steps.csv");
  // Nobody has asked since the table was copied, so the server never sees it in a good state.
  // There is nothing to fall back on, and the event isn't listed until the amount is back.
  content.Edit("tables/steps.csv", "Coin,30,", "Coin,,");
  content.Edit("events.json", "\"id\": \"ladder\"", "\"id\": \"steps\"");
  EXPECT_EQ(content.EditionOf("steps"), 0);
  EXPECT_NE(content.EditionOf("race"), 0);
  content.Edit("tables/steps.csv", "Coin,,", "Coin,30,");
  EXPECT_NE(content.EditionOf("steps"), 0);
}

TEST(GoodFiles, ALineWithASlipGoesOnAsItWas) {
  EditedContent content;
  const int edition = content.EditionOf("pinatas");
  content.Edit("events.json", "\"6/1@0\"", "\"6-1@0\"");
  EXPECT_NE(content.Told().find("; the last good state stays"), std::string::npos);
  EXPECT_EQ(content.EditionOf("pinatas"), edition);
  // The line must also survive a restart on the broken calendar, so memory alone wouldn't do.
  content.Restart();
  EXPECT_EQ(content.EditionOf("pinatas"), edition);
}

TEST(GoodFiles, ATrialOfALevelLeavesTheEventsOfOthersAlone) {
  EditedContent content;
  const int edition = content.EditionOf("race");
  content.Edit("events.json", "\"End_LevelChest\": 10000,", "\"End_LevelChest\": 10000, \"Cheat_ShowPack\": false,");
  // The trial is put in front of the race, whose place in the calendar moves while its own line
  // stays the same. Its edition must not depend on that.
  content.Edit("events.json", "{\"id\": \"race\",",
               R"({"id": "trial", "type": "RemoteConfig", "always": true, "tags": [
                    {"id": "early", "type": "abtest", "keys": {"Unlock_Level_Pinatas": 5}}]},
                  {"id": "race",)");
  // Silence shows that the trial was accepted. A refused calendar would leave the edition as it
  // was, too.
  EXPECT_EQ(content.Told(), "");
  EXPECT_EQ(content.EditionOf("race"), edition);
}

TEST(GoodFiles, RulesOfOffersWithASlipStayAsTheyWere) {
  const struct {
    const char *file, *from, *to, *told;
  } slips[] = {
      {"liveops/GConditionProfileInt32.json", "},\n", "}\n", "GConditionProfileInt32.json:2: a comma is missing"},
      {"liveops/GUserSegment.json", "PurchaseTime-from-5", "PurchaseTme-from-5", "GUserSegment.json:2: nothing has the gid"},
      {"liveops/data/GOfferSettings.csv", "7200,1,2,0", ",1,2,0", "GOfferSettings.csv:3: Duration is empty"},
      {"liveops/data/GOfferSettings.csv", "2024-01-01", "1.1.2024", "GOfferSettings.csv:2: \"1.1.2024\" is no date"},
  };
  for (const auto& slip : slips) {
    // Each slip gets fresh content, so that its message can't come from the one before.
    EditedContent content;
    const std::string good = content.Get("liveops.zip");
    content.Edit(slip.file, slip.from, slip.to);
    const std::string told = content.Told();
    EXPECT_NE(told.find(slip.told), told.npos) << told;
    EXPECT_EQ(content.Get("liveops.zip").size(), good.size()) << slip.told;
  }
  EditedContent content;
  // This first answer must come before the file is removed: the restarted server can only know the
  // conditions from a state that was good once.
  const std::string good = content.Get("liveops.zip");
  fs::remove(content.folder / "liveops/GConditionProfileInt32.json");
  content.Restart();
  EXPECT_EQ(content.Get("liveops.zip").size(), good.size()) << "without the conditions, everybody would meet them";
}

TEST(GoodFiles, TablesReachPlayersWhileTheCalendarCantBeRead) {
  EditedContent content;
  const int edition = content.EditionOf("race");
  // Without this comma the calendar can't be read as a whole, and it stays like that to the end of
  // the test.
  content.Edit("events.json", "{\"id\": \"race\",", "{\"id\": \"race\"");
  EXPECT_NE(content.Told().find("a comma is missing"), std::string::npos);
  EXPECT_EQ(content.EditionOf("race"), edition);
  for (const char* when : {"now", "after a restart"}) {
    content.Edit("tables/race.csv", ",150;2,", ",150,");
    EXPECT_NE(content.Told().find("tables/race.csv:3"), std::string::npos) << when;
    // The old text brings back the old edition: it follows from what the table holds, not from how
    // often it was edited.
    content.Edit("tables/race.csv", ",150,", ",150;2,");
    EXPECT_EQ(content.EditionOf("race"), edition) << when;
    content.Restart();
  }
  content.Edit("tables/race.csv", ",150;2,", ",160;2,");
  EXPECT_NE(content.EditionOf("race"), edition);
  EXPECT_NE(content.Get("tables/race.csv").find(",160;2,"), std::string::npos);
}

TEST(GoodFiles, ACalendarThatIsGoneIsMissedOnce) {
  EditedContent content;
  const int edition = content.EditionOf("race");
  fs::rename(content.folder / "events.json", content.folder / "away.json");
  EXPECT_EQ(content.Told(), "events.json:1: there is no such file; the last good state stays\n");
  EXPECT_EQ(content.Told(), "");
  EXPECT_EQ(content.EditionOf("race"), edition);
  fs::rename(content.folder / "away.json", content.folder / "events.json");
  // The calendar returns already changed, before anybody asks. It must be read anew rather than
  // taken for the one that went away.
  content.Edit("events.json", "\"id\": \"race\"", "\"id\": \"run\"");
  EXPECT_EQ(content.Told(), "");
  EXPECT_NE(content.EditionOf("run"), 0);
}

TEST(GoodFiles, ARemoteSettingWithASlipStaysAsItWas) {
  EditedContent content;
  const std::string file = "assets/Services/RemoteConfig.json", address = "config_data/GameData/Settings/RemoteConfig.json";
  // The server reads the settings when this file is fetched, so its messages come out during this
  // call and the capture must stand around it.
  const auto values = [&] { return json::parse(content.Get(address))["Values"]; };
  testing::internal::CaptureStderr();
  const json good = values();
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "") << "the game's own settings have no slips";
  // `told` is only a part of the message. Example: "50;120;" turned into "50;" takes one of five
  // entries away, hence "has 4 entries".
  const struct {
    const char *setting, *from, *to, *told;
  } slips[] = {
      {"speed_ball", "\"0.7\"", "\"0,7\"", "\"0,7\" doesn't fit speed_ball: a number; the last good state stays"},
      {"speed_ball", "\"0.7\"", "\"7\"", "speed_ball is 7; 2 at most"},
      {"speed_ball", "\"0.7\"", "[\"0.8\", \"fast\"]", "\"fast\" doesn't fit speed_ball"},
      {"free_chest", "\"duration\": 21600", "\"duration\": 0", "duration is 0; from 1 on"},
      {"piggy_remote_2", "\"50;120;", "\"50;", "piggy_remote_2 has 4 entries; there must be 5"},
      {"air_booster", "on;20;10", "on,20,10", "\"on,20,10\" doesn't fit air_booster: off, or such as on;20;10"},
      {"air_booster", "on;20;10", "on;20;0", "\"on;20;0\" doesn't fit air_booster"},
      {"show_banner", "\"show_banner\": false", "\"show_banner\": \"maybe\"", "\"maybe\" doesn't fit show_banner"},
      {"hide_shop", "\"hide_shop\": null", "\"hide_shop\": \"starter;pup\"", "\"pup\" doesn't fit hide_shop"},
      {"offer_ads", "\"offer_ads\": null", "\"offer_ads\": \"pop;5;pack1\"", "videos is empty"},
      {"offer_ads", "\"offer_ads\": null", "\"offer_ads\": \"pop;0\"", "videos is 0; from 1 on"},
      {"control_difficult", "3;0.9;-0.03", "3;9;-0.03", "speed is 9; 1 at most"},
      {"control_difficult", "-4;3;0;1", "-4;3", "\"-4;3\" doesn't fit losePowerUp"},
      {"new_level_2", "\"new_level_2\": null", "\"new_level_2\": \"Sumer\"", "the server has no pack of levels \"Sumer\""},
  };
  for (const auto& slip : slips) {
    content.Edit(file, slip.from, slip.to);
    testing::internal::CaptureStderr();
    EXPECT_EQ(values(), good) << slip.told;
    const std::string told = testing::internal::GetCapturedStderr();
    EXPECT_NE(told.find(slip.told), told.npos) << told;
    content.Restart();
    testing::internal::CaptureStderr();
    EXPECT_EQ(values(), good) << "after a restart: " << slip.told;
    // The text isn't needed, but the capture has to end: googletest allows one at a time, and the
    // next round starts another.
    testing::internal::GetCapturedStderr();
    // Takes the slip back for the next round, which needs the old text. The first place where `to`
    // stands must be the one just edited.
    content.Edit(file, slip.to, slip.from);
  }
  content.Edit(file, "on;20;10", "off;20;10");
  EXPECT_EQ(values()["air_booster"], "off;20;10") << "switched off for a while";
  // A list is taken if each of its values fits; above, "fast" spoiled one.
  content.Edit(file, "\"0.7\"", "[\"0.8\", \"0.9\"]");
  EXPECT_EQ(values()["speed_ball"], json::array({"0.8", "0.9"})) << "a trial";
  content.Edit(file, R"({"enable": true, "level_start": 10, "price": 5, "remove_time": 3600})",
               R"(["{\"price\": 5}", "{\"price\": 8}"])");
  EXPECT_EQ(values()["remove_ads_by_ads"][1], R"({"price": 8})") << "a trial of a record";
  // A number of videos follows each name: 5 for pop, 2 for pack1. Above, the text ended after
  // pack1, so that number was empty.
  content.Edit(file, "\"offer_ads\": null", "\"offer_ads\": \"pop;5;pack1;2\"");
  EXPECT_EQ(values()["offer_ads"], "pop;5;pack1;2");
  content.Edit(file, "\"new_level_2\": null", "\"new_level_2\": \"Autumn\"");
  EXPECT_NE(values()["new_level_2"], "Autumn");
  const fs::path packs = content.folder / "files/config_data/GameData/Levels";
  // The settings aren't edited again. The server must look for the folder anew at the next
  // request, not remember its refusal.
  fs::copy(packs / "Summer", packs / "Autumn");
  EXPECT_EQ(values()["new_level_2"], "Autumn") << "its folder was made after its setting";
}
