// A week in the archery arena, with its real tables: who gets how far, and the end.
#include "engine/core/Random.h"
#include "events/BoardWeeks.h"
#include "events/arena/EventArcheryArenaManager.h"
#include "menus/widgets/GlobalInfo.h"

struct Arena : EventPlayer {
  Arena() {
    ServeTables({"arena", "arena_bots"});
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  }
  DynamicEventInfo& ScheduleArena(const std::string& id) {
    return Schedule(id, "ArcheryArena", 7,
                    {{{"ConfigRewardURL", "https://files/arena.csv"}, {"ConfigBotURL", "https://files/arena_bots.csv"}}});
  }
  static EventArcheryArenaManager& I() { return *EventArcheryArenaManager::I; }
  static int Rank() { return RankOf(I()); }
  static void Play(int levels, float wins) {
    for (int i = 0; i < levels; i++)
      if (Random::Engine().Value() < wins) I().OnLevelWon(true);
      else I().OnLevelLost();
  }
};

TEST_F(Arena, EverybodyGetsAsFarAsHePlays) {
  DynamicEventInfo window = ScheduleArena("arena-1");
  Start();
  SignIn();
  ASSERT_TRUE(I().IsAvailable());
  struct {
    const char* who;
    int levels;    // a day
    float wins;    // of them at the first try
    int best, worst;  // the player's rank in the end, in the middle of many weeks
  } const cases[] = {
      {"ten levels a day, clumsy", 10, 0.6f, 10, 26}, {"ten levels a day", 10, 0.75f, 5, 16},
      {"ten levels a day, skilled", 10, 0.9f, 1, 8},  {"three levels a day", 3, 0.75f, 18, 35},
      {"one level a day", 1, 0.75f, 30, 46},
  };
  for (const auto& test : cases) {
    auto ranks = RanksOfManyWeeks(I(), window, [&] { Play(test.levels, test.wins); });
    std::string middle;
    for (const auto& each : ranks) middle += " " + std::to_string(Middle(each));
    std::printf("%-28s rank after each day, and in the end:%s\n", test.who, middle.c_str());
    int end = Middle(ranks[7]);
    EXPECT_GE(end, test.best) << test.who;
    EXPECT_LE(end, test.worst) << test.who;
    EXPECT_LT(end, EventArcheryArenaManager::BOTS + 1) << "he climbs: " << test.who;
  }
}

TEST_F(Arena, PaysTheTrueRankOnce) {
  DynamicEventInfo window = ScheduleArena("arena-1");
  Start();
  SignIn();
  const int points[] = {1, 6, 16, 36, 86, 136};
  for (int score : points) {
    I().OnLevelWon(true);
    EXPECT_EQ(I().Score(), score);
  }
  I().OnLevelWon(false);
  EXPECT_EQ(I().Score(), 136) << "a second try scores nothing";
  // The player plays on before watching the video that saves the row: a shorter one that ends later doesn't replace it.
  for (int wins : {0, 1}) {
    if (wins > 0) I().OnLevelWon(true);
    I().OnLevelLost();
    EXPECT_EQ(I().WinStreak(), 0);
  }
  I().OnLevelWon(true);
  I().OnStreakPreservedSucceed();
  I().OnStreakPreservedSucceed();
  EXPECT_EQ(I().WinStreak(), 6 + 1);
  EXPECT_FALSE(I().HasResult());

  // The player stays away until long after the end.
  StartAgain();
  SignIn();
  TimeOnline::UpdateServerTime(window.toDate + 5 * DAY);
  Bed::Run(2);
  EXPECT_FALSE(I().IsAvailable());
  ASSERT_TRUE(I().HasResult());
  int rank = Rank();
  EXPECT_EQ(Rank(), rank) << "nobody plays on";
  std::vector<PrimitiveRewardInfo> prize = I().GetListRewardConfigByRank(rank);
  ASSERT_FALSE(prize.empty());
  int coins = GameData::I->Coin();
  I().Claim(I().CurrentEventId());
  I().Claim(I().CurrentEventId());
  EXPECT_EQ(GameData::I->Coin(), coins + prize[0].Amount);
  EXPECT_FALSE(I().HasResult());
}

TEST_F(Arena, OfEqualOnesThePlayerIsFirst) {
  ScheduleArena("arena-1");
  Start();
  SignIn();
  std::vector<BotPlayerData>& others = I().saveData.listPlayers;
  auto meet = [this, &others](int score) {  // all bots but one have reached this score, later than the player; that one plays on
    for (BotPlayerData& bot : others)
      if (!bot.IsPlayer() && &bot != &others.front()) bot.Score = score, bot.LevelBot = 999;
    TimeOnline::UpdateServerTime(now += DAY);
    I().UpdateBotScore();
  };
  meet(0);
  EXPECT_EQ(Rank(), EventArcheryArenaManager::BOTS + 1) << "without points he is last";
  I().saveData.score = 100'000;
  I().UpdateCurrentPlayerScore();  // the player has looked
  meet(100'000);
  EXPECT_EQ(Rank(), 1);
}

TEST_F(Arena, TheNextOnePaysWhatTheLastOneOwes) {
  ScheduleArena("arena-1");
  Start();
  SignIn();
  for (int i = 0; i < 5; i++) I().OnLevelWon(true);
  ExpectTheNextWindowPays<EventArcheryArenaManager>(*this, [&] { ScheduleArena("arena-2"); });
}
