/*
 * Runs the download manager against a test server and checks that pages of pictures are fetched
 * once, kept on disk and replaced when broken, and that layouts, events and balls cope while they
 * are missing. The fixture stands between game and server: it counts requests for pages and can
 * swap the reply through answer. Start sets up the game and a manager; StartAgain replaces the
 * manager over the same data folder, which acts as a restart. Fetch asks for an atlas and waits
 * for the outcome. A test may change answer midway, and requests made from then on get the new
 * reply.
 */
#include "downloads/DLCContainers.h"
#include "downloads/DLCManager.h"
#include "downloads/DLCMenus.h"
#include "downloads/DLCTextures.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/layouts/Layouts.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "level/config/BallConfig.h"
#include "level/config/RollixGlobalConfig.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/main/MainMenu.h"
#include "player/GameData.h"
#include "services/server/InternetChecker.h"
#include "startup/GameManager.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "support/Errors.h"
#include "support/TestServer.h"

namespace {
// Serves as a value of answer and as the text of the expected error, so the two can't drift apart.
constexpr const char* NO_MEMORY = "no memory is left for a request";

class DLCManagerTest : public testing::Test {
 protected:
  // Counts the pages that are asked for.
  std::function<HttpReply(const HttpRequest&)> Network() {
    // Holds the fixture by pointer, so it reads answer at the time of each request and not when
    // the network was made.
    return [this, server = home.Network()](const HttpRequest& request) {
      if (request.address.find("/Atlas/") == std::string::npos) return server(request);
      // Counted before the reply is chosen, so failed requests count too.
      asked++;
      if (answer == NO_MEMORY) throw std::runtime_error(NO_MEMORY);
      if (answer.empty()) return server(request);
      // Any text but 404 arrives as a successful reply with that body, which is how a damaged page
      // gets past the status check.
      return HttpReply{.end = eHttpEnd::Reply, .status = answer == "404" ? 404 : 200, .body = answer};
    };
  }
  void Start() {
    Bed::Start({.data = data, .network = Network()});
    StartAgain();
  }
  void StartAgain() {
    // The first start may have no manager yet. An old one must be gone before the layout creates
    // the next, as the tests reach it through the one shared instance.
    if (DLCManager::IsInstanceValid()) DestroyNow(DLCManager::I->object);
    Instantiate(Layouts::Load("Prefabs/Managers/content"));
  }
  // Each caller gets one answer.
  bool Fetch(const std::string& atlas, int callers = 1) {
    int loaded = 0, failed = 0;
    for (int i = 0; i < callers; i++)
      DLCManager::I->CheckAndDownloadAtlas(atlas, Do(DLCManager::I.Get(), [&] { loaded++; }),
                                           Do(DLCManager::I.Get(), [&] { failed++; }));
    // Waits for successes and failures together, so a failed download ends the wait as well. The
    // result is true if no caller was turned down.
    Bed::Until([&] { return loaded + failed == callers; }, 10);
    return loaded == callers;
  }

  TestServer home;
  std::string data = Bed::NewDataFolder(), answer;
  int asked = 0;
};

TEST_F(DLCManagerTest, APageComesOnceAndIsKept) {
  Start();
  EXPECT_FALSE(DLCManager::I->IsDLCAtlasReady(eDynamicEventType::Pinatas));
  EXPECT_TRUE(DLCManager::I->IsDLCAtlasReady(eDynamicEventType::Quest));  // has none of its own
  EXPECT_FALSE(DLCManager::I->IsDLCAtlasReady(eDynamicEventType::None));
  EXPECT_TRUE(Fetch("Pinatas", 3));
  // Three callers asked while the page was on its way, and one request served them.
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(DLCManager::I->CheckSprite("Pinatas/Candy"));
  // From here the server has nothing to give, so what still works comes from the disk. The count
  // stays at 1.
  answer = "404";
  StartAgain();
  EXPECT_TRUE(DLCManager::I->IsDLCAtlasReady(eDynamicEventType::Pinatas) && Fetch("Pinatas"));
  EXPECT_TRUE(DLCManager::I->CheckSprite("Pinatas/Candy"));
  EXPECT_EQ(asked, 1);
}

TEST_F(DLCManagerTest, WhatIsBrokenIsFetchedAnew) {
  Start();
  // One download that the server refuses and one that arrives but is no picture. Both callers must
  // hear of the failure, and the event must not count as ready.
  for (const char* broken : {"404", "half a page"}) {
    answer = broken;
    EXPECT_FALSE(Fetch("Xmas2023", 2)) << broken;
    EXPECT_FALSE(DLCManager::I->IsDLCAtlasReady(eDynamicEventType::GameTheme));
  }
  answer = "";
  EXPECT_TRUE(Fetch("Xmas2023"));
  std::string folder = data + "/DLC/";
  for (const std::string& file : Files::List(folder)) EXPECT_TRUE(Files::Write(folder + file, "torn"));
  // The requests above were counted too; from here on just the one that replaces the torn file
  // should be.
  asked = 0;
  StartAgain();
  // A torn file must not pass for a picture, nor block the new download.
  EXPECT_FALSE(DLCManager::I->CheckSprite("Xmas2023/Garland"));
  EXPECT_TRUE(Fetch("Xmas2023"));
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(DLCManager::I->CheckSprite("Xmas2023/Garland"));
}

// The server's copy of the game may have other pictures. Then the event runs with those that this game has.
TEST_F(DLCManagerTest, AnEventDoesntWaitForPicturesThatTheServerLacks) {
  Start();
  answer = "404";
  EXPECT_FALSE(Fetch("Pinatas"));
  // Being told that the page doesn't exist settles the matter, so the event isn't held back.
  EXPECT_TRUE(DLCManager::I->IsDLCAtlasReady(eDynamicEventType::Pinatas));
  answer = "";  // The server has got a new copy.
  StartAgain();
  // The manager remembers the missing page just for its own lifetime, so after a restart the event
  // waits for the pictures again.
  EXPECT_FALSE(DLCManager::I->IsDLCAtlasReady(eDynamicEventType::Pinatas));
  EXPECT_TRUE(Fetch("Pinatas"));
}

TEST_F(DLCManagerTest, AfterAnErrorThePageCanBeAskedForAgain) {
  ExpectError(NO_MEMORY);
  Start();
  answer = NO_MEMORY;
  // Asked without callbacks, as it is the state left behind that matters: an atlas still marked as
  // on its way would keep the Fetch below from loading. The answer changes right after this call,
  // so the error has to strike within it.
  DLCManager::I->CheckAndDownloadAtlas("Xmas2023", {}, {});
  answer = "";
  EXPECT_TRUE(Fetch("Xmas2023"));
}

// The pauses between failed attempts grow: 10 seconds, 20, 40 and so on.
TEST_F(DLCManagerTest, PausesAreShortAgainOnceAPageHasArrived) {
  Start();
  int attempts = 0;
  const Action<> attempt = Do(DLCManager::I.Get(), [&] { attempts++; });
  for (int pause : {10, 20, 40}) {
    DLCManager::I->TryAgainLater("pictures", attempt);
    // One second more than the pause, so the attempt has surely been made before the next one is
    // put off for longer.
    Bed::Run(pause + 1);
  }
  EXPECT_TRUE(Fetch("Xmas2023"));
  DLCManager::I->TryAgainLater("pictures", attempt);
  // 11 seconds are enough for a pause of 10 but not for the 80 that would come next, so the fourth
  // attempt proves the reset. It was the arrival of an atlas, not the attempt itself, that caused
  // it.
  Bed::Run(11);
  EXPECT_EQ(attempts, 4);
}

// The layout's own picture stays until the downloaded one is here.
TEST_F(DLCManagerTest, NothingIsEverAHole) {
  Start();
  Object* root = Instantiate(Layouts::Parse(
      R"(<DLCThemeController atlasInfo.name="Xmas2023" showDownloadPage="false" container="dressed" hiddenList="plain">
    <Image name="dressed" with="DLCImage" texturePath="Xmas2023/Garland"/><Image name="plain" sprite="Icons/Gift"/></DLCThemeController>)",
      "Dressed"));
  Object *dressed = root->FindDeep("dressed"), *plain = root->FindDeep("plain");
  // Nothing was fetched beforehand: the controller asks for the atlas itself, hides its container
  // and leaves the plain picture on.
  EXPECT_TRUE(!dressed->ActiveSelf() && plain->ActiveSelf());
  Bed::Until([&] { return dressed->ActiveSelf(); }, 10);
  // The swap happens in one go: when the container shows, its sprite is there and the plain
  // picture is off.
  EXPECT_TRUE(dressed->Get<Image>()->sprite && !plain->ActiveSelf());
}

// The new looks can't be downloaded, and then the old ones return.
TEST_F(DLCManagerTest, PicturesReturnWithTheirSeason) {
  Start();
  ASSERT_TRUE(Fetch("Xmas2023"));
  Object* root = Instantiate(Layouts::Parse(
      R"(<DLCThemeController atlasInfo.name="Xmas2023" showDownloadPage="false" container="dressed">
    <Image name="dressed" with="DLCImage" texturePath="Xmas2023/Garland"/></DLCThemeController>)",
      "Dressed"));
  const Object* dressed = root->FindDeep("dressed");
  EXPECT_TRUE(dressed->ActiveSelf());
  answer = "404";
  // The first season has no pictures here and can't get them, so the container hides. The second
  // is already loaded and shows again although the server still refuses.
  for (const char* season : {"NewYear2023", "Xmas2023"}) {
    root->Get<DLCThemeController>()->atlasInfo.name = season;
    BaseDynamicEvent::OnAvailableChanged(eDynamicEventType::GameTheme, true);
    // Time for the refused download to come back.
    Bed::Run(1);
    EXPECT_EQ(dressed->ActiveSelf(), std::string(season) == "Xmas2023");
  }
}

TEST_F(DLCManagerTest, ThingsInTheWorldKeepTheirSize) {
  Start();
  ASSERT_TRUE(Fetch("Xmas2023"));
  Object* root = Instantiate(Layouts::Parse(
      R"(<Object><SpriteRenderer name="tree" with="DLCSpriteRenderer" texturePath="Xmas2023/Tree" SpriteRenderer.size="3,2"/>
    <RawImage name="page" with="DLCRawImage" texturePath="Xmas2023/Tree"/></Object>)",
      "Outside"));
  auto* tree = root->FindDeep("tree")->Get<SpriteRenderer>();
  ASSERT_TRUE(tree->sprite);
  // The size from the layout wins over that of the downloaded sprite.
  EXPECT_EQ(tree->size, Vec2(3, 2));
  auto* page = root->FindDeep("page")->Get<RawImage>();
  // A RawImage takes a texture, not a sprite; both point to the same one. RemoveRef then lets go
  // of it and leaves the image without a texture.
  EXPECT_EQ(page->texture, tree->sprite->texture);
  page->Get<DLCRawImage>()->RemoveRef();
  EXPECT_FALSE(page->texture);
}

TEST_F(DLCManagerTest, SizesAreWordsForPlayers) {
  // Units step by 1024, so 1536 bytes are 1.5 KB. TB is the last one, and larger sizes go on
  // counting in it. The cast is needed because 1 << 50 doesn't fit an int.
  const std::pair<int64_t, const char*> cases[] = {{0, "0 B"},       {1023, "1023 B"},  {1024, "1 KB"},
                                                   {1536, "1.5 KB"}, {1 << 20, "1 MB"}, {int64_t(1) << 50, "1024 TB"}};
  for (const auto& [bytes, text] : cases) EXPECT_EQ(DLCManager::GetSizeInMemory(bytes), text);
}

// Each page of an atlas reports its progress from 0 on.
TEST_F(DLCManagerTest, TheShownProgressNeverGoesBack) {
  Start();
  auto* menu = Instantiate(Layouts::Load("UI/Popup/DLCDownloadMenu"))->Get<DLCDownloadMenu>();
  // After 0.33 the lower values of the next page are ignored, and the text stays at 33 until Init
  // begins another download.
  for (float part : {0.0f, 0.33f, 0.0f, 0.1f}) menu->SetProgress(part);
  EXPECT_NE(menu->textProgress->Shown().find("33"), std::string::npos) << menu->textProgress->Shown();
  menu->Init({});  // the next download
  EXPECT_EQ(menu->textProgress->Shown().find("33"), std::string::npos);
}

// Without its pictures an event neither shows nor counts wins.
TEST_F(DLCManagerTest, AnEventAsksAgainForPicturesThatFailed) {
  // Looked up on each use, since the loop starts the game twice and the event of the first run is
  // not that of the second.
  auto pass = [] { return BaseDynamicEvent::Find(eDynamicEventType::MissionPass); };
  for (const char* cause : {"the network returns", "the player comes home"}) {
    answer = "half a page";
    // A fresh folder, so that pages kept in the first round can't help the second.
    data = Bed::NewDataFolder();
    Bed::Start({.scene = "Main", .data = data, .network = Network()});
    AutoPlayer::WaitForStart();
    GameData::I->SetMaxLevelPlayed(40);
    // The event itself is on, but without pictures it must not collect. The two states are asked
    // separately for that reason.
    Bed::Until([&] { return pass()->IsAvailable(); }, 20, "the season pass");
    Bed::Run(5);
    EXPECT_FALSE(pass()->IsAvailableToCollect()) << cause;
    answer = "";
    // The server is well again, yet five seconds bring no change: it takes the network or the way
    // home to set off a new attempt.
    Bed::Run(5);
    EXPECT_FALSE(pass()->IsAvailableToCollect()) << cause;
    // The two causes differ at index 4: "the n" or "the p".
    bool isHome = cause[4] == 'p';
    if (isHome) {
      AutoPlayer::StartLevel(41);
      GameManager::I->StopGame(false);
      GameManager::I->UnloadIngameScene();
      MainMenu::Return(false, false);
    } else {
      Http::SetOffline(true);
      Bed::Run(2);
      Http::SetOffline(false);
    }
    Bed::Until([&] { return pass()->IsAvailableToCollect(); }, 10, std::string("the pictures, as ") + cause);
  }
}

// A new phone lacks the pictures of the chosen balls. A player who is in a level already goes on with the balls that are shown.
TEST_F(DLCManagerTest, ChosenBallsComeUnaskedAndHoldFromTheNextLevelOn) {
  constexpr int SWEETS = 1;
  // Set before Start, so the pictures can't arrive on an early request.
  answer = "404";
  Start();
  Instantiate(Layouts::Load("Prefabs/Level/RollixGlobalConfig"));
  RollixGlobalConfig& level = *RollixGlobalConfig::I;
  auto shown = [&] { return level.GetBallSprites(0)[0]; };
  Res<Sprite> classic = BallConfig::I->GetConfig(0)->ballSprites[0].sprites[0];
  // The choice is made while its pictures are missing, and the first attempt fails during the two
  // seconds that follow.
  level.SetNormalBallData(SWEETS);
  Bed::Run(2);
  answer = "";
  // Tells the game that it is online, which is what starts the download again; no one calls Fetch
  // here.
  InternetChecker::OnInternetStatusChanged(true);
  Bed::Until([] { return DLCManager::I->IsDownloadAtlas("Ball1"); }, 10, "the sweets");
  // The page is here, but the balls in play don't change until CheckNormalBallData takes up the
  // choice.
  EXPECT_EQ(shown(), classic);
  level.CheckNormalBallData();
  EXPECT_EQ(shown(), BallConfig::I->GetConfig(SWEETS)->ballSprites[0].sprites[0]);
}

// Every picture that a layout names is in the art of the server; "{MissionPass}/Title" in each look of that event.
TEST_F(DLCManagerTest, LayoutsNamePicturesThatExist) {
  Start();
  std::vector<std::string> looks = DLCManager::I->AtlasesOf(eDynamicEventType::MissionPass);
  for (const char* atlas : {"Xmas2023", "NewYear2023", "Pinatas", "Harbour", "Festival_Fair"}) EXPECT_TRUE(Fetch(atlas));
  for (const std::string& look : looks) EXPECT_TRUE(Fetch(look));
  std::vector<std::string> layouts = Resources::Names("UI/", ".xml");
  // The layout of a level lies outside the UI folder, so it is added by hand.
  layouts.push_back("Prefabs/Level/Session");
  for (const std::string& name : layouts)
    for (DLCTextureBase* picture : Layouts::Load(name)->GetAllInChildren<DLCTextureBase>(true))
      for (const std::string& look : looks) {
        // Paths without the placeholder stay as they are and are just checked once per look.
        std::string path = Text::Replace(picture->texturePath, "{MissionPass}", look);
        EXPECT_TRUE(DLCManager::I->CheckSprite(path)) << name << ": " << path;
      }
}
}  // namespace
