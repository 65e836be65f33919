/*
 * Starts the game with different remote settings and checks which value wins, what survives a
 * failed answer and when the game asks again. Settings come from the game's own assets, from a
 * fake home server that sends the text in server, and from RemoteConfig.json, which Answer and
 * Serve write. Update starts the game and waits for IsValueUpdated. A restart is Save,
 * Scene::CloseAll and another start, and an answer has to be written before the question that
 * should meet it.
 */
#include <nlohmann/json.hpp>

#include "config/BoosterType.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/remote/ServiceAppInstance.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/scene/Scene.h"
#include "player/PlayerFixture.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/TrackingManager.h"
#include "services/phone/AnalyticsService.h"

struct RemoteConfig : Player {
  RemoteConfig() {
    // Installed in the constructor, so that the requests of the very first start already meet it.
    // Any other address, or a server without a value, gets the default reply.
    Http::SetFake([this](const HttpRequest& request) {
      const bool isAsked = request.address.ends_with("/Settings/RemoteConfig.json");
      return isAsked && server ? HttpReply{.end = eHttpEnd::Reply, .status = 200, .body = "{\"Values\": {" + *server + "}}"}
                               : HttpReply();
    });
  }
  std::optional<std::string> server = "";  // The settings that the home server sends. Nothing: it doesn't answer.

  // What the service answers from now on, beside what the assets and the server say.
  void Answer(const std::string& file) { ASSERT_TRUE(Files::Write(Files::DataFolder() + "RemoteConfig.json", file)); }
  void Serve(const std::string& values) { Answer("{\"Values\": {" + values + "}}"); }

  void Run() {
    // The flag is static and outlives a restart. If it were still set, the wait in Update would
    // end before the new settings arrive.
    GameRemoteConfig::IsValueUpdated = false;
    GameRemoteConfig::I->RegisterSaveData();
    AnalyticsService::I->givesId = false;  // so that events wait, where they can be seen
    Player::Run();
  }
  void Update() {
    Run();
    Bed::Until([] { return GameRemoteConfig::IsValueUpdated; }, 1, "new settings");
  }
  // The player comes back after so many seconds. Does the game ask for settings?
  bool AsksAfter(double seconds) {
    GameRemoteConfig::IsValueUpdated = false;
    size_t events = TrackingManager::I->WaitingEvents().size();
    Engine::SetPaused(true);
    DateTime::MoveDeviceClock(seconds);
    Engine::SetPaused(false);
    Bed::Frames(5);
    return GameRemoteConfig::IsValueUpdated ||
           TrackingManager::I->WaitingEvents().size() > events;  // it tells analytics of failures
  }
};

TEST_F(RemoteConfig, EditedKeysArriveAtTheNextStartAndStay) {
  Update();
  EXPECT_TRUE(GameRemoteConfig::I->UseAirBooster) << "the file of the assets says so";
  // Each field is read by itself. The x in unlock_level gives 0 for its own field and leaves 15
  // and 60 alone; in unlock_power the 5 arrives although the field after it can't be read.
  Serve(R"("speed_ball": "1.25", "unlock_level": "15;x;60", "unlock_power": "5;x;9", "power_by_combo": true)");
  Save();
  Scene::CloseAll();
  Update();
  // Used twice, once when the settings have arrived and again after a failed answer, where the
  // same values must still hold.
  auto check = [] {
    EXPECT_FLOAT_EQ(GameRemoteConfig::I->BallSpeed(), 1.25f);
    EXPECT_TRUE(GameRemoteConfig::I->EnablePowerByCombo());
    EXPECT_EQ(GameRemoteConfig::I->ForceMainLevel, 15);
    EXPECT_EQ(GameRemoteConfig::I->UnlockLevelChest, 0);
    EXPECT_EQ(GameRemoteConfig::I->EndLevelChest, 60);
    EXPECT_EQ(PuzzleData::I->GetBoosterUnlockLevel(BoosterType::Boomerang), 5);
    EXPECT_EQ(PuzzleData::I->GetBoosterUnlockLevel(BoosterType::ColourBall), 18);
  };
  check();

  // Without an answer the last ones hold, also for gun chests.
  Answer(R"({"Fetch": "Error"})");
  Save();
  Scene::CloseAll();
  // Not Update, which would wait in vain for settings that don't come. One second passes instead,
  // and the flag must still be off.
  Run();
  Bed::Run(1);
  EXPECT_FALSE(GameRemoteConfig::IsValueUpdated);
  check();
  EXPECT_EQ(GameRemoteConfig::I->GunFragmentConfig.VipGunChestConfig.pieces, 12);
}

// What a designer changes on the server reaches all games, and what is taken back there is as before in all of them.
TEST_F(RemoteConfig, TheServersSettingsHoldUntilTheyAreTakenBack) {
  const auto startAgain = [this] {
    Save();
    // Closing and starting again is also why look has to fetch the record anew before now is used
    // once more.
    Scene::CloseAll();
    Preferences::Reload();
    Update();
  };
  const GameRemoteConfig::SaveGameData* now = nullptr;
  const auto look = [&] { now = &GameRemoteConfig::I->Data(); };
  // The values come as text, truth values, objects and a list. From a list one entry is chosen for
  // the player, so the test accepts either a or b and remembers which.
  server = R"("speed_ball": "1.25", "no_internet_popup": true, "hide_shop": "pack1", "new_level_2": "Summer", "play_ads": "off",
              "remove_ads_by_ads": {"price": 9}, "VIP_chest": {"pieces": 3}, "group": ["a", "b"])";
  Serve(R"("hide_shop": "pack2")");
  Update();
  look();
  EXPECT_FLOAT_EQ(now->BallSpeed, 1.25f);
  EXPECT_TRUE(now->IsForceInternet);
  EXPECT_EQ(now->HideShop, "pack2") << "the tester's file comes last";
  EXPECT_EQ(now->levelPack, "Summer");
  EXPECT_EQ(GameData::I->RemoveAdsByAdsConfig()->price, 9);
  const std::string group = GameRemoteConfig::I->GetValue("group")->GetStringValue();
  EXPECT_TRUE(group == "a" || group == "b");

  // Without an answer the last one holds, also for settings that the player's record doesn't have.
  GameRemoteConfig::I->SetPreplayPowerAdsCount(1);
  // Only the server falls silent. The file still answers, so the wait in Update ends as before.
  server.reset();
  // Five starts, because a new choice between two groups at even chances would agree with the old
  // one every time in only 1 of 32 runs.
  for (int start = 0; start < 5; start++) {
    startAgain();
    EXPECT_FALSE(GameRemoteConfig::I->playAdsStatus);
    EXPECT_EQ(GameRemoteConfig::I->GunFragmentConfig.VipGunChestConfig.pieces, 3);
    EXPECT_EQ(GameRemoteConfig::I->GetValue("group")->GetStringValue(), group) << "the player stays in it";
  }

  // The designer takes all of them back, and the game asks again by itself.
  server = R"("speed_ball": null, "VIP_chest": null)";
  Answer("{}");
  GameRemoteConfig::IsValueUpdated = false;
  // Nothing is restarted or paused here. The limit of 310 seconds leaves the running game time for
  // its own next question.
  Bed::Until([] { return GameRemoteConfig::IsValueUpdated; }, 310, "another question");
  look();
  // Compared with a fresh record, so the test needn't know the default itself.
  EXPECT_FLOAT_EQ(now->BallSpeed, GameRemoteConfig::SaveGameData().BallSpeed);
  EXPECT_FALSE(now->IsForceInternet);
  EXPECT_TRUE(now->HideShop.empty() && GameRemoteConfig::I->HideShopList.empty());
  EXPECT_EQ(now->levelPack, "BaseLevels");
  EXPECT_TRUE(GameRemoteConfig::I->playAdsStatus);
  EXPECT_EQ(GameData::I->RemoveAdsByAdsConfig()->price, 5);
  EXPECT_EQ(GameRemoteConfig::I->GunFragmentConfig.VipGunChestConfig.pieces, 12) << "as in the game's own file";
  EXPECT_FALSE(GameRemoteConfig::I->GetValue("group"));
  EXPECT_EQ(GameRemoteConfig::I->PreplayPowerAdsCount(), 1) << "no setting, but what the player has done";
}

// The server refuses any other code.
TEST_F(RemoteConfig, EachCodeOfAPackThatTheServerAllowsIsKnown) {
  const auto columns = nlohmann::json::parse(Resources::Read("Services/TableColumns", ".json"));
  const std::string codes = columns["enumerations"]["pack"];
  // The table parts the codes by blanks, the setting by semicolons. A code that the game doesn't
  // know would be missing from the list, and the two counts would differ.
  server = "\"hide_shop\": \"" + Text::Replace(codes, " ", ";") + "\"";
  Update();
  EXPECT_EQ(GameRemoteConfig::I->HideShopList.size(), Text::Split(codes, ' ').size());
}

TEST_F(RemoteConfig, AnAnswerThatIsFasterThanTheSaveFileWaits) {
  Update();
  Save();
  Scene::CloseAll();
  Serve(R"("speed_ball": "1.25")");
  GameRemoteConfig::IsValueUpdated = false;
  // Creates the config while no player is loaded. The answer is there for 20 frames but mustn't be
  // applied, since the save file would come after it; Run then brings both in the right order.
  GameRemoteConfig::I.Get();
  Bed::Frames(20);
  EXPECT_FALSE(GameRemoteConfig::IsValueUpdated);
  Run();
  EXPECT_FLOAT_EQ(GameRemoteConfig::I->BallSpeed(), 1.25f);
}

TEST_F(RemoteConfig, ABadValueCostsOnlyItself) {
  // Each of these keys gets a value of the wrong kind below and must report its own error, without
  // holding up the keys beside it.
  for (const char* key : {"show_target_ingame", "free_chest", "control_difficult", "new_level_2", "test_gun_default",
                          "level_config_v2", "new_game_install", "ads_download_timeout"})
    ExpectError(std::string("error in ") + key);
  // Set beforehand, so that the unreadable "soon" has a value to leave in place.
  AdsManager::I->SetAdsDownloadTimeout(40);
  // Among the bad ones are JSON that is cut off and a level pack whose name is a path out of its
  // folder. Within an object each field counts alone: price null keeps 5 while remove_time becomes
  // 9.
  Serve(R"("show_target_ingame": "maybe", "free_chest": "{\"pieces\": 12", "control_difficult": "[", "new_level_2": "../../x",
           "test_gun_default": "nobody", "level_config_v2": "{\"lv_1\": [\"a\", 2]}", "new_game_install": "none",
           "ads_download_timeout": "soon", "speed_ball": "fast", "VIP_chest": {"price": 900, "fragGrtConfig": ["2;0;3"]},
           "remove_ads_by_ads": {"price": null, "remove_time": 9}, "changeball_popup": "off")");
  Update();
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  EXPECT_TRUE(config.ShowTargetIngame());
  EXPECT_EQ(config.GunFragmentConfig.NormalGunChestConfig.pieces, 2) << "as in the game's own file";
  EXPECT_EQ(config.LevelPack(), "BaseLevels");
  EXPECT_EQ(config.TestGunDefault(), "Mask_05");
  ASSERT_TRUE(config.DifficultyConfig());
  EXPECT_FLOAT_EQ(config.DifficultyConfig()->winMaxSpeed, 1.15f);
  EXPECT_EQ(AdsManager::I->Data().AdsDownloadTimeout, 40);
  // What is no number is no speed either.
  EXPECT_FLOAT_EQ(config.BallSpeed(), 0.7f);
  // The good ones.
  EXPECT_EQ(config.GunFragmentConfig.VipGunChestConfig.price, 900);
  EXPECT_EQ(config.GunFragmentConfig.VipGunChestConfig.pieces, 12) << "a number that the setting lacks";
  // In "2;0;3" the 0 for the first rarity leaves no entry, so the first one in the list is Rare.
  EXPECT_EQ(config.GunFragmentConfig.VipFragGrtConfig.at(0).ListRandomConfig.at(0).Rarity, GunRarity::Rare);
  EXPECT_EQ(GameData::I->RemoveAdsByAdsConfig()->price, 5);
  EXPECT_EQ(GameData::I->RemoveAdsByAdsConfig()->remove_time, 9);
  EXPECT_FALSE(config.IsShowChangeBallPopup());
}

TEST_F(RemoteConfig, AGunFromOutsideIsHandedOverOnce) {
  Serve(R"("test_gun_default": "Coral")");
  Update();
  EXPECT_EQ(GameData::I->GunIndex(), 1);
  // The setting is still being sent at the next start, and must not overrule this choice.
  GameData::I->SetGunIndex(0);  // the player wants the other one back
  Save();
  Scene::CloseAll();
  Update();
  EXPECT_EQ(GameData::I->GunIndex(), 0);
}

TEST_F(RemoteConfig, AsksAgainWhenThePlayerComesBackLater) {
  Update();
  // After a good answer 300 seconds are too soon and twelve hours are enough.
  EXPECT_FALSE(AsksAfter(300));
  EXPECT_TRUE(AsksAfter(43200));
  Answer(R"({"Fetch": "Error"})");
  EXPECT_TRUE(AsksAfter(43200));
  // Counted from the failed question: 290 seconds are too soon, and with the 20 below it is 310,
  // which is enough.
  EXPECT_FALSE(AsksAfter(290));
  // The end lies 1000 seconds ahead. After 20 + 900 = 920 the game still keeps quiet; after 100
  // more, at 1020, it asks.
  Answer(R"({"Fetch": "Throttled", "ThrottleEnd": ")" + DateTime::UtcNow().AddSeconds(1000).Format() + "\"}");
  EXPECT_TRUE(AsksAfter(20));
  EXPECT_FALSE(AsksAfter(900));
  EXPECT_TRUE(AsksAfter(100));
  Answer("{broken");
  EXPECT_TRUE(AsksAfter(43200));
  ExpectError("Remote settings can't be read");
}

TEST_F(RemoteConfig, WhoeverNeedsTheServicesWaitsForThem) {
  // Static, so that the callbacks can add to it without capturing it.
  static std::string calls;
  auto call = [](const char* name) { return Do(PuzzleData::I, [name] { calls += name; }); };
  ExpectError("The hosted services can't be used: Missing");
  Answer(R"({"Service": "Missing"})");
  ServiceAppInstance::ChecAndTryInit(call("a"));
  ServiceAppInstance::ChecAndTryInit(call("b"));
  Bed::Frames(5);
  EXPECT_EQ(calls, "");
  Answer("{}");
  // A call after the failure makes a new attempt. When it succeeds, a and b, which were waiting,
  // run before c.
  ServiceAppInstance::ChecAndTryInit(call("c"));
  Bed::Frames(5);
  // No frame passes before the check: once the services are ready, a callback runs at once.
  ServiceAppInstance::ChecAndTryInit(call("d"));
  EXPECT_EQ(calls, "abcd");
}
