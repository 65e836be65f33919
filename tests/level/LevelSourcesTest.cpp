// Which file a level comes from, and which colours the gun gets.
#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "framework/core/SaveGameManager.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/config/LevelConfigList.h"
#include "level/config/RemoteLevelDownloadManager.h"
#include "level/difficulty/DifficultyController.h"
#include "level/guns/GunColors.h"
#include "level/session/RollixController.h"
#include "player/levels/LevelUnlockData.h"
#include "support/AssetFolder.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "support/Errors.h"
#include "support/TestServer.h"

// Gives each test a short level list of its own and the session that reads it. Indices passed to
// GetLevelConfig start at 0, while the list counts levels from 1.
class LevelSources : public testing::Test {
 protected:
  void SetUp() override {
    Bed::Start();
    auto list = std::make_shared<LevelConfigList>();
    // Pairs of level and file. Level 3 has file 0, level 4 is left out, and level 5 names a file
    // that the game doesn't have.
    list->levelSortingData = {{1, 1}, {2, 2}, {3, 0}, {5, 9999}};
    LevelConfigList::Set(list);
    session = RollixController::I;
  }
  // The list and the session are both reached through static members, so they are cleared here, at
  // once, before the next test starts.
  void TearDown() override {
    LevelConfigList::Set(nullptr);
    DestroyNow(session->object);
  }
  // Puts the text where downloaded levels are looked for, without any network. The folder has to
  // be there before the file is written.
  void Download(int file, const std::string& text) {
    Files::MakeFolder(Files::DataFolder() + "Levels");
    EXPECT_TRUE(Files::Write(Files::DataFolder() + "Levels/" + std::to_string(file) + ".txt", text));
  }
  // A level that differs from the built-in ones.
  static std::string Other() {
    // The 14 characters replaced are exactly those searched for. Should the file no longer contain
    // them, find() gives npos and replace() throws.
    std::string text = Resources::Read("Levels/Normal/1", ".txt");
    return text.replace(text.find("\"stepCount\": 0"), 14, "\"stepCount\": 77");
  }
  RollixController* session = nullptr;
};

TEST_F(LevelSources, ListTellsTheFile) {
  // Levels 3 and 4 have no file of their own and fall back to "1". Index 5 is past the last level,
  // so it starts over with "1", and index 6 gives "2".
  const char* files[] = {"1", "2", "1", "1", "9999", "1", "2"};  // and again from the beginning: it holds less than 200
  for (int level = 0; level < 7; level++) EXPECT_EQ(LevelConfigList::I->GetLevelPath(level), files[level]);
}

TEST_F(LevelSources, DownloadedLevelsComeFirstWhenTheyAreWhole) {
  Download(1, Other());
  EXPECT_EQ(session->GetLevelConfig(0)->stepCount, 0);
  // The downloaded file has been there all along; this switch alone makes it count.
  session->IsUseAlternateLevel = true;
  EXPECT_EQ(session->GetLevelConfig(0)->stepCount, 77);
  EXPECT_TRUE(session->IsLoadRemoteLevel);

  // The same file again gives the record with what play has changed in it, until it is told to forget.
  session->levelConfig->stepCount = 5;
  EXPECT_EQ(session->GetLevelConfig(0)->stepCount, 5);
  EXPECT_NE(session->GetLevelConfig(1)->stepCount, 5);  // not downloaded
  EXPECT_FALSE(session->IsLoadRemoteLevel);
  // Level 2 was loaded in between, so the changed record is no longer the last one and the file is
  // read again.
  EXPECT_EQ(session->GetLevelConfig(0)->stepCount, 77);
  session->levelConfig->stepCount = 5;
  session->ResetLastLoadPath();
  EXPECT_EQ(session->GetLevelConfig(0)->stepCount, 77);

  // No text at all, JSON that breaks off, and sound JSON whose path is empty: each must lead back
  // to the built-in level.
  for (const char* damaged : {"", "{\"pathInfos\":[", "{\"pathInfos\":[{}]}"}) {
    Download(1, damaged);
    // The file keeps its name, so without this the good record read before would be given again.
    session->ResetLastLoadPath();
    EXPECT_EQ(session->GetLevelConfig(0)->stepCount, 0) << damaged;
    EXPECT_FALSE(session->IsLoadRemoteLevel);
  }
}

// A path without balls can't be cleared, so nobody may get a level whose pattern is missing.
TEST_F(LevelSources, PatternsComeWithTheirLevels) {
  const std::string patterns = Files::DataFolder() + "Levels/LevelPatterns";
  LevelConfig level = Json::ReadNew<LevelConfig>(Other());
  // With its own balls gone, the path depends wholly on pattern 4444, which isn't there yet.
  level.pathInfos[0].fixedBalls.clear();
  level.pathInfos[0].patternInfo = {.maxBall = 30, .patternIds = {{.patternId = 4444}}};
  Download(1, Json::Write(level));
  session->IsUseAlternateLevel = true;
  session->GetLevelConfig(0);
  EXPECT_FALSE(session->IsLoadRemoteLevel);

  Files::MakeFolder(patterns);
  EXPECT_TRUE(Files::Write(patterns + "/4444.txt", R"({"ballList": [{"style": 3, "clearStyle": 3}]})"));
  session->ResetLastLoadPath();
  session->GetLevelConfig(0);
  EXPECT_TRUE(session->IsLoadRemoteLevel);
  // The pattern's single ball has been put into the entry that named it.
  EXPECT_EQ(session->levelConfig->pathInfos[0].patternInfo.patternIds[0].fixedBalls.size(), 1u);
}

TEST_F(LevelSources, MissingLevelGivesWayToTheFirst) {
  // Index 4 is level 5, whose file 9999 doesn't exist. The error is announced beforehand, as an
  // unexpected one would fail the test.
  ExpectError("the first level takes its place");
  EXPECT_EQ(session->GetLevelConfig(4)->stepCount, session->GetLevelConfig(0)->stepCount);
}

TEST(LevelColors, GunGetsWhatIsOnThePaths) {
  Random::SeedAll(1);
  // Blue has no balls left and Thunder is no colour for the gun, however many there are, so red is
  // the only choice.
  LevelColors::I->ballInfosDict = {{BallStyle::Red, 1}, {BallStyle::Blue, 0}, {BallStyle::Thunder, 9}};
  for (int i = 0; i < 20; i++) EXPECT_EQ(GunColors::I->GetRandomStartBallStyle(nullptr), BallStyle::Red);
  // The argument is the colour to avoid, as the draws with blue below show, but it is still given
  // when there is no other.
  EXPECT_EQ(LevelColors::I->GetRandomColorBallStyle(BallStyle::Red), BallStyle::Red);

  // After three repeats another one comes.
  LevelColors::I->ballInfosDict = {{BallStyle::Red, 5}, {BallStyle::Blue, 5}};
  GunColors::I->lastColorSpawned = BallStyle::Red;
  // Twenty draws below all give blue, so asking must not move this count itself; otherwise blue
  // would soon have its three repeats and red would return.
  GunColors::I->spawnColorCount = 3;
  for (int i = 0; i < 20; i++) EXPECT_EQ(GunColors::I->GetRandomStartBallStyle(nullptr), BallStyle::Blue);
  for (int i = 0; i < 20; i++) EXPECT_EQ(LevelColors::I->GetRandomColorBallStyle(BallStyle::Blue), BallStyle::Red);

  // Nothing is left: the colour stays as it was.
  LevelColors::I->ballInfosDict.Clear();
  GunColors::I->lastStartBallColor = BallStyle::Green;
  EXPECT_EQ(GunColors::I->GetRandomStartBallStyle(nullptr), BallStyle::Green);
  ExpectError("Something went wrong");
  EXPECT_EQ(LevelColors::I->GetRandomColorBallStyle(BallStyle::None), BallStyle::Orange);
}

TEST(LevelPacks, TakeEachOthersPlaceOnlyWhenTheyAreWhole) {
  TestServer server;
  Bed::Start({.scene = "Main", .network = server.Network()});
  RollixController* session = RollixController::I;
  RemoteLevelDownloadManager* packs = RemoteLevelDownloadManager::I;
  // Waits for the name of the installed pack to change, which asking for a pack doesn't do by
  // itself.
  auto arrived = [packs](const std::string& name) {
    Bed::Until([&] { return packs->saveData.normalConfig.ends_with("/" + name + ".zip"); }, 20, name);
  };
  // Takes a level number from 1 on. The level has to be loaded first, because the flag tells about
  // the latest load.
  auto isRemote = [session](int level) {
    session->GetLevelConfig(level - 1);
    return session->IsLoadRemoteLevel;
  };
  arrived("BaseLevels");
  EXPECT_FALSE(isRemote(11));
  packs->TryDownloadConfig("Summer");
  arrived("Summer");
  EXPECT_TRUE(isRemote(11));
  EXPECT_FALSE(isRemote(10));

  ExpectError("");
  // The body only begins like an archive. Summer, which has level 11 but not level 10, must stay
  // in use meanwhile.
  server.Next("/config_data/GameData/Levels/Broken.zip", {.times = 3, .body = "PK half an archive"});
  packs->TryDownloadConfig("Broken");
  EXPECT_TRUE(isRemote(11)) << "until the new pack is whole";
  Bed::Run(3);
  EXPECT_TRUE(isRemote(11));
  packs->TryDownloadConfig("Summer");
  EXPECT_TRUE(isRemote(11));
  packs->TryDownloadConfig("BaseLevels");
  // Three requests without a wait between them: the last one must win, whichever arrives first.
  packs->TryDownloadConfig("Summer");  // before the other one has come
  packs->TryDownloadConfig("BaseLevels");
  arrived("BaseLevels");
  // Time for a late Summer to arrive, which must not push out BaseLevels.
  Bed::Run(1);
  EXPECT_FALSE(isRemote(11));
}

// The designer's server and the friend's game are copies of the same folder, and only the server's is edited.
TEST(LevelPacks, ReachAFriendsGameAndGoAgain) {
  const std::string data = Bed::NewDataFolder(), assets = data + "/server";
  LinkAssets(assets, {"Services"});
  TestServer server({.assets = assets});
  // The rows build on each other: each start finds the pack and the scores that the one before has
  // saved in the same game folder.
  const struct {
    const char* pack;
    // keepsScore is about level 11, which differs between the packs. The score of level 10 stays
    // in every row.
    bool isOnOtherDevice, keepsScore;
  } starts[] = {
      {"BaseLevels", false, true},
      {"Summer", true, true},  // The scores come from the player's other device, which has had this pack for a while.
      {"BaseLevels", false, false},
      {"Summer", false, false},
  };
  for (const auto& [name, isOnOtherDevice, keepsScore] : starts) {
    const std::string pack = name;
    const bool isSummer = pack == "Summer";
    // The temporary stream closes at the end of this statement, so the settings are complete
    // before the game starts and asks for them.
    std::ofstream(assets + "/Services/RemoteConfig.json")
        << "{\"Values\": {\"new_level_2\": " << (isSummer ? "\"Summer\"" : "null") << "}}";
    Bed::Start({.scene = "Main", .data = data + "/game", .network = server.Network()});
    // A reference, so that the wait below sees the name change when the pack is installed.
    const std::string& installed = RemoteLevelDownloadManager::I->saveData.normalConfig;
    for (int index : {9, 10}) LevelUnlockData::I->SetScore(index, 5000);
    // Marks the scores as made with the pack that is about to come, so its arrival must not wipe
    // them.
    if (isOnOtherDevice) LevelUnlockData::I->dataSave.levelPack = Text::Replace(installed, "BaseLevels", pack);
    Bed::Until([&] { return installed.ends_with(pack + ".zip"); }, 20, name);
    EXPECT_EQ(LevelUnlockData::I->GetScore(9), 5000);
    // In the last two rows the pack changes under scores made with the other one, so 5000 becomes
    // 0.
    EXPECT_EQ(LevelUnlockData::I->GetScore(10), keepsScore ? 5000 : 0) << pack;
    RollixController::I->GetLevelConfig(10);
    EXPECT_EQ(RollixController::I->IsLoadRemoteLevel, isSummer);
    // The next start reads from the folder, so everything has to be written out by then.
    SaveGameManager::I->Save();
    Preferences::Flush();
  }
}

// Designers save the record that is in play: patterns, left out colours and defaults must not get into it.
TEST(LevelRecords, PlayLeavesEachAsItsFile) {
  Bed::Start({.scene = "Main"});
  RollixController* session = RollixController::I;
  for (int level = 1; level <= 60; level++) {
    DifficultyController::I->saveData.Streak = -9;  // takes colours out
    AutoPlayer::StartLevel(level);
    // By the end of the opening the level has been built and its balls are rolling, so whatever
    // play adds to the record would show.
    Bed::Until([&] { return session->IsStartPushDone(); }, 20, "the opening of level " + std::to_string(level));
    LevelConfig file;
    Json::Read(Resources::Read("Levels/Normal/" + LevelConfigList::I->GetLevelPath(level - 1), ".txt"), file);
    // Both sides go through the same writer, so the spacing of the file doesn't matter, only what
    // the records hold.
    EXPECT_EQ(Json::Write(*session->levelConfig), Json::Write(file)) << level;
  }
}
