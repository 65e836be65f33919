// What the game thinks of a player: how well he plays, and what he has paid for the club.
#include "services/analytics/LevelTrackingInfo.h"
#include "shop/store/EvaluateUserManager.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/PlayerFixture.h"

using PlayerValue = Player;

TEST_F(PlayerValue, FirstLevelsTellHowWellHePlays) {
  struct {
    int stars, movesLeft;
    float time;
    eSkillUserState skill;
  } const players[] = {{3, 30, 10, eSkillUserState::High},
                       {2, 20, 20, eSkillUserState::Mid},
                       {3, 20, 30, eSkillUserState::Mid},
                       {1, 5, 40, eSkillUserState::Low}};
  for (const auto& player : players) {
    Run();
    EvaluateUserManager::I->SetData("");
    LevelTrackingInfo level;
    for (level.stage = 1; level.stage <= 20; level.stage++) {
      EXPECT_EQ(EvaluateUserManager::I->GetSkillUserState(), eSkillUserState::None);
      level.star = player.stars;
      level.move_left = player.movesLeft;
      level.play_time = player.time;
      EvaluateUserManager::I->SetSkillUser(level);
    }
    EXPECT_EQ(EvaluateUserManager::I->GetSkillUserState(), player.skill) << player.time;
  }
}

TEST_F(PlayerValue, AClockThatWasAheadDelaysNoHigherOffer) {
  Run();
  EvaluateUserManager& player = *EvaluateUserManager::I;
  for (const char* noted : {R"({"NextFirstMultiplyTime":"2099-01-01 00:00:00"})",
                            R"({"IsFirstMultiplyReward":true,"NextSecondMultiplyTime":"2099-01-01 00:00:00"})"}) {
    player.SetData(noted);
    player.GetMultiplyReward();
    EXPECT_EQ(player.GetData().find("2099"), std::string::npos) << noted;
  }
}

TEST_F(PlayerValue, TheClubIsPaidAtTheStartOfEachPeriod) {
  struct {
    const char *name, *end;
    int charges;
  } const clubs[] = {{"SubScription Week Deal", "2025-01-08 00:00:00", 1},
                     {"SubScription Week Deal", "2025-01-11 00:00:00", 2},
                     {"SubScription Month Deal", "2025-01-30 21:00:00", 1},
                     {"SubScription Year Deal", "2026-02-05 00:00:00", 2},
                     {"SubScription Week Deal", "2025-01-01 00:00:00", 1}};
  for (const auto& club : clubs)
    EXPECT_EQ((SubScriptionManager::SubSaveInfo{1, club.name, "2025-01-01 00:00:00", club.end}.GetTotalChargeNum()), club.charges)
        << club.end;
}
