// What a won level brings must be there whatever happens next.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/Text.h"
#include "framework/menus/BaseMenu.h"
#include "level/config/ScoreEarnConfig.h"
#include "level/ending/LevelClock.h"
#include "level/session/RollixController.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "support/Apart.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "town/DecorationData.h"

// Coins of a level wait until the player is home.
static int Coins() { return GameData::I->Coin() + GameData::I->CollectCoinCount(); }

static std::string Progress() {
  const LevelUnlockData& levels = *LevelUnlockData::I;
  const GameData& player = *GameData::I;
  return Text::Format("{0} plays, {1} wins, {2} stars of {3}, next {4}, {5} coins, {6} hammers, streak {7}", levels.GetPlayCount(0),
                      levels.GetWinCount(0), levels.GetStar(0), player.GetStar(), player.MaxLevelPlayed(), Coins(),
                      DecorationData::I->HammerAmount(), player.Data.StreakWin);
}

TEST(WonLevel, IsBookedOnceAndOutlivesAKill) {
  std::string folder = std::filesystem::temp_directory_path() / ("rollix-won-" + std::to_string(getpid()));
  auto win = [folder] {
    Bed::Start({.scene = "Main", .data = folder});
    Bed::Until([] { return RollixController::I->IsPlaying(); }, 60, "the first level");
    int coins = Coins();
    RollixController::I->coinRewardAmount = 20;  // gathered on the way
    RollixController::I->Score = 1 << 20;
    RollixController::I->SetWin(false);
    Bed::WaitFor("CompletePopup", 30);
    coins += RollixController::I->coinRewardAmount;
    BaseMenu::PopAllLayer(eUILayer::Popup);
    BaseMenu::Show("Popup/CompletePopup", {1});  // as after a popup in front of it
    return Progress() + (Coins() == coins ? "" : ", not the coins of the level");
  };  // and the process ends at once
  auto start = [folder] {
    Bed::Start({.scene = "Main", .data = folder});
    Bed::Until([] { return GameData::IsAllDataLoaded; }, 10);
    return Progress();
  };
  std::string won = Apart(win).Result();
  EXPECT_TRUE(won.starts_with("1 plays, 1 wins, 3 stars of 3, next 1, ") && won.ends_with("1 hammers, streak 1")) << won;
  EXPECT_EQ(Apart(start).Result(), won);
  std::filesystem::remove_all(folder);
}

// The two files of a win are written one after the other.
TEST(WonLevel, HalfAWinCanBeWonAgain) {
  Bed::Start({.scene = "Main"});
  Bed::Until([] { return GameData::IsAllDataLoaded; }, 10);
  LevelUnlockData::I->SetStar(0, 3);
  GameData::I->SetData(GameData::I->GetData());
  EXPECT_EQ(LevelUnlockData::I->GetStar(0), 0);
  EXPECT_EQ(GameData::I->GetStar(), 0);
}

// Misses and lost time bring more balls, which bring points of their own.
TEST(WonLevel, WhoNeedsLessEarnsMore) {
  Bed::Start({.scene = "Main"});
  for (int level : {21, 22, 30}) {  // to clear, to collect, a boss
    AutoPlayer::StartLevel(level);
    RollixController& session = *RollixController::I;
    int most = session.ScoreOfShow();
    session.FailShotCount += 10;
    session.levelConfig->levelBossTime -= 10;
    LevelClock::I->Begin();
    EXPECT_LT(session.ScoreOfShow(), most - 10 * ScoreEarnConfig::I->CoinScore()) << "level " << level;
  }
  AutoPlayer::StartLevel(34);  // a miner's gold
  int none = RollixController::I->ScoreOfShow();
  RollixController::I->coinRewardAmount++;
  EXPECT_GT(RollixController::I->ScoreOfShow(), none + ScoreEarnConfig::I->CoinScore());
}
