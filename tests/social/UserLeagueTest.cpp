// The league with its real tables: who gets how far in a race, where players end after many of them, and what a race owes.
#include "engine/core/Random.h"
#include "liveops/EventFixture.h"
#include "liveops/LevelEventCollect.h"
#include "menus/widgets/GlobalInfo.h"
#include "online/api/OnlineManager.h"
#include "player/levels/PuzzleState.h"
#include "social/league/UserLeagueManager.h"

// Puts a signed-in player into a running league with the real tables. The tests then win levels
// through Win, move the clock of the running game with At, or restart the game at a later time
// with ComeBack.
struct League : EventPlayer {
  League() {
    ServeTables({"league", "league_rewards"});
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
    Schedule("league", "UserLeague", 5000,
             {{{"ConfigEventURL", "https://files/league.csv"}, {"ConfigRewardURL", "https://files/league_rewards.csv"}}});
    Start();
    SignIn();
    PuzzleState::IsNewest = true;
  }
  static UserLeagueManager& I() { return *UserLeagueManager::I; }

  // The league has to be set before the race starts, and the kind of race after it, because the
  // start chooses a kind itself.
  void BeginIn(eLeagueType league) {
    OnlineManager::I->UpdateLeague(int(league));
    I().CheckStartNewEvent();
    I().saveData.CurrentEvent = eUserLeagueType::LevelRace;
  }
  static void Win(int points) {
    LevelEventCollect::SetCollect(UserLeagueManager::TYPE, points);
    I().OnLevelWon(true);
  }
  // A whole race, with so many won levels spread over it. Three of four at the first try, which count three times.
  void Race(int levels) {
    int64_t begin = I().saveData.StartTime, length = I().saveData.EndTime - begin;
    for (int i = 0; i < levels; i++) {
      // Spreads the wins evenly and keeps them off both ends: three levels fall at a quarter, a
      // half and three quarters of the race. At shifts the server time by the difference between
      // the wanted time and the stopwatch.
      At(begin + length * (i + 1) / (levels + 1));
      // This gives 2.5 points a level on average (0.75 * 3 + 0.25 * 1), so about 25 for ten
      // levels.
      Win(Random::Engine().Value() < 0.75f ? 3 : 1);
    }
    At(begin + length + Random::Engine().Range(0, 2 * 86400));  // the player looks a while after the end
    I().CheckAndRefreshStatus();
  }
  // Unlike At, this goes through a new start and sign-in, so what the tests check afterwards has
  // to survive a restart.
  void ComeBack(int64_t time) {
    now = time;
    StartAgain();
    SignIn();
  }
  // The league's times are those of the player's calendar.
  static void At(int64_t time) { TimeOnline::UpdateServerTime(TimeOnline::Now() + time - TimeOnline::Stopwatch()); }
};

TEST_F(League, ItsLessonComesOnce) {
  I().SetTutorialShown();
  // Without a connection no new race may start, and the state stays None.
  Http::SetOffline(true);
  I().CheckStartNewEvent();
  EXPECT_EQ(I().State(), eUserLeagueState::None);
  Http::SetOffline(false);
  // Another id makes this a new event; that the lesson was shown has to outlast the change.
  list.data.back().id = "league-2";
  ComeBack(now + DAY);
  EXPECT_EQ(I().CurrentEventId(), "league-2");
  EXPECT_TRUE(I().saveData.IsShowTutorialFirstTime);
}

TEST_F(League, WhoPlaysTenLevelsADayIsInTheUpperHalf) {
  for (int league = 0; league < 5; league++) {
    std::vector<int> ranks;
    for (int race = 0; race < 25; race++) {
      BeginIn(eLeagueType(league));
      Race(10);
      // The last rank belongs to this race only once it has ended.
      ASSERT_EQ(I().State(), eUserLeagueState::Ended);
      ranks.push_back(I().LastRank());
    }
    std::ranges::sort(ranks);
    // Of 25 sorted ranks, number 12 is the median, so a few lucky or unlucky races don't decide
    // the test.
    std::printf("%s: rank %d of 100\n", NameOf(eLeagueType(league)).c_str(), ranks[12]);
    EXPECT_GE(ranks[12], 10);
    EXPECT_LE(ranks[12], 40);
  }
}

// With eighteen levels a day, all of them at the first try, and six bombs in each.
TEST_F(League, TheBombRaceIsCloseAlsoForWhoPlaysMuch) {
  constexpr int LEVELS = 18, BOMBS = 6;
  GameManager::IsFirstTryCurLevel = true;
  for (int league = 0; league < 5; league++) {
    float lead = 0;
    constexpr int RACES = 10;
    for (int race = 0; race < RACES; race++) {
      BeginIn(eLeagueType(league));
      I().saveData.CurrentEvent = eUserLeagueType::BombRace;
      for (int i = 0; i < LEVELS; i++) {
        // Win isn't used here, since OnPreWin has to run between setting the bombs and counting
        // the win.
        LevelEventCollect::SetCollect(UserLeagueManager::TYPE, BOMBS);
        I().OnPreWin();
        I().OnLevelWon(true);
      }
      // The score is read while the race still runs; after the refresh below, its final list is
      // found in LastList.
      int points = I().CurrentScore();
      At(I().saveData.EndTime);
      I().CheckAndRefreshStatus();
      int best = 0;
      // Entries whose LevelBot is zero are left out, so that the player isn't taken for a rival.
      for (const BotPlayerData& player : I().saveData.LastList) best = std::max(best, player.LevelBot ? player.Score : 0);
      // Each race adds its share of the average: 300 points against 150 add 0.2, and ten such
      // races make 2.0, which is still below the limit.
      lead += float(points) / float(best) / RACES;
    }
    std::printf("%s: %.1f times the points of the best rival\n", NameOf(eLeagueType(league)).c_str(), double(lead));
    EXPECT_LT(lead, 2.5f);
  }
}

TEST_F(League, PlayersRiseAndFallToWhereTheyBelong) {
  struct {
    int levels;  // a day
    float lowest, highest;  // the league in which the player races, on average
  } const cases[] = {{1, 0, 0.8f}, {3, 0.2f, 1.8f}, {10, 2.2f, 4}, {20, 3.5f, 4}};
  for (const auto& test : cases) {
    BeginIn(eLeagueType::Stone);
    int sum = 0, moves = 0;
    constexpr int RACES = 60, SETTLED = 20;
    for (int race = 0; race < RACES; race++) {
      Race(test.levels);
      // The first 20 races only bring the player from Stone to a fitting league and aren't
      // counted. The other 40 are averaged by league number: 20 races in league 3 and 20 in league
      // 4 give 140 / 40 = 3.5.
      if (race >= SETTLED) sum += int(I().saveData.LastLeague), moves += I().saveData.LastLeague != I().saveData.CurrentLeague;
      I().CheckStartNewEvent();
      // A new race may be of another kind, so it is set back for the points that Race hands out.
      I().saveData.CurrentEvent = eUserLeagueType::LevelRace;
    }
    float league = float(sum) / (RACES - SETTLED);
    std::printf("%2d levels a day: league %.1f of 0 to 4, moved after %d of %d races\n", test.levels, league, moves,
                RACES - SETTLED);
    EXPECT_GE(league, test.lowest);
    EXPECT_LE(league, test.highest);
  }
}

TEST_F(League, ThirtyRise) {
  EXPECT_EQ(UserLeagueManager::GetResult(30), eUserLeagueResultType::Upgrade);
  EXPECT_EQ(UserLeagueManager::GetResult(31), eUserLeagueResultType::Stay);
}

TEST_F(League, PaysTheLastRaceOnceWhateverHappens) {
  ASSERT_EQ(I().State(), eUserLeagueState::Started);
  int64_t end = I().saveData.EndTime;
  I().saveData.CurrentEvent = eUserLeagueType::LevelRace;
  Win(60);
  // Rank 30 is the last that rises, so this makes sure of the move to Bronze expected below.
  EXPECT_LE(I().CurrentRank(), 30);
  // The player stays away; nobody goes on after the end.
  ComeBack(end + 5 * DAY);
  Bed::Run(2);
  ASSERT_EQ(I().State(), eUserLeagueState::Ended);
  EXPECT_EQ(OnlineManager::I->CurrentLeagueType(), eLeagueType::Bronze);
  ASSERT_TRUE(I().HasPrize());
  std::vector<PrimitiveRewardInfo> prize = I().GetRewardList(I().LastRank());
  int coins = GameData::I->Coin();
  I().TakePrize();
  // The second call must add nothing: the coins may grow by one prize only.
  I().TakePrize();
  EXPECT_EQ(GameData::I->Coin(), coins + prize[0].Amount);
  // After one more restart the prize must still count as taken.
  ComeBack(now + 60);
  EXPECT_FALSE(I().HasPrize());
  EXPECT_EQ(I().State(), eUserLeagueState::Ended) << "he has not seen his new league yet";
  I().CheckStartNewEvent();
  EXPECT_EQ(I().saveData.CurrentLeague, eLeagueType::Bronze);
  EXPECT_NE(I().saveData.CurrentEvent, eUserLeagueType::LevelRace);
  // A race without a point has no result.
  At(I().saveData.EndTime + 60);
  // With no point won, the state goes on to Started without stopping at Ended, and the league
  // stays the same.
  I().CheckAndRefreshStatus();
  EXPECT_EQ(I().State(), eUserLeagueState::Started);
  EXPECT_EQ(I().saveData.CurrentLeague, eLeagueType::Bronze);
}

// Places beyond the last prize win nothing, whatever a designer adds later.
TEST_F(League, OwesNothingToAPlaceWithoutAPrize) {
  // The race begins with a prize for places 2 to 100 or without one, and that table decides what
  // is owed. The short table comes in between, and the full one returns at the end: the player
  // gets 9 coins if they were promised at the start, otherwise none.
  for (bool wasPromised : {true, false}) {
    const std::string first = "Rank,Chest,rewardTypeList,rewardAmountList,rewardAddTypeList\n,,\n1-1,Chest01,Coin,7,Item\n",
                      all = first + "2-100,Chest01,Coin,9,Item\n";
    auto serve = [&](const std::string& table) {
      files.Set("league_rewards.csv", table);
      // The higher version goes with the changed table, so that the restart takes up the new
      // contents.
      list.data[0].ver++;
      ComeBack(now + 60);
    };
    serve(wasPromised ? all : first);
    I().CheckStartNewEvent();
    serve(first);  // for an evening
    // No level is won in this test, so the player is marked as having joined by hand.
    I().saveData.IsJoinEvent = true;
    I().CheatUserLeagueEnd(0);
    I().CheckAndRefreshStatus();
    // First place has a prize of 7 in both tables, so only a lower rank can show the difference.
    ASSERT_GT(I().LastRank(), 1);
    // Counted before Settle, so that a payment there or after the full table's return is noticed.
    int coins = GameData::I->Coin();
    I().Settle();
    serve(all);
    EXPECT_EQ(GameData::I->Coin(), coins + (wasPromised ? 9 : 0));
  }
}

TEST_F(League, PaysThePrizesOfItsOwnRace) {
  I().saveData.CurrentEvent = eUserLeagueType::LevelRace;
  Win(60);
  int prize = I().GetRewardList(1)[0].Amount;
  files.Set("league_rewards.csv", "Rank,Chest,rewardTypeList,rewardAmountList,rewardAddTypeList\n,,\n1-100,Chest01,Coin,7,Item\n");
  list.data[0].ver++;
  ComeBack(I().saveData.EndTime + DAY);
  Bed::Run(2);
  ASSERT_EQ(I().State(), eUserLeagueState::Ended);
  // The table now says 7 for every place, but the ended race keeps the prize it began with; 7
  // holds from the next race on.
  EXPECT_EQ(I().GetRewardList(1)[0].Amount, prize);
  I().TakePrize();
  I().CheckStartNewEvent();
  EXPECT_EQ(I().GetRewardList(1)[0].Amount, 7);
}
