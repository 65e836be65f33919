// Players whom the game makes up: how they score beside the player, and while the game is off.
#include <gtest/gtest.h>

#include "config/GameConfig.h"
#include "engine/layouts/Layouts.h"
#include "liveops/boards/EventBots.h"
#include "online/api/TeamManager.h"
#include "player/GameDataProfile.h"
#include "support/Bed.h"

// Each case draws a single step many times and compares the smallest and largest score, which pins
// both ends of the range.
TEST(BotPlayer, ScoresByItsKindAndPlace) {
  Bed::Start();
  BotScoreConfig config;
  // The lower end is below 0 on purpose: the A1 case expects 0 to 3, so a negative draw must not
  // take points away.
  config.IncreasePtsActive = {-2, 3};
  config.MultiplyPtsLow = {0.1f, 0.2f};
  // At a pace of 5 this gives 5 * 1 = 5 to 5 * 2 = 10, the bounds for the bot ahead. The low pair
  // gives 0.5 to 1 for the one behind, who still gets 1 each time.
  config.MultiplyPtsHigh = {1, 2};
  struct {
    const char* what;
    eBotLevelType kind;
    int rank;
    float pace;
    int least, most;  // of one step; the player is third
  } const cases[] = {
      {"the player scores himself", eBotLevelType::Player, 3, 5, 0, 0},
      {"a fake one only fills its place", eBotLevelType::Fake, 4, 5, 0, 0},
      {"at a pace of its own, never backwards", eBotLevelType::A1, 1, 5, 0, 3},
      {"beside a player who rests", eBotLevelType::B1, 1, 0, 0, 1},
      {"ahead of him", eBotLevelType::B1, 2, 5, 5, 10},
      {"behind him it gets on in any case", eBotLevelType::B2, 4, 5, 1, 1},
  };
  for (const auto& test : cases) {
    int least = 1000, most = -1000;
    // No case has more than six possible scores, so 300 draws make it practically sure that both
    // ends turn up.
    for (int i = 0; i < 300; i++) {
      // A fresh bot for each draw, so that Score is what one step brought.
      BotPlayerData bot;
      bot.Rank = test.rank;
      bot.LevelBot = int(test.kind);
      bot.CalculateBotScoreOnline(config, 3, test.pace);
      least = std::min(least, bot.Score);
      most = std::max(most, bot.Score);
    }
    EXPECT_EQ(least, test.least) << test.what;
    EXPECT_EQ(most, test.most) << test.what;
  }
}

TEST(BotPlayer, GoesOnInWholePeriodsWhileTheGameIsOff) {
  Bed::Start();
  BotScoreConfig config;
  config.IncreasePtsOffline = {2, 5};
  config.FrequencyOffline = 600;
  BotPlayerData bot;
  bot.LevelBot = int(eBotLevelType::A1);
  bot.LastTimeUpdate = 10'000;
  // 1450 have passed, which is two periods of 600 and 250 over. Twice 2 to 5 points give 4 to 10,
  // and the time moves on by 1200 only, so the 250 aren't lost.
  bot.CalculateBotScoreOffline(config, 11'450);
  EXPECT_GE(bot.Score, 4);
  EXPECT_LE(bot.Score, 10);
  EXPECT_EQ(bot.LastTimeUpdate, 11'200) << "the begun period counts next time";
  int score = bot.Score;
  bot.CalculateBotScoreOffline(config, 9'000);  // the clock was set back
  EXPECT_EQ(bot.Score, score);
  EXPECT_EQ(bot.LastTimeUpdate, 11'200) << "what was counted isn't again";
}

TEST(EventBots, RiseInWholeStepsOfTheirLevel) {
  Bed::Start();
  Instantiate(Layouts::Load("Prefabs/GameConfig"));
  Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  Object::Create("Profile")->Add<GameDataProfile>();  // Opponents don't have the player's name.
  auto scores = std::make_shared<EventBotScoreConfig>();
  // As the results below show, the row for level 2 gives 1 point per 10 when Grow is called with
  // true, and 2 to 5 points per 60 with false.
  scores->Data = {{{eBotEventType::ArcheryArena}, {{2, 1, 1, 10, 2, 5, 60}}}};
  GameConfig::I->botScoreConfig = scores;
  const EventBots kind{eBotEventType::ArcheryArena};
  std::vector<BotPlayerData> bots = kind.Make(300, {0, 100}, 1000);
  bots[0].LevelBot = 0;  // the player
  bots[1].LevelBot = 3;  // nobody has listed it
  kind.Grow(bots, 1050, false);
  EXPECT_EQ(bots[2].Score, 0) << "no step is over yet";
  // 150 since the start hold two steps of 60, which bring 4 to 10 points and move the time of the
  // bots to 1120.
  kind.Grow(bots, 1150, false);
  EXPECT_EQ(bots[0].Score + bots[1].Score, 0);
  int least = 1000, most = 0;
  // The first two are left out: neither level 0 nor level 3 has a row, so they don't grow.
  for (const BotPlayerData& bot : std::vector(bots.begin() + 2, bots.end())) {
    EXPECT_EQ(bot.LastTimeUpdate, 1120) << "the begun step goes on";
    least = std::min(least, bot.Score);
    most = std::max(most, bot.Score);
  }
  EXPECT_EQ(least, 4);
  EXPECT_EQ(most, 10);
  int score = bots[2].Score;
  kind.Grow(bots, 500, true);  // the clock is set back for an evening
  kind.Grow(bots, 525, true);
  EXPECT_EQ(bots[2].Score, score);
  // Counted from 1120, which the two calls before have left alone: 25 hold two steps of 10 with 1
  // point each. Had the time gone back to 500 with the clock, far more would be added.
  kind.Grow(bots, 1145, true);
  EXPECT_EQ(bots[2].Score, score + 2);
  // This makes more than 60 billion steps, whose points go far beyond a 32-bit number. The score
  // must not wrap round to less than it was.
  kind.Grow(bots, 4'000'000'000'000, false);
  EXPECT_GT(bots[2].Score, score) << "however long he was away";
}

// A player would take such an opponent for the friend who is called so.
TEST(EventBots, HaveNoNamesFromThePlayersTeam) {
  Bed::Start();
  Instantiate(Layouts::Load("Prefabs/GameConfig"));
  Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  Object::Create("Profile")->Add<GameDataProfile>()->Data.userName = "Ada";
  auto names = std::make_shared<EventBotNameConfig>();
  // Ada is the player and Ben is on the team, so only Eve remains.
  names->Items = {{"", {"Ada", "Ben", "Eve"}}};
  GameConfig::I->botNameConfig = names;
  TeamFullInfo team;
  // In small letters on purpose: Ben must stay out too, so case must not matter when names are
  // compared.
  team.members = {{.username = "ben"}};
  TeamManager::SetMyTeamFullInfo(team);
  // Many bots are made, as a single one might miss an unwanted name by luck.
  for (const BotPlayerData& bot : EventBots{eBotEventType::UserLeague}.Make(100, {}, 0))
    EXPECT_TRUE(bot.Name != "Ada" && bot.Name != "Ben") << bot.Name;
}

TEST(EventBots, RowsBeginAtALevel) {
  std::vector<ConfigEventCollectItemLevelBot> rows(3);
  for (int i : {0, 1, 2}) rows[size_t(i)].userLevel = 50 + 50 * i;
  struct {
    int level, row;
  } const cases[] = {{3, 50}, {99, 50}, {100, 100}, {700, 150}};
  // The last row whose level has been reached counts: 99 still takes 50, 100 takes its own row and
  // 700 takes 150. Level 3 lies before the first row and gets that one all the same.
  for (const auto& test : cases) EXPECT_EQ(EventBots::RowFor(rows, test.level)->userLevel, test.row) << test.level;
  rows.clear();
  // Without rows there is nothing to point to, so a caller has to expect null.
  EXPECT_EQ(EventBots::RowFor(rows, 60), nullptr);
}
