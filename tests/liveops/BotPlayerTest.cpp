// Players whom the game makes up: how they score beside the player, and while the game is off.
#include <gtest/gtest.h>

#include "liveops/BotPlayerData.h"
#include "support/Bed.h"

TEST(BotPlayer, ScoresByItsKindAndPlace) {
  Bed::Start();
  BotScoreConfig config;
  config.IncreasePtsActive = {-2, 3};
  config.MultiplyPtsLow = {0.1f, 0.2f};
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
    for (int i = 0; i < 300; i++) {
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
  bot.CalculateBotScoreOffline(config, 11'450);
  EXPECT_GE(bot.Score, 4);
  EXPECT_LE(bot.Score, 10);
  EXPECT_EQ(bot.LastTimeUpdate, 11'200) << "the begun period counts next time";
  int score = bot.Score;
  bot.CalculateBotScoreOffline(config, 9'000);  // the clock was set back
  EXPECT_EQ(bot.Score, score);
  EXPECT_EQ(bot.LastTimeUpdate, 9'000);
}
