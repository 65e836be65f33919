// Weeks of the contest, with its real tables: when they end, who gets how far, and what is paid.
#include "events/contest/WeeklyContestManager.h"
#include "liveops/EventFixture.h"
#include "menus/widgets/GlobalInfo.h"

// One contest window of 4000 days, long enough for tests that jump weeks or a year ahead. The
// weeks inside it are the manager's own, and tests steer them with At and Begin.
struct Contest : EventPlayer {
  Contest() {
    ServeTables({"contest", "contest_rewards"});
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
    Schedule("contest", "WeeklyContest", 4000,
             {{{"ConfigEventURL", "https://files/contest.csv"}, {"ConfigRewardURL", "https://files/contest_rewards.csv"}}});
  }
  // The time zone is static and would otherwise stay set for whichever test runs next.
  ~Contest() { TimeOnline::UpdateTimeZone(""); }
  static WeeklyContestManager& I() { return *WeeklyContestManager::I; }
  // The server's clock stands there, and the manager has looked at it.
  static void At(int64_t time) {
    TimeOnline::UpdateServerTime(time);
    Bed::Run(1.5f);
  }
  static void Begin(int64_t time) {
    TimeOnline::UpdateServerTime(time);
    // Drops the contest that is running, so that the manager opens a new one at the time set
    // above.
    I().saveData.state = eUserLeagueState::None;
    Bed::Run(1.5f);
  }
};

TEST_F(Contest, EndsAsThePlayersOwnMondayBegins) {
  Start();
  SignIn();
  // Country, beginning in UTC, and hours until the contest ends. The first begins on a Monday at
  // 10:00, which leaves 14 hours of that day and six whole days. On Friday at 23:00 there are 49
  // hours left, just enough for the same week, but on Saturday at 01:00 there are 47, so a whole
  // week is added.
  const struct {
    const char *country, *begin;
    int64_t hours;
  } cases[] = {
      {"gb", "2025-03-17 10:00:00", 6 * 24 + 14}, {"gb", "2025-03-14 23:00:00", 49},
      {"gb", "2025-03-15 01:00:00", 47 + 7 * 24},  // less than two days are left of this week
      {"gb", "2025-03-16 10:00:00", 14 + 7 * 24}, {"jp", "2025-03-16 20:00:00", 6 * 24 + 19},  // Monday at 5 for this player
      {"jp", "2025-03-16 14:00:00", 1 + 7 * 24},
  };
  for (const auto& test : cases) {
    TimeOnline::UpdateTimeZone(test.country);
    int64_t begin = DateTime::Parse(test.begin)->Seconds();
    Begin(begin);
    ASSERT_EQ(I().State(), eUserLeagueState::Started) << test.country << test.begin;
    // Without a point the player stands last of ten.
    EXPECT_EQ(I().Player()->Rank, 10) << test.country << test.begin;
    // Ten seconds before the end it still runs, and at the very second it is over.
    At(begin + test.hours * 3600 - 10);
    EXPECT_EQ(I().State(), eUserLeagueState::Started) << test.country << test.begin;
    At(begin + test.hours * 3600);
    EXPECT_EQ(I().State(), eUserLeagueState::Ended) << test.country << test.begin;
  }
}

TEST_F(Contest, AnEveningWithAWrongClockMovesNobody) {
  Start();
  SignIn();
  TimeOnline::UpdateTimeZone("gb");
  auto points = [] {
    int sum = 0;
    for (const BotPlayerData& player : I().Players()) sum += player.Score;
    return sum;
  };
  int64_t monday = DateTime::Parse("2025-03-17 10:00:00")->Seconds(), thursday = monday + 3 * DAY;
  Begin(monday);
  At(thursday);
  int before = points();
  EXPECT_GT(before, 0);
  // The clock falls back by up to 400 days, beyond the contest's own beginning. Once it is right
  // again, the others must have neither lost points nor gained any twice.
  for (int64_t behind : {1, 3, 40, 400}) At(thursday - behind * DAY);
  At(thursday + 5);
  EXPECT_EQ(points(), before);
  At(monday + 7 * DAY);
  EXPECT_EQ(I().State(), eUserLeagueState::Ended);

  Begin(monday + 366 * DAY);  // while it was ahead
  At(thursday);
  // The contest began with a clock a year ahead. With the right time its end has to move to this
  // week's: seven days after Monday 10:00, less ten hours, is midnight of the next Monday.
  EXPECT_EQ(I().EndOfContest(), monday + 7 * DAY - 10 * 3600);
  At(thursday + 2 * DAY);
  EXPECT_GT(points(), 0);
  At(monday + 7 * DAY);
  EXPECT_EQ(I().State(), eUserLeagueState::Ended);
}

TEST_F(Contest, EverybodyGetsAsFarAsHePlays) {
  Start();
  SignIn();
  TimeOnline::UpdateTimeZone("gb");
  const struct {
    const char* who;
    int levels, best, worst;
  } cases[] = {  // won a day; the player's rank in the end, in the middle of many weeks
               {"fifteen a day", 15, 1, 1},
               {"eight a day", 8, 1, 3},
               {"four a day", 4, 3, 7},
               {"one a day", 1, 6, 10}};
  for (const auto& test : cases) {
    // An odd number, so that ranks[WEEKS / 2], the thirteenth of 25, is the true middle once the
    // list is sorted.
    constexpr int WEEKS = 25;
    std::vector<int> ranks;
    int64_t monday = DateTime(2025, 3, 17).Seconds();
    for (int week = 0; week < WEEKS; week++) {
      // The same calendar week is played again in each round, and Begin throws away the contest of
      // the round before.
      Begin(monday + 3600);
      for (int day = 0; day < 7; day++) {
        TimeOnline::UpdateServerTime(monday + day * DAY + 18 * 3600);
        for (int i = 0; i < test.levels; i++) I().OnLevelWon(false);
      }
      // A level counts one point, so fifteen a day make 105 in the week.
      EXPECT_EQ(I().Player()->Score, 7 * test.levels);
      At(monday + 20 * DAY);  // the player comes back late
      ranks.push_back(I().Player()->Rank);
    }
    std::ranges::sort(ranks);
    std::printf("%-14s ends between %d and %d, in the middle %d\n", test.who, ranks.front(), ranks.back(), ranks[WEEKS / 2]);
    EXPECT_GE(ranks[WEEKS / 2], test.best) << test.who;
    EXPECT_LE(ranks[WEEKS / 2], test.worst) << test.who;
  }
}

TEST_F(Contest, PaysOnceAndGoesOn) {
  Start();
  SignIn();
  Bed::Run(1.5f);
  I().OnLevelWon(true);
  EXPECT_EQ(I().Player()->Rank, 1);
  // Cuts the saved list down to four players. The next look of the manager has to fill it up to
  // ten.
  I().saveData.currentList.resize(4);
  Bed::Run(1.5f);
  EXPECT_EQ(I().Players().size(), 10u) << "others take their places";
  StartAgain();
  EXPECT_EQ(I().State(), eUserLeagueState::Started) << "nobody knows the time yet";
  now += 20 * DAY;
  SignIn();
  At(now);
  ASSERT_EQ(I().State(), eUserLeagueState::Ended);
  // Has to be called before the claim or the win that pays, since these begin a new contest in
  // which the player's rank is another.
  auto prize = [] { return I().GetRewardList(I().Player()->Rank)[0].Amount; };
  int coins = GameData::I->Coin() + prize();
  // The second claim meets a contest that has just begun and must not pay.
  I().Claim(WeeklyContestManager::eShow::Nothing);
  I().Claim(WeeklyContestManager::eShow::Nothing);
  EXPECT_EQ(GameData::I->Coin(), coins);
  EXPECT_EQ(I().State(), eUserLeagueState::Started);
  EXPECT_EQ(I().Player()->Score, 0);

  // The player goes on without a look at the next result: the first win brings its prize, and counts already.
  I().OnLevelWon(true);
  At(now + 20 * DAY);
  ASSERT_EQ(I().State(), eUserLeagueState::Ended);
  coins += prize();
  // The first win pays the old prize, starts the next contest and counts as its first point. The
  // second win adds a point and no coins.
  for (int wins : {1, 2}) {
    I().OnLevelWon(true);
    EXPECT_EQ(GameData::I->Coin(), coins);
    EXPECT_EQ(I().State(), eUserLeagueState::Started);
    EXPECT_EQ(I().Player()->Score, wins);
  }
}

// The contest's Monday passes while the game is closed, and on Tuesday the next week's prizes are saved. The player comes on
// Wednesday.
TEST_F(Contest, PaysThePrizesOfItsOwnWeek) {
  Start();
  SignIn();
  Bed::Run(1.5f);
  // So many wins that the player surely leads, which makes the prize that of rank 1.
  for (int i = 0; i < 200; i++) I().OnLevelWon(true);
  int prize = I().GetRewardList(1)[0].Amount;
  files.Set("contest_rewards.csv", "rank,chest,rewardTypeList,rewardAmountList,rewardAddTypeList\n\n1-10,Chest01,Coin,7,Item\n");
  list.data[0].ver++;
  now += 7 * DAY;
  // Two starts, because the old prize has to be kept in the record and not just in memory when the
  // new table arrives.
  for (int start = 0; start < 2; start++) {
    StartAgain();
    SignIn();
    At(now);
    ASSERT_EQ(I().State(), eUserLeagueState::Ended);
    EXPECT_EQ(I().GetRewardList(I().Player()->Rank)[0].Amount, prize);
  }
  int coins = GameData::I->Coin();
  I().Claim(WeeklyContestManager::eShow::Nothing);
  EXPECT_EQ(GameData::I->Coin(), coins + prize);
  EXPECT_EQ(I().GetRewardList(1)[0].Amount, 7) << "for the next one";
}
