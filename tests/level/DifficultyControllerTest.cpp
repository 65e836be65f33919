/*
 * Checks how one signed streak, wins above 0 and losses below, changes ball speed, near speed,
 * danger length, power-ups and the colours left in play. Each test gets a session with a small
 * level config and a difficulty controller; loading a level fires an event, and the getters are
 * then asked with an authored value to see what becomes of it. Ball speed builds up in the
 * controller's saved data from load to load, so the number and order of loads decide the expected
 * values.
 */
#include <gtest/gtest.h>

#include "config/remote/GameRemoteConfig.h"
#include "level/balls/BallStyle.h"
#include "level/difficulty/DifficultyController.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "player/levels/PuzzleState.h"
#include "player/levels/TestPlay.h"
#include "support/Segments.h"

class Difficulty : public testing::Test {
 protected:
  // Red is the colour to collect and Blue the only other one, so Blue alone can be taken out of
  // the level.
  void SetUp() override {
    session = RollixController::I;
    difficulty = DifficultyController::I;
    session->levelConfig = std::make_shared<LevelConfig>();
    session->levelConfig->levelTargetInfos = {{TargetType::Collect, BallStyle::Red, 5}};
    PathInfo path;
    path.ballInfos = {{BallStyle::Red, 0}, {BallStyle::Blue, 0}};
    session->levelConfig->pathInfos = {path};
  }
  // Changed configs, streaks and flags such as isPreview live in these two objects and end with
  // them, but static state such as PlayingMode must be put back by the test itself.
  void TearDown() override {
    DestroyNow(difficulty->object);
    DestroyNow(session->object);
  }
  // Loads a level after so many wins, or losses below 0, in a row.
  void Load(int level, int streak) {
    // The streak must be in place before the event, because the adjustments are worked out while
    // it runs.
    difficulty->saveData.Streak = streak;
    session->LevelIndex = level;
    LevelEvents::OnConfigLoaded();
  }
  RollixController* session = nullptr;
  DifficultyController* difficulty = nullptr;
  DifficultySaveData& data() { return difficulty->saveData; }
};

TEST_F(Difficulty, StreaksCountWinsAndLosses) {
  struct {
    // A win after losses only brings the streak back to 0, so -3 becomes 0 and not 1. At level 10
    // a win leaves 2 as it is, while a loss counts there too.
    int level, before, afterWin, afterLoss;
  } cases[] = {{25, 4, 5, -1}, {25, 0, 1, -1}, {25, -3, 0, -4}, {10, 2, 2, -1}, {10, -3, 0, -4}};
  for (const auto& each : cases) {
    session->LevelIndex = each.level;
    data().Streak = each.before;
    difficulty->UpdateStreakOnWin();
    EXPECT_EQ(data().Streak, each.afterWin) << each.level << " " << each.before;
    data().Streak = each.before;
    difficulty->UpdateStreakOnLose();
    EXPECT_EQ(data().Streak, each.afterLoss) << each.level << " " << each.before;
  }
}

TEST_F(Difficulty, ChallengesLeaveTheRowAsItIs) {
  session->LevelIndex = 25;
  data().Streak = -8;
  PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Challenge;
  session->UpdatePlayStreakOnWin();
  EXPECT_EQ(data().Streak, -8);
  PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Normal;
  session->UpdatePlayStreakOnWin();
  EXPECT_EQ(data().Streak, 0);
}

TEST_F(Difficulty, NewPlayersPlayAsAuthored) {
  Load(5, -9);
  EXPECT_EQ(difficulty->GetBallSpeed(0.4f), 0.4f);
  EXPECT_EQ(difficulty->GetNearSpeed(0.3f), 0.3f);
  EXPECT_EQ(difficulty->GetDangerLength(20), 20);
  EXPECT_EQ(difficulty->PowerUpChance(), 1);
  EXPECT_TRUE(difficulty->GetRemovedColors().empty());
}

TEST_F(Difficulty, WinsMakeItFasterUpToABound) {
  Load(25, 5);
  EXPECT_FLOAT_EQ(difficulty->GetBallSpeed(1), 1.015f);
  EXPECT_FLOAT_EQ(difficulty->PowerUpChance(), 0.8f);
  // No win is recorded between these loads, so all of them together add nothing to the first step
  // of 0.015.
  for (int level : {25, 26, 25, 27}) Load(level, 5);  // looked into before the next win, also after a restart
  difficulty->SetData(difficulty->GetData());
  Load(28, 5);
  EXPECT_FLOAT_EQ(difficulty->GetBallSpeed(1), 1.015f);
  // These are 71 wins in a row, while ten steps of 0.015 would already lead from 1 to 1.15, so the
  // bound is surely met.
  for (int level = 29; level < 100; level++) {
    Load(level, difficulty->Streak());
    difficulty->UpdateStreakOnWin();
  }
  EXPECT_FLOAT_EQ(difficulty->GetBallSpeed(1), 1.15f);
}

TEST_F(Difficulty, TrialsRunAsAuthoredAndLeaveNoTrace) {
  Load(30, -4);
  std::string before = difficulty->GetData();
  // Each pass turns on just one of the two kinds of trial, so each has to suffice alone.
  for (bool isPreview : {false, true}) {
    TestPlay::Set(!isPreview);
    session->isPreview = isPreview;
    for (int i = 0; i < 10; i++) LevelEvents::OnConfigLoaded();
    EXPECT_EQ(difficulty->GetBallSpeed(0.4f), 0.4f);
    EXPECT_EQ(difficulty->GetNearSpeed(0.3f), 0.3f);
    EXPECT_EQ(difficulty->GetData(), before);
  }
  TestPlay::Set(false);
}

TEST_F(Difficulty, LossesMakeItSlowerUntilTheNextNewLevel) {
  // An entry holds the losses it starts from, the factor for near speed and the step for ball
  // speed. Four losses pick the entry of 3: 1 - 0.02 = 0.98, and 0.96 after the second load.
  difficulty->ballSpeedConfig.loseModifierList = {{1, 1, -0.01f}, {3, 0.9f, -0.02f}, {5, 0.8f, -0.05f}};
  Load(30, -4);
  EXPECT_FLOAT_EQ(difficulty->GetBallSpeed(1), 0.98f);
  EXPECT_FLOAT_EQ(difficulty->GetNearSpeed(1), 0.9f);
  Load(30, -4);
  EXPECT_FLOAT_EQ(difficulty->GetBallSpeed(1), 0.96f);
  // Seven losses pick the last entry. Nine steps of -0.05 from 0.96 would end at 0.51, but the
  // speed stops at 0.8.
  for (int i = 0; i < 9; i++) Load(30, -7);
  EXPECT_FLOAT_EQ(difficulty->GetBallSpeed(1), 0.8f);
  EXPECT_EQ(difficulty->GetRemovedColors(), std::vector<BallStyle>{BallStyle::Blue});  // never what is to be collected
  Load(3, -7);  // a duel, whose goal may be blue
  EXPECT_TRUE(difficulty->GetRemovedColors().empty());
  Load(31, 0);
  EXPECT_EQ(difficulty->GetBallSpeed(1), 1);
  EXPECT_TRUE(difficulty->GetRemovedColors().empty());
}

TEST_F(Difficulty, WithoutAColourToSpareAllStay) {
  // Without Blue only Red is left, which has to be collected, so even six losses remove nothing.
  session->levelConfig->pathInfos[0].ballInfos.pop_back();
  Load(30, -6);
  EXPECT_TRUE(difficulty->GetRemovedColors().empty());
}

TEST_F(Difficulty, PayersGetFasterStepByStep) {
  difficulty->ballSpeedConfig.payModifierList = {{eUserPaySegment::Heavy_Payer, 0.015f}};
  difficulty->dangerZoneConfig.paymentModifiers = {{eUserPaySegment::Heavy_Payer, 10}};
  BeInSegment(USER_SEGMENT_TYPE::PAYMENT, "heavy_payer");
  // The speed moves towards its bonus of 0.015 by at most 0.01 a load, hence 1.01 and then 1.015.
  // The danger length gains 0.5 of its 10 at first, and unlike the speed it falls back once the
  // segment is left.
  Load(21, 1);
  EXPECT_FLOAT_EQ(difficulty->GetBallSpeed(1), 1.01f);
  EXPECT_FLOAT_EQ(difficulty->GetDangerLength(20), 20.5f);
  Load(22, 1);
  BeInSegment(USER_SEGMENT_TYPE::PAYMENT, "whatever");
  Load(23, 1);
  EXPECT_FLOAT_EQ(difficulty->GetBallSpeed(1), 1.015f);  // what was reached stays
  EXPECT_FLOAT_EQ(difficulty->GetDangerLength(20), 20);
  BeInSegment(USER_SEGMENT_TYPE::PAYMENT, "");
}

// The first entry of each list is a slip.
TEST_F(Difficulty, NoLevelGetsFasterAfterALoss) {
  // The first entry would speed things up after a loss, and the second starts only at three
  // losses, so a single one finds no entry. Both must leave the speeds at 1.
  for (const LoseModifier& slip : {LoseModifier{1, 9, 0.02f}, LoseModifier{3, 0.9f, -0.02f}}) {
    difficulty->ballSpeedConfig.loseModifierList = {slip};
    Load(30, -1);
    EXPECT_EQ(difficulty->GetBallSpeed(1), 1);
    EXPECT_EQ(difficulty->GetNearSpeed(1), 1);
  }
}

TEST_F(Difficulty, SettingsComeFromOutside) {
  DifficultyControlRemoteConfig remote;
  // Only the first text is kept: the second lacks a field and the third doesn't start with a
  // number.
  remote.loseBallSpeed = {"1;0.95;-0.01", "3;0.9", "x;0,5;1"};
  remote.losePowerUp = {"-3;2;0;1", "0;3"};
  difficulty->LoadConfig(&remote);
  EXPECT_EQ(difficulty->ballSpeedConfig.loseModifierList.size(), 1u);
  // Four losses reach the entry of -3, whose next numbers answer for 1 and 2 in turn: 2, then 0.
  // Two losses don't reach it.
  data().Streak = -4;
  EXPECT_EQ(difficulty->GetPowerUpSpawnCount(1), 2);
  EXPECT_EQ(difficulty->GetPowerUpSpawnCount(2), 0);
  data().Streak = -2;
  EXPECT_EQ(difficulty->GetPowerUpSpawnCount(1), 0);
}

TEST_F(Difficulty, ItsRecordIsSaved) {
  data().Streak = -6;
  data().RemovedColors = {BallStyle::Green};
  std::string saved = difficulty->GetData();
  difficulty->SetData("");
  EXPECT_EQ(data().Streak, 0);
  difficulty->SetData(saved);
  EXPECT_EQ(data().Streak, -6);
  EXPECT_EQ(data().RemovedColors, std::vector<BallStyle>{BallStyle::Green});
}
