// A week of duels, with their real tables: who gets how far, and the end.
#include "engine/core/Random.h"
#include "events/BoardWeeks.h"
#include "events/DuelFixture.h"
#include "events/showdown/EventInstantShowdownManager.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "menus/eventbase/StreakNodeUIController.h"
#include "menus/widgets/GlobalInfo.h"
#include "support/Tuned.h"

struct Showdown : DuelPlayer {
  Showdown() { Instantiate(Layouts::Load("Prefabs/GlobalInfo")); }
  static EventInstantShowdownManager& I() { return *EventInstantShowdownManager::I; }
  // The opponent has to be set before the event is raised: a win without one is not booked, which
  // ADuelIsBookedOnce checks.
  static void Duel(bool isWon) {
    I().CurrentOpponent = I().ListPlayers().front();
    isWon ? LevelEvents::OnWinPVP() : LevelEvents::OnLosePVP();
  }
  static int Rank() { return RankOf(I()); }
};

TEST_F(Showdown, EverybodyGetsAsFarAsHeFights) {
  DynamicEventInfo window = ScheduleDuels("showdown-1", 7);
  Start();
  SignIn();
  ASSERT_TRUE(I().IsAvailable());
  struct {
    const char* who;
    int duels;        // a day
    float wins;       // of them
    int best, worst;  // the player's rank in the end, in the middle of many weeks
    int mostly;       // and up to which one in four weeks of five
  } const cases[] = {
      {"ten duels a day, skilled", 10, 0.75f, 1, 10, 18},
      {"ten duels a day", 10, 0.5f, 12, 33, 35},
      {"three duels a day, an ordinary hand", 3, 0.6f, 20, 45, 50},
      {"one duel a day", 1, 0.5f, 55, 95, 100},
  };
  for (const auto& test : cases) {
    auto ranks = RanksOfManyWeeks(I(), window, [&] {
      for (int i = 0; i < test.duels; i++) {  // without saving each one
        // Changes the record directly, in place of raising a win or a loss. A loss sets the streak
        // to 0 before the points are added, so the next win starts from 1 again.
        int& streak = I().saveData.winStreak;
        streak = Random::Engine().Value() < test.wins ? streak + 1 : 0;
        I().saveData.score += StreakPoints(streak);
      }
    });
    // The index at four fifths of the list leaves about one week in five above it. With 25 weeks
    // it would be ranks[7][20].
    int end = Middle(ranks[7]), mostly = ranks[7][ranks[7].size() * 4 / 5];
    std::printf("%-36s rank %d, from %d to %d, mostly up to %d\n", test.who, end, ranks[7].front(), ranks[7].back(), mostly);
    EXPECT_GE(end, test.best) << test.who;
    EXPECT_LE(end, test.worst) << test.who;
    EXPECT_LE(mostly, test.mostly) << test.who;
  }
  std::string scores;
  // Ranks count from 1 and the list from 0. The scores are printed for whoever tunes the tables,
  // and nothing is expected of them.
  for (int rank : {1, 2, 4, 11, 31, 50, 70, 90}) scores += " " + std::to_string(I().ListPlayers()[size_t(rank - 1)].Score);
  std::printf("scores at 1, 2, 4, 11, 31, 50, 70, 90:%s\n", scores.c_str());
}

TEST_F(Showdown, ADuelIsBookedOnce) {
  ScheduleDuels("showdown-1", 7);
  Start();
  SignIn();
  int coins = GameData::I->Coin();
  // The totals grow by 1, 5, 10, 20, 50 and 50, as a longer streak makes a win worth more. The six
  // wins also bring 100 coins each.
  const int points[] = {1, 6, 16, 36, 86, 136};
  for (int score : points) {
    Duel(true);
    LevelEvents::OnWinPVP();  // a match without an opponent of the board
    EXPECT_EQ(I().Score(), score);
  }
  EXPECT_EQ(GameData::I->Coin(), coins + 600);
  StartAgain();
  SignIn();
  EXPECT_EQ(I().Score(), 136) << "saved at once";
  I().OnFailDownload();
  EXPECT_TRUE(I().IsAvailable()) << "he has joined";
  Duel(false);
  EXPECT_EQ(I().WinStreak(), 0);
  Duel(true);
  // The loss ended the streak, so this win is worth 1 point again: 136 + 1. It still pays its 100
  // coins.
  EXPECT_EQ(I().Score(), 137);
  EXPECT_EQ(GameData::I->Coin(), coins + 700);
}

TEST_F(Showdown, WhoIsOvertakenWinsNothing) {
  ScheduleDuels("showdown-1", 7);
  Start();
  SignIn();
  Duel(true);
  EXPECT_TRUE(I().HasPrize()) << "the first win leads the board";
  Save();
  // Three days after the window's end. By then the others have passed the single point that led
  // the board at the start.
  now += 10 * DAY;
  StartAgain();
  SignIn();
  I().UpdateBotScore();
  EXPECT_FALSE(I().HasPrize());
  I().saveData.score = 100000;  // the player has not seen these yet
  EXPECT_TRUE(I().HasPrize());
}

TEST_F(Showdown, TheNextWindowPaysAndKeepsFreeDuels) {
  ScheduleDuels("showdown-1", 7);
  Start();
  SignIn();
  for (int i = 0; i < 9; i++) Duel(true);
  I().saveData.freeChance = 1;
  // The free duel was written straight into the record, so the manager has to be told that there
  // is something to save.
  I().SetDataChanged();
  ExpectTheNextWindowPays<EventInstantShowdownManager>(*this, [&] { ScheduleDuels("showdown-2", 7); });
  EXPECT_EQ(I().FreeChance(), 1);
}

TEST_F(Showdown, ATimedBattlePaysOnceADayAndLeavesTheDuelsAlone) {
  ScheduleDuels("showdown-1", 7);
  Start();
  SignIn();
  int coins = GameData::I->Coin();
  // The opponent ends with 2 to 4 boosters, so 1 loses and 5 wins whatever chance gives him. A
  // failed ASSERT in here leaves the lambda and not the test.
  auto battle = [&](int boosters) {
    ASSERT_TRUE(I().CanStartBattle());
    I().StartBattle();
    I().saveData.battleScore = boosters;
    // A battle lasts 300 seconds: after 299 it still runs and a claim gives nothing, and one
    // second later it is decided.
    TimeOnline::UpdateServerTime(now += 299);
    I().UpdateBattle();
    EXPECT_EQ(I().ClaimBattle().infos.size(), 0u) << "it runs";
    TimeOnline::UpdateServerTime(now += 1);
    I().UpdateBattle();
    EXPECT_GE(I().userBot().Score, 2);
    EXPECT_LE(I().userBot().Score, 4);
    EXPECT_EQ(I().isPlayerWin(), boosters == 5);
  };
  battle(1);
  I().ClaimBattle();
  EXPECT_FALSE(I().CanStartBattle()) << "not on this day";
  EXPECT_EQ(GameData::I->Coin(), coins);
  TimeOnline::UpdateServerTime(now += DAY);
  // Won but not claimed. The chest stays in the record until the next window, whose start has to
  // pay it and clear the battle.
  battle(5);
  EXPECT_EQ(I().Score(), 0);
  Save();
  list.data.clear();
  now += 30 * DAY;
  ScheduleDuels("showdown-2", 7);
  StartAgain();
  SignIn();
  EXPECT_EQ(GameData::I->Coin(), coins + Tuned::Number("showdown.csv/31,Coin")) << "he never came to open his chest";
  EXPECT_EQ(I().battleStatus(), EventInstantShowdownManager::eBattleStatus::None);
}
