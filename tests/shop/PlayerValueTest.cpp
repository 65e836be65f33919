// What the game thinks of a player: how well the player plays, and what the player has paid for the club.
#include "config/remote/GameRemoteConfig.h"
#include "player/PlayerFixture.h"
#include "services/analytics/LevelTrackingInfo.h"
#include "services/server/TimeOnline.h"
#include "services/store/EvaluateUserManager.h"
#include "services/store/SubScriptionManager.h"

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
  Run();
  for (const auto& player : players) {
    // The manager is one object for the whole run, so what the previous player left there is
    // replaced before a new one begins.
    EvaluateUserManager::I->SetData("");
    LevelTrackingInfo level;
    for (level.stage = 1; level.stage <= 20; level.stage++) {
      // Asked before the level of this turn is booked, so it sees 0 to 19 levels and must give no
      // verdict yet. The twentieth SetSkillUser brings the verdict that is checked after the loop.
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
  TimeOnline::UpdateServerTime(1);
  EvaluateUserManager& player = *EvaluateUserManager::I;
  const struct {
    const char *noted, *next;
    bool isFirst;
  } waits[] = {{R"({"NextFirstMultiplyTime":"2099-01-01 00:00:00"})", R"("IsFirstMultiplyReward":true)", true},
               {R"({"IsFirstMultiplyReward":true,"NextSecondMultiplyTime":"2199-01-01 00:00:00"})",
                R"("IsSecondMultiplyReward":true)", false}};
  for (const auto& wait : waits) {
    player.SetData(wait.noted);
    // This first call meets a date decades ahead and must not grant the step at once. It has to
    // put a nearer date in place of the noted one, else the move of the clock below would not be
    // enough.
    player.GetMultiplyReward();
    EXPECT_EQ(player.GetData().find(wait.next), std::string::npos) << wait.noted;
    // The setting is in hours and the clock moves by seconds, hence the 3600.
    DateTime::MoveDeviceClock(GameRemoteConfig::I->GetTimeCheckNotWatchAds(wait.isFirst) * 3600);
    player.GetMultiplyReward();
    EXPECT_NE(player.GetData().find(wait.next), std::string::npos) << wait.noted;
  }
}

TEST_F(PlayerValue, TheClubIsPaidAtTheStartOfEachPeriod) {
  struct {
    const char *name, *end;
    // A period counts as soon as it begins. A week from 1 January is paid once until the 8th,
    // while the 11th lies in the second week and makes 2. The year's end lies 400 days on, so 2 as
    // well. An end equal to the start still counts 1.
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
