// Videos for rewards: who watches one to its end has its goods once, whatever the ad platform does.
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "framework/menus/BaseMenu.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "services/ads/BaseAdapterConfig.h"
#include "services/analytics/TrackingEnums.h"
#include "services/phone/AdService.h"
#include "support/Apart.h"
#include "support/Bed.h"
#include "support/TestServer.h"

namespace {
int yes = 0, no = 0;

struct Game {
  TestServer server;
  explicit Game(const std::string& data = "") {
    Bed::Start({.scene = "Main", .data = data, .network = server.Network()});
    Bed::Until([] { return GameAds::CanShowReward() && !BaseMenu::IsShow("Loading"); }, 30, "a video");
    Bed::Run(3);
  }
};

// The coins are given inside the answer, so an answer that came twice would show in the coins as
// well as in the counter.
void Ask() {
  auto answer = [](bool watched) {
    (watched ? yes : no)++;
    if (watched) GameData::I->CoinEarn(50, eTLocationType::shop, eTEarnLocation::freecoin);
  };
  GameAds::ShowReward(answer, "test", "FreeCoin");
}

// What one row plays and which answers it must bring. Zero for both means that the request is not
// answered within the run, which differs from a plain no.
struct Case {
  const char* name;
  int yes, no;  // answers
  void (*play)();
};
const Case CASES[] = {
    {"watched", 1, 0,
     [] {
  Ask();
  Bed::Run(5.2);
  Bed::Tap("VideoSheet/close");
}},
    {"skipped", 0, 1,
     [] {
  Ask();
  Bed::Run(2);
  Bed::Tap("VideoSheet/skip");
}},
    {"closed by others", 0, 1,
     [] {
  Ask();
  Bed::Run(1);
  BaseMenu::PopAllLayer(eUILayer::AlwaysOnTop);
}},
    {"the word comes late", 1, 0,
     [] {
  // The reward is told 0.4 seconds late, which is within the 1.5 seconds the test goes on after
  // each row.
  AdService::I->lateReward = 0.4f;
  Ask();
  Bed::Run(5.2);
  Bed::Tap("VideoSheet/close");
}},
    {"the word never comes", 0, 1,
     [] {
  AdService::I->lateReward = 9;
  Ask();
  Bed::Run(5.2);
  Bed::Tap("VideoSheet/close");
  // Longer than the delay of 9 seconds, so the reward does come in the end and must not turn the
  // no into a yes or add one.
  Bed::Run(10);
}},
    {"it never appears", 0, 0,
     [] {
  AdService::I->isShown = false;
  Ask();
  Bed::Run(8);
}},
    {"a second tap", 1, 0,
     [] {
  Ask();
  // The second request is dropped without an answer. One more no would break the row just as a
  // second yes would.
  Ask();
  Bed::Run(5.2);
  Bed::Tap("VideoSheet/close");
}},
    {"one right after the other", 1, 0,
     [] {
  Ask();
  Bed::Run(5.2);
  Bed::Tap("VideoSheet/close");
  Bed::Run(1);
  Ask();
}},
    {"none is ready", 0, 0,
     [] {
  AdService::I->hasAds = false;
  Bed::Run(6);
  Ask();
  Bed::WaitFor("NotifyAdsPopup");
}},
    {"off-line", 0, 0,
     [] {
  Http::SetOffline(true);
  Ask();
  Bed::WaitFor("NoNetworkPopup");
}},
};
}  // namespace

// Each row runs apart, so the counters and the settings of the ad service start fresh. A yes is
// worth 50 coins, so the expected coins follow from the expected answers.
TEST(Video, IsAnsweredAsItEnded) {
  std::vector<Apart> runs;
  for (const Case& each : CASES)
    runs.emplace_back([&]() -> std::string {
      Game game;
      int coins = GameData::I->Coin();
      each.play();
      Bed::Run(1.5);
      return Text::Format("{0} yes, {1} no, {2} coins", yes, no, GameData::I->Coin() - coins);
    });
  for (size_t i = 0; i < runs.size(); i++)
    EXPECT_EQ(runs[i].Result(), Text::Format("{0} yes, {1} no, {2} coins", CASES[i].yes, CASES[i].no, CASES[i].yes * 50))
        << CASES[i].name;
}

TEST(Video, HoldsTheGameAlsoWhenTheWindowHasGoneAndComeBack) {
  Game game;
  Ask();
  Bed::Run(1);
  Engine::SetPaused(true);
  // The window's return lifts its own pause only. The video still holds the game, and releasing
  // that is left to the closing of the sheet.
  Engine::SetPaused(false);
  EXPECT_TRUE(Engine::Paused());
  Bed::Run(4.2);
  Bed::Tap("VideoSheet/close");
  Bed::Run(0.5);
  EXPECT_FALSE(Engine::Paused());
}

// Ids that fail are tried again, ever more rarely, and in turn with the others of their kind.
TEST(Video, LoadsThatFailAreRepeated) {
  auto config = std::make_shared<BaseAdapterConfig>();
  // Two ids in one setting, separated by a semicolon. The config has to be in place before Init()
  // reads it.
  config->Android.emplace().RewardedVideoId = "A;B";
  BaseAdapterConfig::Set(config);
  TestServer server;
  Bed::Start({.network = server.Network()});
  AdService::I->hasAds = false;
  std::string tried;
  AdsManager& ads = *Object::Create("ads")->Add<AdsManager>();
  ads.Init();
  Action<const AdEvent&> adapter = AdService::OnEvent;
  // The manager's own handler was copied above and is called at the end of the new one. Without
  // that the manager would never hear of the failures and would not try again.
  AdService::OnEvent = Do(&ads, [&](const AdEvent& event) {
    if (event.event == eAdEvent::LoadFailed) tried += Text::Format("{0}{1} ", event.id, int(Clock::Time()));
    adapter(event);
  });
  Bed::Run(40);
  // Each gap is the wait plus one second for the load itself: from 1 to 5 are 3 + 1, from 5 to 11
  // are 5 + 1, and from 19 to 29 are 9 + 1.
  EXPECT_EQ(tried, "A1 B5 A11 B19 A29 B39 ");  // after 3, 5, 7, 9 and 9 seconds
  EXPECT_FALSE(ads.IsRewardAvailable());
  AdService::I->hasAds = true;
  // The next try is due at about 48 seconds and takes one more, so 12 seconds after the fortieth
  // are enough.
  Bed::Run(12);
  EXPECT_TRUE(ads.IsRewardAvailable());
}

TEST(Video, GoodsAndCountAreKeptTogether) {
  std::string data = Bed::NewDataFolder();
  auto facts = [] { return Text::Format("{0} coins, {1} videos", GameData::I->Coin(), AdsManager::I->GetRewardAdsViewNumber()); };
  std::string left = Apart([&]() -> std::string {
    Game game(data);
    // Relies on the first row being the one that is watched to its end.
    CASES[0].play();
    // Just long enough for the answer. The kill then comes before any later save could put the
    // coins and the count on disk separately.
    Bed::Frames(2);
    Apart::EndNow(facts());
  }).Result();
  EXPECT_TRUE(left.ends_with(" 1 videos")) << left;
  EXPECT_EQ(Apart([&] {
    Game game(data);
    return facts();
  }).Result(),
            left);
}
