// Time that is up waits for what is at work.
#include <gtest/gtest.h>

#include "config/BoosterType.h"
#include "framework/menus/BaseMenu.h"
#include "level/balls/BallStyle.h"
#include "level/boosters/LevelBoosters.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/ending/LevelClock.h"
#include "level/guns/BaseGun.h"
#include "levelscreens/duel/AutoPlayController.h"
#include "levelscreens/start/SellBoosterPopup.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

namespace {
// A match in its last second. Nobody has collected anything, and the other one rests.
PathController* LastSecond() {
  AutoPlayer::StartMatch(1);
  AutoPlayer::WaitForPlay();
  AutoPlayController::I->Stop();
  Bed::Run(1);
  for (auto* targets : {&Session()->targetCollectDict, &Session()->opponentTargetCollectDict})
    for (auto& [style, target] : *targets) target.current = 0;
  LevelClock::I->pvpTime = 1;
  LevelClock::I->Begin();
  Bed::Run(0.8f);
  return Session()->curveControllers.at(size_t(1 - RollixGlobalConfig::botDataIndex));
}
}  // namespace

TEST(LevelClock, AHammerInTheAirWinsADuel) {
  Bed::Start({.scene = "Main"});
  PathController* path = LastSecond();
  const BallController* ball = path->BallAt(3);
  Session()->targetCollectDict = {{ball->fixedBallInfo.style, {.amount = 1}}};
  LevelBoosters::I->ActiveHammer(ball->object->Position(), false);
  Bed::Until([] { return LevelClock::I->IsUp(); }, 1, "the end of its time");
  EXPECT_FALSE(Session()->IsEnd() || Session()->CanShoot());
  Bed::Until([] { return Session()->IsEnd(); }, 5, "the end");
  EXPECT_EQ(Session()->winner, Session()->BaseGun);
}

// Balls that nobody needed any more don't count.
TEST(LevelClock, WhoHasCollectedMoreWinsADuel) {
  Bed::Start({.scene = "Main"});
  struct {
    int player, opponent;
    const char* winner;
  } cases[] = {{31, 17, "player"}, {3, 4, "opponent"}, {4, 4, "nobody"}, {90, 40, "nobody"}};
  for (const auto& each : cases) {
    LastSecond();
    Session()->targetCollectDict = {{BallStyle::Red, {.amount = 40, .current = each.player}}, {BallStyle::Blue, {.amount = 1}}};
    Session()->opponentTargetCollectDict = Session()->targetCollectDict;
    Session()->opponentTargetCollectDict[BallStyle::Red].current = each.opponent;
    Bed::Until([] { return Session()->IsEnd(); }, 5, "the end");
    const BaseGun* winner = Session()->winner;
    const char* name = winner == Session()->BaseGun ? "player" : "opponent";
    EXPECT_STREQ(winner ? name : "nobody", each.winner) << each.player << ":" << each.opponent;
  }
}

// Each time that the player looks at the sale of boosters, it stays open for long. The match itself goes on for two seconds.
TEST(LevelClock, TheComputerDoesNotThinkUnderAPopup) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartMatch(1);
  AutoPlayer::WaitForPlay();
  const int shots = Session()->OpponentRemainShoot;
  for (int look = 0; look < 8; look++) {
    SellBoosterPopup::Show({.type = BoosterType::Clock});
    Bed::Run(8);
    BaseMenu::PopAllLayer(eUILayer::Popup);
    Bed::Run(0.25);
  }
  EXPECT_GE(Session()->OpponentRemainShoot, shots - 2);
}

// What nobody has lit or aimed yet is put away, unpaid.
TEST(LevelClock, OnlyLitDynamiteIsWaitedFor) {
  Bed::Start({.scene = "Main"});
  for (bool isLit : {true, false}) {
    LastSecond();
    LevelBoosters::I->UseBooster(BoosterType::TNT);
    if (isLit) LevelBoosters::I->ProcessBooster();
    Bed::Until([] { return LevelClock::I->IsUp(); }, 1, "the end of its time");
    Bed::Frames(2);
    EXPECT_EQ(LevelBoosters::IsTNTActivation(), isLit);
    EXPECT_EQ(Session()->IsEnd(), !isLit);
    Bed::Until([] { return Session()->IsEnd(); }, 10, "the end");
    EXPECT_FALSE(Session()->winner);
  }
}
