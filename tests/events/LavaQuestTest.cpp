// Runs of the lava quest with its real tables: how many get there, what they share, and when it ends.
#include "config/rewards/CoinsOnTheWay.h"
#include "events/lavaquest/EventLavaQuestManager.h"
#include "liveops/EventFixture.h"
#include "menus/widgets/GlobalInfo.h"

// Sends the player through the quest's seven stages on a simulated clock and checks how many
// rivals remain, how the pot is split, and how a run ends by a win, a loss or lack of time. The
// constructor schedules the event and signs in, so every test starts with it loaded.
// StartChallenge opens a run, Win advances it, and Later moves the shared clock forward and lets
// the game react.
struct LavaQuest : EventPlayer {
  LavaQuest() {
    ServeTables({"space", "space_bots"});
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
    window = ScheduleQuest("space-1");
    Start();
    SignIn();
  }
  DynamicEventInfo ScheduleQuest(const std::string& id) {
    return Schedule(id, "SpaceQuest", 7,
                    {{{"ConfigBotURL", "https://files/space_bots.csv"},
                      {"ratioWin", "https://files/space.csv"},
                      {"lose_wait_time", "30"},
                      {"win_loop_time", "60"},
                      {"reward_amount", "2600"}}});
  }
  static EventLavaQuestManager& I() { return *EventLavaQuestManager::I; }
  void Later(int64_t seconds) {
    clock += seconds;
    TimeOnline::UpdateServerTime(clock);
    Bed::Run(2);
  }
  static void Win(int levels) {
    while (levels-- > 0) I().OnLevelWon(true);
  }
  DynamicEventInfo window;
  int64_t clock = now;
};

TEST_F(LavaQuest, FewShareThePot) {
  // Even the slowest pace fits into a run's single day: seven pauses of three hours make 21 hours.
  for (int64_t pause : {60, 300, 3600, 3 * 3600}) {
    constexpr int RUNS = 200;
    std::vector<int> standing[8];
    int coins = 0;
    for (int run = 0; run < RUNS; run++) {
      I().ResetSetting();
      // An unclaimed prize would block StartChallenge, so the last run's share is thrown away
      // here.
      I().saveData.listReward.clear();
      TimeOnline::UpdateServerTime(clock = window.fromDate + 3600);
      I().StartChallenge();
      for (int stage = 1; stage <= 7; stage++) {
        TimeOnline::UpdateServerTime(clock += pause);
        int before = I().GetStanding(stage - 1);
        Win(1);
        standing[stage].push_back(I().GetStanding(stage));
        EXPECT_LE(standing[stage].back(), before);
      }
      ASSERT_TRUE(I().isHaveReward());
      // Whole coins, rounded down: seven winners would get 371 each, and the remaining 3 coins go
      // to nobody.
      ASSERT_EQ(I().saveData.listReward[0].Amount, 2600 / I().numberOfWinners());
      coins += I().saveData.listReward[0].Amount;
      ASSERT_EQ(I().numberOfWinners(), I().GetStanding(7));
    }
    std::string middle;
    for (int stage = 1; stage <= 7; stage++) {
      std::ranges::sort(standing[stage]);
      middle += " " + std::to_string(standing[stage][RUNS / 2]);
    }
    std::printf("%5lld s a level, standing:%s; winners %d to %d, %d coins each\n", (long long)pause, middle.c_str(),
                standing[7].front(), standing[7].back(), coins / RUNS);
    // An average share of 160 to 240 coins corresponds to roughly 11 to 16 winners.
    EXPECT_GE(coins / RUNS, 160);
    EXPECT_LE(coins / RUNS, 240);
  }
}

TEST_F(LavaQuest, IsPaidOnceAndRests) {
  I().StartChallenge();
  Win(7);
  // An eighth win must not lead past the last stage.
  Win(1);
  EXPECT_EQ(I().saveData.levelChallenge, 7);
  int coins = GameData::I->Coin(), share = I().saveData.listReward.at(0).Amount;
  I().StartChallenge();
  EXPECT_FALSE(I().IsRunning()) << "the prize comes first";
  Save();
  StartAgain();
  SignIn();
  EXPECT_EQ(CoinsIn(I().Claim().infos), share);
  EXPECT_EQ(CoinsIn(I().Claim().infos), 0);
  EXPECT_EQ(GameData::I->Coin(), coins + share);
  I().StartChallenge();
  EXPECT_FALSE(I().IsRunning()) << "he rests";
  // The rest after a win lasts 60 minutes: it still holds after 59 and is over after 61.
  Later(59 * 60);
  EXPECT_TRUE(I().IsWaiting());
  Later(2 * 60);
  I().StartChallenge();
  EXPECT_TRUE(I().IsRunning());
}

TEST_F(LavaQuest, EndsWithALostLevelOrADay) {
  I().StartChallenge();
  Win(5);
  GameData::I->SetMaxLevelPlayed(GameData::I->MaxLevelPlayed() + 2);  // the second one was won without a network
  I().OnLevelLost();
  EXPECT_TRUE(I().IsRunning()) << "spared until the next win that counts";
  Win(1);
  I().OnLevelLost();
  EXPECT_TRUE(I().HasFallen());
  // Five wins and one more came before the fall, so this would be the seventh and pay the pot if
  // it counted.
  Win(1);
  EXPECT_FALSE(I().isHaveReward()) << "a level won in the wait";
  StartAgain();  // the game is killed before the player's fall was shown
  SignIn();
  EXPECT_TRUE(I().HasFallen());
  // After a fall the wait is 30 minutes, shorter than after a win. Its end also clears the fall.
  Later(31 * 60);
  EXPECT_FALSE(I().IsWaiting());
  EXPECT_FALSE(I().HasFallen());
  Later(DAY);
  EXPECT_FALSE(I().isHaveReward());

  I().StartChallenge();
  Win(3);
  Later(DAY + 60);
  EXPECT_FALSE(I().IsRunning());
  EXPECT_FALSE(I().HasNews());
  EXPECT_TRUE(I().saveData.hasRunOut) << "the home tells him";

  // The last run ends with the event.
  Later(window.toDate - clock - 3600);
  I().StartChallenge();
  ASSERT_TRUE(I().IsRunning());
  EXPECT_NEAR(I().saveData.durationChallenge, clock + 3600, 3);
  // Won in time but not claimed: the share stays countable even when the event is no longer
  // available.
  Win(7);
  Later(3 * DAY);
  EXPECT_FALSE(I().IsAvailable());
  EXPECT_EQ(I().GetClaimableRewardCount(), 1) << "his share waits";
}
