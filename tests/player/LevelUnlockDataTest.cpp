/*
 * Checks the progress of the levels: lists with one entry per level, which grow when a level is
 * first written. LevelTries begins and counts tries on top of it, and GameData derives the highest
 * level and the stars from it. The record is saved under a preference of its own, so some tests
 * work on it without Run.
 */
#include "engine/data/Json.h"
#include "player/PlayerFixture.h"
#include "player/levels/LevelTries.h"
#include "player/levels/LevelUnlockData.h"
#include "startup/GameManager.h"

using LevelUnlockDataTest = Player;

TEST_F(LevelUnlockDataTest, BestResultsOnlyRise) {
  LevelUnlockData& levels = *LevelUnlockData::I;
  EXPECT_TRUE(levels.SetStar(5, 2));
  // The return value tells whether the result is a new best one.
  EXPECT_FALSE(levels.SetStar(5, 1));
  EXPECT_EQ(levels.GetAllStarInfo(), std::vector({0, 0, 0, 0, 0, 2}));
  levels.SetLevelInfo(5, {true, 1, 300, false, false, 2, 1});
  EXPECT_EQ(levels.GetStar(5), 1);  // a copy from elsewhere holds as it is
  // Plays are the sum of the last two fields, 2 won and 1 lost.
  EXPECT_EQ(levels.GetPlayCount(5), 3);
  EXPECT_TRUE(levels.GetFirstPlay(7));
  EXPECT_EQ(levels.GetStar(-1), 0);
  levels.SetStar(-1, 3);  // nothing
}

// The game was closed in the first two tries. Only the third one counts, so it is won at the first try.
TEST_F(LevelUnlockDataTest, ATryCountsWhenItHasEnded) {
  Run();
  LevelUnlockData& levels = *LevelUnlockData::I;
  for (int start = 0; start < 3; start++) {
    LevelTries::Begin(6);
    EXPECT_EQ(LevelTries::Number(6), 1);
    EXPECT_TRUE(levels.GetFirstPlay(6));
  }
  // The second call finds no open try and must count nothing.
  for (int end = 0; end < 2; end++) LevelTries::Count();
  EXPECT_EQ(LevelTries::Number(6), 1);
  EXPECT_TRUE(levels.BookWin(6));
  EXPECT_TRUE(levels.GetWinFirstTry(6));
  LevelTries::Begin(6);
  EXPECT_EQ(LevelTries::Number(6), 2);
  LevelTries::Count();
  EXPECT_FALSE(levels.BookWin(6));
  LevelTries::BeginUncounted();
  LevelTries::Count();
  EXPECT_EQ(levels.GetPlayCount(6), 2);
}

TEST_F(LevelUnlockDataTest, PlaysAreTakenFromOlderPreferences) {
  LevelUnlockData& levels = *LevelUnlockData::I;
  for (int i = 0; i < 3; i++) levels.SetLevelUnlock(i, true);
  levels.SetPlayCount(2, 6);
  Preferences::SetInt("PLAY_ORDER_1", 4);
  Preferences::SetInt("PLAY_ORDER_2", 1);
  // The older keys count levels from 1, so PLAY_ORDER_1 belongs to index 0. They are deleted once
  // taken over, and the second call changes nothing.
  levels.CheckSaveVersion();
  levels.CheckSaveVersion();
  EXPECT_EQ(levels.dataSave.playCount, std::vector({4, 1, 6}));
  EXPECT_FALSE(Preferences::Has("PLAY_ORDER_1"));
}

TEST_F(LevelUnlockDataTest, ABackupFromTheServerSetsTheHighestLevel) {
  Run();
  GameManager::IsSyncDataFromCloud = true;
  // Four levels are open and three of them won with three stars, which gives the highest level 3
  // and 9 stars.
  for (int i = 0; i < 8; i++) LevelUnlockData::I->SetLevelInfo(i, {i < 4, i < 3 ? 3 : 0, 100 * i, false, false, i < 3, 0});
  LevelUnlockData::I->SetFirstPlay(8, false);
  LevelUnlockData::I->SetFirstPlay(8, true);
  GameData::I->ValidateLevelSave();
  GameData::I->ValidateStarSave();
  EXPECT_EQ(GameData::I->MaxLevelPlayed(), 3);
  EXPECT_EQ(GameData::I->GetStar(), 9);
  // Values at the end that equal the default are not kept: five levels without a win add nothing,
  // and level 8, set back to true, goes again.
  EXPECT_EQ(LevelUnlockData::I->dataSave.winCount.size(), 3u);
  EXPECT_EQ(LevelUnlockData::I->dataSave.isFirstPlay.size(), 8u);
}

TEST_F(LevelUnlockDataTest, DamagedProgressIsSetAsideAndDeletedProgressStaysAway) {
  Preferences::SetText("LevelUnlockDataSave", "{\"stars\":[3,");
  // Announced before Run, since the damaged text is read there.
  ExpectError("the progress of the levels is damaged");
  Run();
  EXPECT_EQ(Preferences::GetText("LevelUnlockDataSave.damaged"), "{\"stars\":[3,");
  LevelUnlockData::I->SetStar(0, 3);
  LevelUnlockData::I->Save();
  EXPECT_TRUE(Preferences::GetText("LevelUnlockDataSave").starts_with("{\"version\":0,\"isUnlocked\":[],\"stars\":[3],"));

  GameManager::IsDeleteAllSave = true;
  Preferences::DeleteAll();
  // With the flag set, saving writes nothing. Otherwise the progress still in memory would bring
  // back what was just deleted.
  LevelUnlockData::I->Save();
  EXPECT_FALSE(Preferences::Has("LevelUnlockDataSave"));
}
