// A week in the archery arena, with its real tables: who gets how far, and the end.
#include <filesystem>

#include "engine/core/Random.h"
#include "engine/data/Files.h"
#include "events/arena/EventArcheryArenaManager.h"
#include "liveops/EventFixture.h"
#include "startup/config/GlobalInfo.h"

struct Arena : EventPlayer {
  Arena() {
    auto content = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server/content/tables";
    for (const char* name : {"arena", "arena_bots"}) {
      std::optional<std::string> table = Files::Read(content / (std::string(name) + ".csv"));
      files.Set(std::string(name) + ".csv", table.value());
    }
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  }
  DynamicEventInfo& ScheduleArena(const std::string& id) {
    return Schedule(id, "ArcheryArena", 7, {{{"ConfigRewardURL", "https://files/arena.csv"}, {"ConfigBotURL", "https://files/arena_bots.csv"}}});
  }
  static EventArcheryArenaManager& I() { return *EventArcheryArenaManager::I; }
  // As the player finds himself when he looks.
  static int Rank() {
    I().UpdateBotScore();
    I().UpdateCurrentPlayerScore();
    return I().PlayerRank();
  }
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
    int best, worst;  // his rank in the end, in the middle of many weeks
  } const cases[] = {
      {"ten levels a day, clumsy", 10, 0.6f, 10, 26},
      {"ten levels a day", 10, 0.75f, 5, 16},
      {"ten levels a day, skilled", 10, 0.9f, 1, 8},
      {"three levels a day", 3, 0.75f, 18, 35},
      {"one level a day", 1, 0.75f, 30, 46},
  };
  for (const auto& test : cases) {
    constexpr int WEEKS = 25;
    std::vector<int> ranks[8];  // after each day, of all weeks
    for (int week = 0; week < WEEKS; week++) {
      TimeOnline::UpdateServerTime(window.fromDate + 3600);
      I().saveData.listPlayers.clear();
      I().saveData.score = I().saveData.winStreak = 0;
      I().PrepareAvailable();
      for (int day = 0; day < 7; day++) {
        TimeOnline::UpdateServerTime(window.fromDate + day * DAY + 18 * 3600);
        Play(test.levels, test.wins);
        ranks[day].push_back(Rank());
      }
      TimeOnline::UpdateServerTime(window.toDate + 20 * DAY);  // he comes back late
      ranks[7].push_back(Rank());
    }
    std::string middle;
    for (auto& each : ranks) {
      std::ranges::sort(each);
      middle += " " + std::to_string(each[WEEKS / 2]);
    }
    std::printf("%-28s rank after each day, and in the end:%s\n", test.who, middle.c_str());
    int end = ranks[7][WEEKS / 2];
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
  I().OnLevelLost();
  EXPECT_EQ(I().WinStreak(), 0);
  I().OnStreakPreservedSucceed();
  I().OnStreakPreservedSucceed();
  EXPECT_EQ(I().WinStreak(), 6);
  EXPECT_FALSE(I().HasResult());

  // He stays away until long after the end.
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
  I().Claim(false);
  I().Claim(false);
  EXPECT_EQ(GameData::I->Coin(), coins + prize[0].Amount);
  EXPECT_FALSE(I().HasResult());
}

TEST_F(Arena, TheNextOnePaysWhatTheLastOneOwes) {
  ScheduleArena("arena-1");
  Start();
  SignIn();
  for (int i = 0; i < 5; i++) I().OnLevelWon(true);
  Save();
  now += 28 * DAY;
  list.data.clear();
  ScheduleArena("arena-2");
  int coins = GameData::I->Coin();
  StartAgain();
  SignIn();
  EXPECT_TRUE(I().IsAvailable());
  EXPECT_GT(GameData::I->Coin(), coins);
  EXPECT_EQ(I().Score(), 0);
  EXPECT_EQ(I().PlayerRank(), EventArcheryArenaManager::BOTS + 1);
}
