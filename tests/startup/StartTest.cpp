#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/layouts/Scenes.h"
#include "engine/render/Batch.h"
#include "engine/render/Camera.h"
#include "engine/routines/MainThread.h"
#include "framework/core/SavedRecords.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/sound/SoundController.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/PausePopup.h"
#include "menus/StartAtHome.h"
#include "menus/popups/LoadingMenu.h"
#include "online/accounts/DeleteDataPopup.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "services/analytics/TrackingEnums.h"
#include "services/store/IAPPackages.h"
#include "startup/GameManager.h"
#include "support/Apart.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "support/Errors.h"
#include "support/TestServer.h"

// The program ends as on a phone, and starts again.
static void Restart(const std::function<void()>& meanwhile = [] {}) {
  Engine::SetPaused(true);
  Scene::CloseAll();
  meanwhile();
  Preferences::Flush();
  Preferences::Reload();
  Engine::SetPaused(false);
  Scenes::Load(Scenes::FIRST);
}

static void Earn(int coins) { GameData::I->CoinEarn(coins, eTLocationType::progression, eTEarnLocation::level_coin); }

TEST(GameStart, NewPlayersLandInTheFirstLevelAndOthersAtHome) {
  Bed::Start({.scene = Scenes::FIRST});
  Bed::WaitFor("IngameMenu", 15);
  EXPECT_EQ(RollixController::I->LevelIndex, 1);
  EXPECT_FALSE(BaseMenu::IsShow("MainMenu"));
  EXPECT_TRUE(GameManager::IsFirstOpenGame);
  Earn(1234);
  SoundController::SetIsMusicOn(false);

  Restart();
  Bed::Until([] { return BaseMenu::IsShow("MainMenu") && !BaseMenu::IsShow("Loading"); }, 15, "home screen");
  EXPECT_EQ(Bed::Print("MainMenu/textValue.text"), "1,234");
  EXPECT_FALSE(SoundController::IsMusicOn());
  EXPECT_FALSE(SoundController::I->muteEffects);
  Bed::Until([] { return Bed::WhyNotTap(Bed::WaitFor("ButtonQuickPlay")).empty(); }, 2, "the opened curtain");
  EXPECT_FALSE(LoadingMenu::IsShowing());

  Bed::Tap("ButtonQuickPlay");
  Bed::WaitFor("PrePlayPopup", 2);
  Bed::Run(0.5);
  Bed::Tap("PrePlayPopup/Play");
  Bed::WaitFor("IngameMenu", 2);
  EXPECT_TRUE(RollixController::I->isLevelLoaded());
  EXPECT_FALSE(BaseMenu::IsShow("MainMenu"));
}

// As after a slip in their file.
TEST(GameStart, WithoutPacksTheGameStillStarts) {
  std::vector<PackageInfo> packs = std::exchange(IAPPackages::I->Data, {});
  Bed::Start({.scene = Scenes::FIRST});
  Bed::WaitFor("IngameMenu", 15);
  ExpectError("the store has no such pack");
  ExpectError("Can't find PackageInfo");
  IAPPackages::I->Data = packs;
}

// The frame in which it is closed still finds all that it asks for.
TEST(GameStart, TheWindowMayCloseAtAnyMoment) {
  for (int frame : {0, 1, 2, 10, 60, 300}) {
    auto run = [frame]() -> std::string {
      Bed::Start();
      Scenes::Load(Scenes::FIRST);
      Bed::Frames(frame);
      MainThread::Post(&Engine::Close);
      Engine::Run();
      return "closed";
    };
    EXPECT_EQ(Apart(run).Result(), "closed") << frame;
  }
}

// What it covers is prepared, but neither drawn nor are its pictures sent, until the home is about to appear.
TEST(GameStart, TheLoadingScreenIsDrawnAlone) {
  Bed::Start({.scene = Scenes::FIRST});
  Bed::WaitFor("IngameMenu", 15);
  Restart();
  auto drawn = [] {
    Batch::ResetCounted();
    Camera::DrawAll();
    return Batch::Counted().vertices;
  };
  Bed::Until([] { return BaseMenu::IsShow("MainMenu"); }, 5, "home below the loading screen");
  Bed::Frames(5);
  int loading = drawn();
  Bed::Until([] { return !LoadingMenu::IsShowing(); }, 15, "home screen");
  EXPECT_GT(drawn(), 10 * loading);
}

TEST(GameStart, SavesWheneverThePlayerLeaves) {
  Bed::Start({.scene = Scenes::FIRST});
  Bed::WaitFor("IngameMenu", 15);
  auto saved = [] { return SaveGameManager::I->LoadFromFile(SaveGameManager::MANDATORY_SAVE_NAME).value_or(""); };
  for (int trip = 0; trip < 2; trip++) {
    std::string before = saved();
    Earn(1);
    Engine::SetFocused(false);
    std::string left = saved();
    EXPECT_NE(left, before);
    Earn(1);
    Engine::SetPaused(true);
    EXPECT_NE(saved(), left);  // it went on in the background until now
    Engine::SetPaused(false);
    Engine::SetFocused(true);
  }
}

TEST(GameStart, AFullDiskIsToldOnceUntilASaveHasWorked) {
  ExpectError("No space left on device");
  StartAtHome();
  auto isTold = [] {
    Earn(1);
    Bed::Run(25);
    bool isShown = BaseMenu::IsShow("Popup/NotSavedPopup");
    if (isShown) Bed::Tap("NotSavedPopup/yes");
    Bed::Run(1);
    return isShown;
  };
  Files::FailWrites(true);
  Earn(1);
  Bed::WaitFor("NotSavedPopup", 25);
  CanvasManager::PopAllLayer(eUILayer::Popup);  // as a level does that begins: the player hasn't read it
  EXPECT_TRUE(isTold());
  EXPECT_FALSE(isTold());
  Files::FailWrites(false);
  EXPECT_FALSE(isTold());
  Files::FailWrites(true);
  Earn(1);
  Bed::WaitFor("NotSavedPopup", 25);
  Files::FailWrites(false);
  Bed::Run(15);
  EXPECT_FALSE(BaseMenu::IsShow("Popup/NotSavedPopup")) << "there is room again";
}

// Also where no pause is possible yet as the player looks away: a popup is closing, or an opponent is still searched for.
TEST(GameStart, ALevelWaitsWhileAnotherWindowHasTheFocus) {
  Bed::Start({.scene = "Main"});
  auto lookAway = [](double seconds) {
    Engine::SetFocused(false);
    Bed::Run(seconds);
    EXPECT_TRUE(BaseMenu::IsShow(PausePopup::identifier));
    Engine::SetFocused(true);
  };
  AutoPlayer::StartTrial("Red3 Blue9");
  lookAway(0.5);
  Bed::Tap("PausePopup/buttonClose");
  lookAway(1);
  AutoPlayer::StartMatch(1);
  lookAway(10);
  EXPECT_LT(Session()->Phase(), eLevelPhase::Play) << "the opponent has begun without the player";
  Bed::Tap("PausePopup/buttonClose");
  AutoPlayer::WaitForPlay();
}

// Both versions of the save file.
static void Overwrite(const std::string& bytes) {
  for (const char* prefix : {"", "_"})
    ASSERT_TRUE(Files::Write(Files::DataFolder() + prefix + SaveGameManager::MANDATORY_SAVE_NAME, bytes));
}

TEST(GameStart, ASaveOfANewerGameIsLeftAlone) {
  Bed::Start({.scene = Scenes::FIRST});
  Bed::WaitFor("IngameMenu", 15);
  std::string newer = SavedRecords::Seal(R"({"_keys":["gamedata","Format"],"_values":["in words of its own","2"]})");
  Restart([&] { Overwrite(newer); });
  Bed::WaitFor("OldGamePopup", 15);
  Bed::Run(12);  // more than one turn of saving
  EXPECT_TRUE(Bed::Find("OldGamePopup"));
  Engine::SetPaused(true);
  EXPECT_EQ(Files::Read(Files::DataFolder() + SaveGameManager::MANDATORY_SAVE_NAME), newer);
}

// An older game goes on with the file of a newer one, which has two more records.
TEST(GameStart, RecordsOfANewerGameStayAndItsLoginsStayHere) {
  const auto inFile = [] {
    SavedRecords::Texts records;
    Json::Read(SaveGameManager::I->LoadFromFile(SaveGameManager::MANDATORY_SAVE_NAME).value(), records);
    return records;
  };
  Bed::Start({.scene = Scenes::FIRST});
  Bed::WaitFor("IngameMenu", 15);
  Restart([&] {
    SavedRecords::Texts records = inFile();
    records.Set("Pet", "Rex");
    records.Set("PetLogin", "secret");
    records.Set(SavedRecords::DEVICE_LIST, records.Get(SavedRecords::DEVICE_LIST) + " PetLogin");
    EXPECT_TRUE(SaveGameManager::I->SaveToFile(SaveGameManager::MANDATORY_SAVE_NAME, Json::Write(records), true));
  });
  Bed::WaitFor("MainMenu", 15);
  for (int save = 0; save < 2; save++) {
    Earn(1);
    EXPECT_TRUE(SaveGameManager::I->Save());
    EXPECT_EQ(inFile().Get("Pet") + " " + inFile().Get("PetLogin"), "Rex secret");
  }
  EXPECT_EQ(SavedRecords::OfPlayer().Get("Pet"), "Rex");
  EXPECT_FALSE(SavedRecords::OfPlayer().Contains("PetLogin"));
  EXPECT_FALSE(SavedRecords::OfPlayer().Contains("AuthenDataSave"));

  EXPECT_TRUE(SavedRecords::PutInPlace({})) << "the progress of an account that has no pet";
  EXPECT_EQ(inFile().Get("Pet") + " " + inFile().Get("PetLogin"), " secret");
}

// As on a drive with a bad sector: the system refuses to read this, whoever asks.
TEST(GameStart, IfTheChosenProgressCantBeReadTheGameGoesOn) {
  Bed::Start({.scene = Scenes::FIRST});
  Bed::WaitFor("IngameMenu", 15);
  ExpectError("can't read");
  ExpectError("is damaged: it is kept");
  const std::string path = Files::DataFolder() + "chosen_progress";
  Restart([&] { Files::MakeFolder(path); });
  Bed::WaitFor("MainMenu", 15);
  EXPECT_TRUE(Files::IsFolder(path + ".damaged"));
}

// An older game has played in somebody's folder. Whoever deletes the game's data there keeps everything else.
TEST(GameStart, OthersFilesSurviveAStartAndDeleteData) {
  const std::string data = Bed::NewDataFolder() + "/";
  const std::vector<std::string> others = {"20261224.mp4", "Levels/plan.txt", "Pictures/beach.jpg", "contract.new-2026-12",
                                           "thesis.odt"};
  for (const std::string& file : others) {
    std::filesystem::create_directories(std::filesystem::path(data + file).parent_path());
    std::ofstream(data + file) << "mine";
  }
  EXPECT_THROW(Bed::Start({.data = data}), BedError) << "no game has played here yet";
  std::ofstream(data + "preferences") << "end 0\n";
  TestServer server;
  Bed::Start({.scene = Scenes::FIRST, .data = data, .network = server.Network()});
  Bed::WaitFor("IngameMenu", 15);
  Restart();
  Bed::WaitFor("MainMenu", 15);
  Bed::Run(10);  // Levels, films and pictures arrive.
  EXPECT_TRUE(Files::Exists(data + "PvpLevels/1/1.txt") || !Files::List(data + "PromoFilms").empty());
  BaseMenu::Show(DeleteDataPopup::identifier);
  for (const char* button : {"ToggleAccount", "TogglePurchase", "ButtonAgreeOn", "InputConfirm"}) {
    Bed::WaitFor(button);
    Bed::Run(0.5);
    Bed::Tap(button);
  }
  Bed::Type(DeleteDataPopup::INPUT_CONFIRM);
  Bed::Tap("ButtonOkOn");
  Bed::WaitFor("ButtonQuitGame");
  std::vector<std::string> left;  // The game goes on writing its logs.
  for (const auto& entry : std::filesystem::recursive_directory_iterator(data))
    if (!entry.is_directory() && entry.path().extension() != ".log") left.push_back(entry.path().lexically_relative(data));
  std::ranges::sort(left);
  std::vector<std::string> expected = others;
  expected.insert(expected.end() - 1, "preferences");
  EXPECT_EQ(left, expected);
}

TEST(GameStart, WhoseSaveIsLostKeepsHisLevelsAndIsOfferedHisAccount) {
  constexpr int WON = 9;
  Bed::Start({.scene = Scenes::FIRST});
  Bed::WaitFor("IngameMenu", 15);
  for (int level = 0; level < WON; level++) LevelUnlockData::I->SetStar(level, 2);
  GameData::I->SetMaxLevelPlayed(WON);
  LevelUnlockData::I->Save();
  ExpectError("is damaged: it is kept");
  Restart([] { Overwrite("half a fi"); });
  Bed::WaitFor("YesNoPopup", 30);
  EXPECT_EQ(GameData::I->MaxLevelPlayed(), WON);
  EXPECT_EQ(GameData::I->GetStar(), 2 * WON);
  Restart();  // the player hasn't answered the question
  Bed::WaitFor("YesNoPopup", 30);
  Bed::Run(1);
  Bed::Tap("YesNoPopup/Sign in");
  Bed::WaitFor("SocialLoginPopup", 5);
  Restart();  // nor has the player signed in
  Bed::WaitFor("YesNoPopup", 30);
  Bed::Run(1);
  Bed::Tap("YesNoPopup/Later");
  Bed::Run(1);
  EXPECT_FALSE(SavedRecords::WereLost());
}

// ---- A game that is killed again and again

// What the running game tells the test before it is killed.
struct Report {
  int loaded = -1;  // coins at the start
  int coins = 0;    // now: one more with every frame
};

// Runs the game in a process of its own until it is killed, many times faster than in play.
static pid_t RunGame(const std::string& folder, int pipe) {
  pid_t game = fork();
  if (game) return game;
  if (!std::freopen("/dev/null", "w", stdout) || !std::freopen("/dev/null", "w", stderr)) _exit(1);
  Bed::Start({.scene = Scenes::FIRST, .data = folder});
  Bed::Until([] { return GameData::IsAllDataLoaded; }, 5, "save file");
  Report report;
  report.loaded = GameData::I->Coin();
  while (true) {
    Earn(1);
    Bed::Frames();
    report.coins = GameData::I->Coin();
    if (write(pipe, &report, sizeof report) < 0) _exit(1);
    std::this_thread::sleep_for(std::chrono::microseconds(400));
  }
}

TEST(GameStart, AKilledGameLosesTenSecondsAtMost) {
  constexpr int MOST = 10 * 60 + 300;  // frames: one turn, and the time that writing takes at this pace
  std::string folder = std::filesystem::temp_directory_path() / ("rollix-kill-" + std::to_string(getpid()));
  Report last;
  for (int run = 0; run < 5; run++) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    pid_t game = RunGame(folder, ends[1]);
    close(ends[1]);
    Report now;
    ASSERT_EQ(read(ends[0], &now, sizeof now), ssize_t(sizeof now));  // it has started
    EXPECT_LE(now.loaded, last.coins);
    EXPECT_GE(now.loaded, last.coins - MOST * (run == 3 ? 2 : 1)) << "run " << run;

    int frames = Random::Engine().Range(650, 1300);
    while (frames-- > 0 && read(ends[0], &now, sizeof now) == ssize_t(sizeof now)) last = now;
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    while (read(ends[0], &now, sizeof now) == ssize_t(sizeof now)) last = now;
    close(ends[0]);
    if (run == 2) std::ofstream(folder + "/" + SaveGameManager::MANDATORY_SAVE_NAME) << "half a fi";  // the backup holds
  }
  EXPECT_GT(last.coins, 1000);
  EXPECT_TRUE(std::filesystem::exists(folder + "/" + SaveGameManager::MANDATORY_SAVE_NAME + ".damaged"));
  std::filesystem::remove_all(folder);
}
