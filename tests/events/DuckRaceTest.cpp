// Many duck races, with their real tables: who gets a prize, and that each comes once.
#include "events/duckrace/DuckRaceManager.h"
#include "liveops/EventFixture.h"
#include "menus/widgets/GlobalInfo.h"

// Lets ducks race against the player under the real tables, first in bulk to measure how often a
// prize comes, then in single races to check that it is paid once. StartRace begins a race,
// UpdateBotScore brings the bots up to the clock, and OnLevelWon moves the player. Begin has to
// come before the start and the sign-in, which make the event available.
struct DuckRace : EventPlayer {
  DuckRace() {
    ServeTables({"race", "race_bots"});
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  }
  void Begin(const std::string& id) {
    Schedule(id, "TopRacer", 7, {{{"ConfigRewardURL", "https://files/race.csv"}, {"ConfigBot", "https://files/race_bots.csv"}}});
  }
  static DuckRaceManager& I() { return *DuckRaceManager::I; }
};

TEST_F(DuckRace, WhoPlaysDailyWinsMostOfThem) {
  Begin("race-1");
  Start();
  SignIn();
  ASSERT_TRUE(I().IsAvailable());
  struct {
    int levels;  // a day
    float least, most;  // races of a week that bring a prize
  } const cases[] = {{10, 0.95f, 1}, {5, 0.5f, 1}, {3, 0.2f, 0.8f}, {1, 0, 0.1f}};
  // If the finish is fifteen wins, as a message below says, ten a day arrive on the second day,
  // five on the third and three on the fifth; one a day makes seven at most.
  for (const auto& test : cases) {
    constexpr int RACES = 60;
    int prizes = 0, arrivals = 0;
    for (int race = 0; race < RACES; race++) {
      TimeOnline::UpdateServerTime(I().EventInfo->FromDate() + 3600);
      // Dropping the old state lets the same week be raced again; StartRace ignores a race that is
      // still on.
      I().saveData.curEventState = DuckRaceEventState::None;
      I().StartRace();
      for (int day = 0; day < 7 && I().State() == DuckRaceEventState::Started; day++) {
        TimeOnline::UpdateServerTime(I().EventInfo->FromDate() + day * DAY + 18 * 3600);
        // Bots move first, so those that arrived during the day are ahead of the player's evening
        // wins.
        I().UpdateBotScore();
        for (int i = 0; i < test.levels; i++) I().OnLevelWon(true);
      }
      prizes += I().HasPrize();
      arrivals += int(I().saveData.playerWins.size());
    }
    std::printf("%2d levels a day: a prize in %d of %d races, %.1f ducks at the end\n", test.levels, prizes, RACES,
                double(arrivals) / RACES);
    EXPECT_GE(float(prizes) / RACES, test.least) << test.levels;
    EXPECT_LE(float(prizes) / RACES, test.most) << test.levels;
  }
}

TEST_F(DuckRace, APrizeWaitsAndComesOnce) {
  Begin("race-1");
  Start();
  SignIn();
  TimeOnline::UpdateServerTime(I().EventInfo->ToDate() - 600);
  I().StartRace();
  EXPECT_FALSE(I().IsRunning()) << "nobody wins fifteen levels in ten minutes";
  TimeOnline::UpdateServerTime(now);
  I().StartRace();
  I().StartRace();
  EXPECT_EQ(I().saveData.numMatch, 1) << "a second tap";
  // More than the track holds: the score stops at the finish.
  I().Test_AddPlayerRank(20);
  EXPECT_EQ(I().Score(), DuckRaceManager::FINISH);
  ASSERT_TRUE(I().HasPrize());
  int coins = GameData::I->Coin();
  Save();

  // The player never looks, and the next event begins.
  now += 35 * DAY;
  list.data.clear();
  Begin("race-2");
  StartAgain();
  SignIn();
  EXPECT_TRUE(I().IsAvailable());
  EXPECT_EQ(GameData::I->Coin(), coins + 150);
  EXPECT_EQ(I().State(), DuckRaceEventState::None);
  I().TakePrize();
  EXPECT_EQ(GameData::I->Coin(), coins + 150);

  // The event ends in the middle of a race
  I().StartRace();
  // Three steps suffice for a medal place while the race runs. At the event's end that place is
  // worth nothing without an arrival, and the one item counted is news of the loss, which
  // EndLostRace clears.
  I().Test_AddPlayerRank(3);
  EXPECT_EQ(I().GetClaimableRewardCount(), 0);
  EXPECT_TRUE(I().BearsMedal(DuckRaceManager::PLAYER));
  TimeOnline::UpdateServerTime(now + 8 * DAY);
  Bed::Run(2);
  EXPECT_EQ(I().GetClaimableRewardCount(), 1) << "its button tells him";
  EXPECT_FALSE(I().BearsMedal(DuckRaceManager::PLAYER)) << "nobody has arrived";
  I().EndLostRace();
  EXPECT_EQ(I().GetClaimableRewardCount(), 0);
}
