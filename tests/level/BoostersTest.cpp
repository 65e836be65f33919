// Boosters in a level: what they hit, what they cost, and that they let go of everything they hold.
#include <gtest/gtest.h>

#include "engine/render/SpriteRenderer.h"
#include "framework/menus/BaseMenu.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/boosters/DrillObject.h"
#include "level/boosters/HammerBoosterController.h"
#include "level/boosters/LevelBoosters.h"
#include "level/boosters/TNTBombBall.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/BallCollectFx.h"
#include "level/guns/BaseGun.h"
#include "level/powers/SpawnEnergyBooster.h"
#include "level/session/LevelEvents.h"
#include "levelscreens/hud/IngameMenu.h"
#include "levelscreens/hud/IngameMenu_BoosterButtonObj.h"
#include "levelscreens/result/ShowPopupController.h"
#include "levelscreens/result/UndecidedLoss.h"
#include "levelscreens/start/SellBoosterPopup.h"
#include "player/GameData.h"
#include "player/levels/PaidHelp.h"
#include "player/levels/PuzzleData.h"
#include "startup/GameManager.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

namespace {
PathController* Path() { return Session()->curveControllers.at(0); }
int Stock(BoosterType type) { return GameData::I->GetBoosterAmount(type); }

// Describes the chain from its head: "Red2" is two red balls, "Blue+Ice" a blue one in ice. "gun:"
// and "speed=" in front set the ball to shoot and the speed. The player's progress is set before
// the trial begins.
void Start(const std::string& chain) {
  Bed::Start({.scene = "Main"});
  GameData::I->Data.MaxLevelPlayed = 30;
  AutoPlayer::StartTrial(chain);
  AutoPlayer::WaitForPlay();
  Bed::Frames(30);
}

// Balls and level go on as before.
void ExpectFree() {
  EXPECT_TRUE(Session()->CanShoot());
  EXPECT_TRUE(Session()->isMoving());
  EXPECT_FALSE(Session()->IsLockBoosterActive());
  EXPECT_FALSE(Session()->isPauseTime());
  EXPECT_FALSE(LevelBoosters::IsUseHammer());
  EXPECT_FALSE(LevelStop::Any(eStop::Fuse));
}
}  // namespace

TEST(Boosters, AHammerTakesOneThingAndNoStone) {
  Start("Red Blue+Ice Stone Green Yellow Red Green Blue Yellow");
  int hammers = Stock(BoosterType::Hammer);
  struct Case {
    // Index of the ball that is aimed at, and number of balls that remain.
    int at, left;
    BallStyle there;  // afterwards
  };
  // Indices count in the chain that the blows before have left. The first blow takes the ice, so
  // the nine balls stay. The second is aimed at the stone, which remains while another ball goes.
  // The third takes a plain ball, from 8 to 7.
  for (Case each : {Case{1, 9, BallStyle::Blue}, Case{2, 8, BallStyle::Stone}, Case{5, 7, BallStyle::Blue}}) {
    LevelBoosters::I->ActiveHammer(Path()->BallAt(each.at)->object->Position(), false);
    // Shots are locked from the call on, before the hammer has come down.
    EXPECT_FALSE(Session()->CanShoot());
    Bed::Run(3);
    EXPECT_EQ(int(Path()->ballList.size()), each.left) << each.at;
    bool found = std::ranges::any_of(Path()->ballList, [&](const auto& ball) { return ball->fixedBallInfo.style == each.there; });
    EXPECT_TRUE(found) << each.at;
    // Each blow costs one hammer, the one that took nothing but ice as well.
    EXPECT_EQ(Stock(BoosterType::Hammer), --hammers);
    ExpectFree();
  }
}

TEST(Boosters, WhatIsPutAwayCostsNothing) {
  Start("Red2 Blue2 Green2 Yellow2 Red2");
  for (BoosterType type : {BoosterType::Hammer, BoosterType::TNT}) {
    int held = Stock(type);
    // Choosing a hammer or TNT just takes it in hand: it waits for a target or for ProcessBooster,
    // and until then it can be put away.
    LevelBoosters::I->UseBooster(type);
    EXPECT_TRUE(Session()->IsLockBoosterActive());
    LevelBoosters::I->UseBooster(BoosterType::Clock);  // nothing else meanwhile
    EXPECT_FALSE(LevelBoosters::IsClockBoosterActive());
    Bed::Frames(5);
    LevelBoosters::I->CancelBooster();
    Bed::Frames(2);
    EXPECT_EQ(Stock(type), held);
    // Choosing TNT lays it on the path at once, so cancelling has to take it off again.
    EXPECT_TRUE(Path()->tntList.empty());
    ExpectFree();
  }
}

TEST(Boosters, WhoTapsWhileAnotherIsAtWorkHasHisAfterwards) {
  Start("Red2 Blue2 Green2 Yellow2 Red2");
  int clocks = Stock(BoosterType::Clock);
  // With no TNT left, a tap on its button would be an offer to sell some; the last line expects
  // none.
  GameData::I->MinusBooster(BoosterType::TNT, Stock(BoosterType::TNT), "");
  LevelBoosters::I->ActiveHammer(Path()->BallAt(1)->object->Position(), false);
  // Four taps while the first hammer is at work. They have to wait: the clock runs first, then the
  // second hammer is taken in hand. The TNT is not in stock, and the second tap on the clock must
  // not cost another one.
  for (BoosterType type : {BoosterType::Clock, BoosterType::Hammer, BoosterType::TNT, BoosterType::Clock})
    for (const auto& button : IngameMenu::I->boosterItemList)
      if (button->type == type) button->OnClick();
  EXPECT_FALSE(LevelBoosters::IsClockBoosterActive());
  Bed::Until([] { return LevelBoosters::IsClockBoosterActive(); }, 3, "the clock");
  // Counted after the first hammer has done its work, so that a difference can come from the shot
  // below alone.
  size_t balls = Path()->ballList.size();
  AutoPlayer::Fire(3);
  Bed::Until([] { return LevelBoosters::IsHammerAimed(); }, 3, "the second hammer");
  // Put away again, so the second hammer strikes nothing and the number of balls must be the same.
  LevelBoosters::I->CancelBooster();
  Bed::Run(1);
  EXPECT_EQ(Path()->ballList.size(), balls) << "that tap was meant for the hammer";
  EXPECT_EQ(Stock(BoosterType::Clock), clocks - 1);
  EXPECT_FALSE(BaseMenu::IsShow("Popup/SellBoosterPopup")) << "nobody buys while he shoots";
}

// In a hurry, while the ball that wins is still on its way.
TEST(Boosters, WhatAWinOvertakesComesBack) {
  Start("gun:Red Red2");
  int bombs = Stock(BoosterType::ColorBomb), clocks = Stock(BoosterType::Clock);
  // Red at two reds empties the chain. Both boosters are used while this ball flies, and are paid
  // for at once; the win then gives them back.
  AutoPlayer::Fire(0);
  LevelBoosters::I->UseBooster(BoosterType::Clock);
  LevelBoosters::I->UseBooster(BoosterType::ColorBomb);
  EXPECT_EQ(Stock(BoosterType::ColorBomb), bombs - 1);
  EXPECT_EQ(Stock(BoosterType::Clock), clocks - 1);
  Bed::Until([] { return Session()->IsWin(); }, 10, "the win");
  EXPECT_EQ(Stock(BoosterType::ColorBomb), bombs);
  EXPECT_EQ(Stock(BoosterType::Clock), clocks);

  Start("Red");
  bombs = Stock(BoosterType::ColorBomb);
  LevelBoosters::I->UseBooster(BoosterType::ColorBomb);
  // Here the hammer wins by taking the single ball, with the bomb loaded but not shot.
  LevelBoosters::I->ActiveHammer(Path()->BallAt(0)->object->Position(), false);
  Bed::Until([] { return Session()->IsWin(); }, 10, "the hammer's win");
  EXPECT_EQ(Stock(BoosterType::ColorBomb), bombs) << "it still lay in the gun";

  Start("Red2");
  clocks = Stock(BoosterType::Clock);
  // With this target the win is a matter of time, and a clock that ran has done its part. It stays
  // paid, unlike the one above.
  Session()->targetType = TargetType::Living;
  LevelBoosters::I->UseBooster(BoosterType::Clock);
  Session()->SetWin(false);
  EXPECT_EQ(Stock(BoosterType::Clock), clocks - 1) << "it has held the chain while the time ran out";
}

TEST(Boosters, ABombThatStillLiesInTheGunIsNotLost) {
  // Two ways to lose a level: to leave it, or to run out and turn down the offer to go on.
  for (bool isLeft : {true, false}) {
    Start("Red2 Blue2");
    int bombs = Stock(BoosterType::ColorBomb), clocks = Stock(BoosterType::Clock);
    LevelBoosters::I->UseBooster(BoosterType::Clock);
    LevelBoosters::I->UseBooster(BoosterType::ColorBomb);
    if (isLeft) {
      Session()->SetExit();
      ShowPopupController::I->ShowGameover(false);
    } else {
      Session()->SetGameover(eLoseReason::UpToTheHole, false);
      Bed::WaitFor("OutOfMovePopup", 20);
      // While the offer stands the loss is not decided, and giving the bomb back now would double
      // it for a player who goes on.
      EXPECT_EQ(Stock(BoosterType::ColorBomb), bombs - 1) << "who goes on has it in his gun";
      ShowPopupController::I->ShowGameover(true);
    }
    EXPECT_EQ(Stock(BoosterType::ColorBomb), bombs);
    EXPECT_EQ(Stock(BoosterType::Clock), clocks - 1) << "it has helped";
  }
}

// The player has just paid to go on. That has helped, too, but only with a blow that has struck.
TEST(Boosters, WhatStrikesNothingComesBack) {
  for (BoosterType type : {BoosterType::Hammer, BoosterType::TNT})
    for (bool isHit : {false, true}) {
      Start("Red2 Blue2 Green2 Yellow2 Red2");
      // The condition gives null at once when nothing is to be hit, and the loop does not run.
      // Otherwise the head is put at 0.8 of the path and each ball one size behind the one before,
      // since TNT clears the last half. Both distances are set, or the balls would glide back to
      // their old targets.
      for (int i = 0; BallController* ball = isHit ? Path()->BallAt(i) : nullptr; i++)
        ball->distance = ball->targetDistance = Path()->totalLength * 0.8f - float(i) * Session()->ballSize;
      // The balls were moved by hand, so the groups have to be worked out anew.
      Path()->UpdateGroup();
      Bed::Frames(2);
      // Stands for what the player has paid to go on, and could get back.
      PaidHelp::I->AddCoins(900);
      const int held = Stock(type);
      if (type == BoosterType::Hammer) {
        // Either the middle of the chain or a place with no ball near it.
        LevelBoosters::I->ActiveHammer(isHit ? Path()->BallAt(4)->object->Position() : Vec3(9, 9, 0), false);
      } else {
        LevelBoosters::I->UseBooster(type);
        // UseBooster has laid the charges; this lights them.
        LevelBoosters::I->ProcessBooster();
      }
      // Paid at the start in each case; what struck nothing is given back later.
      EXPECT_EQ(Stock(type), held - 1);
      Bed::Run(4);
      const std::string what = NameOf(type) + (isHit ? " that has struck" : " on nothing");
      // isHit counts as 1 or 0: a blow that struck leaves one less, the other leaves the stock as
      // it was.
      EXPECT_EQ(Stock(type), held - isHit) << what;
      // Once a blow has struck, the paid help counts as used and there are no coins left to give
      // back.
      EXPECT_EQ(PaidHelp::I->saveData.coins, isHit ? 0 : 900) << what;
    }
}

TEST(Boosters, AHammerThatTheLastMatchOvertakesComesBack) {
  Start("gun:Red Red2");
  const int hammers = Stock(BoosterType::Hammer);
  AutoPlayer::Fire(0);
  // The shot is on its way already and wins before the hammer comes down.
  LevelBoosters::I->ActiveHammer(Path()->BallAt(1)->object->Position(), false);
  Bed::Until([] { return Session()->IsWin(); }, 10, "the win");
  EXPECT_EQ(Stock(BoosterType::Hammer), hammers);
}

// No player can leave a duel that is lost already, and older games kept a bomb with the loss.
TEST(Boosters, ABombOfALostDuelOrOfAnOlderSaveComesBack) {
  Start("Red2 Blue2");
  int bombs = Stock(BoosterType::ColorBomb), coins = GameData::I->Coin();
  LevelBoosters::I->UseBooster(BoosterType::ColorBomb);
  // Set by hand after the start, which turns the running trial into a duel.
  Session()->levelMode = LevelMode::Pvp;
  Session()->SetGameover(eLoseReason::None, false);
  Bed::Run(0.5);
  GameManager::I->StopGame(false);
  EXPECT_EQ(Stock(BoosterType::ColorBomb), bombs);

  // A loss as an older game has saved it, with its own bombs and coins.
  UndecidedLoss::I->SetData(R"({"level": 0, "bombs": 2, "coins": 900})");
  // The game starts twice, but the saved loss must be paid back once: 2 bombs and 900 coins, not 4
  // and 1800.
  for (int start = 0; start < 2; start++) {
    UndecidedLoss::I->OnAllDataLoaded();
    PaidHelp::I->GiveBack();
  }
  EXPECT_EQ(Stock(BoosterType::ColorBomb), bombs + 2);
  EXPECT_EQ(GameData::I->Coin(), coins + 900);
}

// Another gun shoots the bomb for the miner, and goes. It may be one that was stunned as its level was left.
TEST(Boosters, AMinersBombCountsWhenHisTimeEndsInItsFlight) {
  Start("Red2 Blue2");
  GameData::I->Data.MaxLevelPlayed = 200;
  // Stunned just before its level is left, so the next level must begin with a gun that can shoot.
  Session()->BaseGun->Shock();
  AutoPlayer::StartLevel(AutoPlayer::LevelWith("GoldMiner"));
  AutoPlayer::WaitForPlay();
  LevelBoosters::I->UseBooster(BoosterType::ColorBomb);
  Bed::Run(1);
  Session()->CurrentGun()->Release(Path()->BallAt(0)->object->Position(), false);
  // After the shot the miner's gun has gone and the base gun is the current one, with the bomb
  // still in flight.
  EXPECT_EQ(Session()->CurrentGun(), Session()->BaseGun.Get());
  size_t balls = Session()->GetAllBalls().size();
  // Asked for during the flight; the bomb must still take its balls before the win is there.
  Session()->SetWinWithWait(false);
  Bed::Until([] { return Session()->IsWin(); }, 10, "the win");
  EXPECT_LT(Session()->GetAllBalls().size(), balls);
}

TEST(Boosters, AClockHoldsTheChainWhileItRuns) {
  Start("speed=30 Red2 Blue2 Green2 Yellow2 Red2");
  int clocks = Stock(BoosterType::Clock);
  float before = Path()->drive.headDistance;
  LevelBoosters::I->UseBooster(BoosterType::Clock);
  // A second tap while the clock runs; the stock at the end shows that it cost nothing.
  LevelBoosters::I->UseBooster(BoosterType::Clock);
  Bed::Run(3);
  // The clock stands still under a popup. Of the 11.5 seconds up to the first check, 3 + 2.5 = 5.5
  // count, and the chain must still be held; after 2 more it must have moved on.
  SellBoosterPopup::Show({.type = BoosterType::Clock});
  Bed::Run(6);  // does not count
  BaseMenu::PopAllLayer(eUILayer::Popup);
  Bed::Run(2.5);
  EXPECT_NEAR(Path()->drive.headDistance, before, 0.05f);
  Bed::Run(2);
  EXPECT_GT(Path()->drive.headDistance, before + 0.1f);
  EXPECT_EQ(Stock(BoosterType::Clock), clocks - 1);
}

// Nor do the seconds between a loss and the next shots.
TEST(Boosters, AClockGoesOnAfterALoss) {
  Start("Red2 Blue2 Green2 Yellow2 Red2");
  LevelBoosters::I->UseBooster(BoosterType::Clock);
  // One second of the clock is used up before the loss.
  Bed::Run(1);
  Session()->SetGameover(eLoseReason::OutOfShoot, false);
  Bed::WaitFor("OutOfMovePopup", 20);
  BaseMenu::PopAllLayer(eUILayer::Popup);
  Session()->ContinuePlayWhenOutOfBall(5);
  Bed::Until([] { return Session()->IsPlaying(); }, 2, "play");
  // 1 + CLOCK_TIME - 1.2 leaves 0.2 seconds, so the clock still runs here. The 0.4 that follow go
  // 0.2 beyond its end. The seconds in the popup and before play goes on are not in this sum.
  Bed::Run(LevelBoosters::CLOCK_TIME - 1.2);
  EXPECT_TRUE(LevelBoosters::IsClockBoosterActive());
  Bed::Run(0.4);
  EXPECT_FALSE(LevelBoosters::IsClockBoosterActive());
}

TEST(Boosters, ATokenActsAfterTheClock) {
  Start("speed=30 Red2 Blue2 Green2 Yellow2 Red2");
  LevelBoosters::I->UseBooster(BoosterType::Clock);
  Path()->drive.speedMultiplier = -1;
  // Asks for the multiplier 1 in three seconds, which must not pass while the clock holds the
  // chain.
  Path()->DelaySetSpeedMultiplier(1, 3);
  // Two of the three seconds have gone since the clock ended, so the old multiplier still holds.
  // Two more make four, and the new one is there.
  Bed::Run(LevelBoosters::CLOCK_TIME + 2);
  EXPECT_EQ(Path()->drive.speedMultiplier, -1);
  Bed::Run(2);
  EXPECT_EQ(Path()->drive.speedMultiplier, 1);
}

TEST(Boosters, DynamiteClearsTheLastHalf) {
  Start(
      "speed=90 Red Stone Blue+Ice Green Yellow Red Blue Green Yellow Red Blue Green Yellow Red Blue Green Yellow Red Blue Green Yellow Red Blue Green Yellow Red Blue Green");
  PathController* path = Path();
  // Balls 0 to 12, thirteen of them, are now in the last half.
  Bed::Until([=] { return path->BallAt(12)->distance > path->totalLength / 2 + 0.3f; }, 60, "a long chain");
  int charges = Stock(BoosterType::TNT), balls = int(path->ballList.size());
  LevelBoosters::I->UseBooster(BoosterType::TNT);
  EXPECT_FALSE(Session()->CanShoot());  // at a chain that stands
  EXPECT_EQ(path->tntList.size(), 1u);
  LevelBoosters::I->ProcessBooster();
  // Lighting it twice must not cost a second charge.
  LevelBoosters::I->ProcessBooster();
  Bed::Until([] { return !LevelBoosters::IsTNTActivation(); }, 10, "the end of the fuse");
  EXPECT_EQ(Stock(BoosterType::TNT), charges - 1);
  // Of the thirteen balls in reach the stone stays, and the blue one loses its ice instead, which
  // leaves at least 11 to go.
  EXPECT_LE(int(path->ballList.size()), balls - 11);
  // What remains lies before the half, with some room for balls on its edge, or is the stone or
  // the blue ball that was in ice.
  for (const Ref<BallController>& ball : path->ballList)
    EXPECT_TRUE(ball->distance < path->totalLength / 2 + 0.5f || ball->fixedBallInfo.style == BallStyle::Stone ||
                ball->fixedBallInfo.style == BallStyle::Blue);
  EXPECT_TRUE(path->tntList.empty());
  Bed::Frames(2);
  ExpectFree();
}

// Exploded charges are used again, perhaps while their old fuse is still there.
TEST(Boosters, AnOldFuseLeavesTheChargesOfANewOne) {
  Start("Red2 Blue2 Green2 Yellow2 Red2");
  // Collects the charges that hang below a fuse at this moment.
  const auto charges = [](const Ref<TNTBombBall>& fuse) { return fuse->object->GetAllInChildren<TNTBombBallActive>(); };
  TNTBombBall::CreateDrillLine(Path());
  const Ref<TNTBombBall> old = Path()->tntList.back();
  const size_t count = charges(old).size();
  ASSERT_GT(count, 0u);
  // The charges have exploded and are free to be used again, while their fuse is still in the
  // list.
  for (TNTBombBallActive* charge : charges(old)) charge->DestroyBall();
  // This fuse may get the very same charges that the old one had.
  TNTBombBall::CreateDrillLine(Path());
  const Ref<TNTBombBall> next = Path()->tntList.back();
  // Takes away the old fuse, the first in the list. It must not reach for the charges it once had,
  // as they may belong to the new one.
  TNTBombBall::RemovePlayersFirst(Path());
  EXPECT_FALSE(old->object->ActiveInTree());
  EXPECT_EQ(charges(next).size(), count);
}

TEST(Boosters, TheGunShowsWhatFollowsABomb) {
  Start("Red2 Blue2 Green2 Yellow2 Red2");
  const BaseGun& gun = *Session()->BaseGun;
  LevelBoosters::I->UseBooster(BoosterType::ColorBomb);
  Bed::Run(0.5);
  EXPECT_TRUE(gun.GetCurrentBall()->ActiveInTree());
  // While the bomb lies in the gun, the next ball is hidden; it comes back once the bomb is shot.
  EXPECT_FALSE(gun.GetNextBall()->ActiveInTree());
  // Upwards to a point off the chain: what matters here is that the bomb leaves the gun.
  Session()->BaseGun->Release({0, 9, 0}, false);
  Bed::Frames(2);
  EXPECT_TRUE(gun.GetNextBall()->ActiveInTree());
}

TEST(Boosters, AFilledBombIsFreeAndTheLevelThatBringsOneToo) {
  Start("Red2 Blue2 Green2 Yellow2 Red2");
  GameData::I->Data.MaxLevelPlayed = 30;
  // With an empty stock, a bomb in the gun can come from nowhere but the counter.
  GameData::I->MinusBooster(BoosterType::ColorBomb, Stock(BoosterType::ColorBomb), "");
  LevelBoosters::I->bomb.isBombUnlocked = true;
  // More than enough to fill the counter in one go.
  LevelBoosters::I->bomb.AddBombActivationCounter(1000);
  Bed::Until([] { return Session()->CurrentGun()->HasBooster(); }, 1.5, "the bomb, which loads itself");
  // A shot so soon after the bomb has loaded itself must not send it off, because the player was
  // still aiming the ball before it.
  Bed::Run(0.1);
  Session()->CurrentGun()->Release({0, 9, 0}, false);
  Bed::Run(0.5);
  EXPECT_TRUE(Session()->CurrentGun()->HasBooster()) << "that tap was meant for the ball before it";
  EXPECT_FALSE(BaseMenu::IsShow("Popup/SellBoosterPopup"));
  EXPECT_EQ(Stock(BoosterType::ColorBomb), 0);
  // The counter starts again from nothing, and the empty stock was not touched.
  EXPECT_EQ(LevelBoosters::I->bomb.BombActivationCounter(), 0);

  int hammers = Stock(BoosterType::Hammer);
  // The level that unlocks the hammer gives this one for free.
  Session()->LevelIndex = PuzzleData::I->GetBoosterUnlockLevel(BoosterType::Hammer);
  LevelBoosters::I->SaveBooster(BoosterType::Hammer);
  EXPECT_EQ(Stock(BoosterType::Hammer), hammers);
}

// In a match nothing else keeps them apart.
TEST(Boosters, AFullBombTakesNothingOutOfAnybodysHand) {
  Bed::Start({.scene = "Main"});
  GameData::I->Data.MaxLevelPlayed = 30;
  for (BoosterType type : {BoosterType::Hammer, BoosterType::TNT}) {
    AutoPlayer::StartMatch(1);
    AutoPlayer::WaitForPlay();
    LevelBoosters::I->bomb.isBombUnlocked = true;
    LevelBoosters::I->UseBooster(type);
    // The counter fills while the player has another booster in hand. That one must stay, and the
    // bomb waits until it is put away.
    LevelBoosters::I->bomb.AddBombActivationCounter(1000);
    Bed::Run(1);
    EXPECT_EQ(LevelBoosters::I->currentBoosterType(), type);
    EXPECT_FALSE(Session()->BaseGun->HasBooster());
    LevelBoosters::I->CancelBooster();
    Bed::Until([] { return Session()->BaseGun->HasBooster(); }, 1, "the bomb");
  }
}

TEST(Boosters, ABombThatTheLastShotHasFilledComesAfterTheRevival) {
  Start("Red2 Blue2 Green2 Yellow2 Red2");
  LevelBoosters::I->bomb.isBombUnlocked = true;
  // A level with a limited number of shots and none left, as after the last one.
  Session()->isLimitShoot = true;
  Session()->RemainShoot = 0;
  LevelBoosters::I->bomb.AddBombActivationCounter(1000);
  Bed::Run(1);
  // Without a shot left the full bomb stays out of the gun. The five new shots let it in.
  EXPECT_FALSE(Session()->BaseGun->HasBooster());
  Session()->ContinuePlayWhenOutOfBall(5);
  Bed::Until([] { return Session()->BaseGun->HasBooster(); }, 1, "the bomb");
}

TEST(Boosters, CombosBringOnePowerEachAndMakeRoomForIt) {
  Start("Red2 Blue2 Green2 Yellow2 Red2 Green2");
  SpawnEnergyBooster* powers = SpawnEnergyBooster::I;
  using enum BallStyle;
  // First with three powers unlocked, then without the rocket, with two.
  for (bool rocket : {true, false}) {
    powers->isUnlockedPowerThunder = powers->isUnlockedPowerColours = true;
    powers->isUnlockedPowerRocket = rocket;
    size_t balls = Path()->ballList.size();
    // A shot begins a new round, in which each power may come once more.
    LevelEvents::OnShoot();
    std::vector<BallStyle> came;
    // More combos than powers: the ones left over must add nothing.
    for (int combo = 0; combo < 4; combo++) {
      PathController::OnPathCombo(Path(), Vec3());
      // Remembers new powers in the order in which they appear, which is compared below.
      for (const Ref<BallController>& ball : Path()->ballList)
        if (ball->ball->isPower && !std::ranges::count(came, ball->fixedBallInfo.style)) came.push_back(ball->fixedBallInfo.style);
    }
    EXPECT_EQ(Path()->ballList.size(), balls + (rocket ? 3 : 2));
    // In the second round the powers of the first are still in the chain and would be counted as
    // new, so the order is checked just once.
    if (!rocket) break;
    EXPECT_EQ(came, (std::vector{Thunder, GainRocket, ColoursBall}));
  }
  Bed::Run(1.5);
  for (size_t i = 1; i < Path()->ballList.size(); i++) {
    const BallController *front = Path()->ballList[i - 1], *back = Path()->ballList[i];
    // From here on the balls have not come onto the path yet and keep no distance.
    if (back->distance <= 0) break;
    EXPECT_NEAR(front->distance - back->distance, Session()->ballSize, 0.02f) << i;
  }
}

// A shot that joins has made only a part of its room by then.
TEST(Boosters, APowerThatPushesOnAShotSparesItsMatch) {
  Start("gun:Green speed=5 Red2 Green2 Blue2 Yellow2 Red2");
  AutoPlayer::Fire(3);
  // True while a shot is still pushing into its place in the chain.
  auto joins = [] { return std::ranges::any_of(Path()->ballList, [](const auto& ball) { return ball->isSnapping(); }); };
  Bed::Until(joins, 2, "the shot");
  // A few frames later the shot has a part of its room. This is the moment at which the power must
  // not disturb it.
  Bed::Frames(3);
  SpawnEnergyBooster::I->SpawnBall(Path()->BallAt(7), BallStyle::Thunder);
  Bed::Until([&] { return !joins(); }, 2, "its place");
  // Ten balls, the shot and the power make twelve, and the match of three greens leaves nine.
  EXPECT_EQ(Path()->ballList.size(), 9u);
}

// What comes pushes on those before it.
TEST(Boosters, CombosSpareAHeadInDanger) {
  Start("Red2 Blue2 Green2 Yellow2 Red2 Green2");
  // Takes both greens, the second of which has moved up to index 4. The gap cuts off a head of
  // four balls.
  for (int i = 0; i < 2; i++) Path()->BallAt(4)->DestroyBall({});
  // Puts the line of danger where the head stands, so the front group is in danger.
  Path()->drive.trueDangerLength = Path()->BallAt(0)->distance;
  SpawnEnergyBooster::I->isUnlockedPowerThunder = true;
  // Eight rounds, each with a new shot, give the power many chances to land in the wrong place.
  for (int i = 0; i < 8; i++) {
    LevelEvents::OnShoot();
    PathController::OnPathCombo(Path(), Vec3());
  }
  // A power among the first four would have pushed the head further on.
  for (int i = 0; i < 4; i++) EXPECT_FALSE(Path()->BallAt(i)->ball->isPower) << i;
}

TEST(Boosters, ADrillFollowsItsWayAndPicturesOfBallsFindTheirCounter) {
  Start("Red Blue Green Yellow Red Green Blue");
  const Ref<Object>& original = RollixGlobalConfig::I->rollixObject.GetDeco(AdornmentStyle::Landmine)->prefab;
  auto* drill = GamePoolManager::OtherPool()->Spawn(original.Get())->Get<DrillObject>();
  drill->movePoints.clear();
  // The way leads through the places of the first four balls, which are the ones that must be gone
  // below.
  for (int i : {0, 1, 2, 3}) drill->movePoints.push_back(Path()->BallAt(i)->object->Position());
  size_t balls = Path()->ballList.size();
  // Announces the hammer by hand, which sets the stop that the drill has to lift at its end.
  LevelEvents::OnProcessBooster(BoosterType::Hammer, true);
  EXPECT_TRUE(LevelStop::Any(eStop::Fuse));
  Bed::Run(1.5);
  EXPECT_LE(Path()->ballList.size(), balls - 4);
  EXPECT_FALSE(LevelStop::Any(eStop::Fuse));
  // The next level takes it out of the pool again.
  EXPECT_EQ(GamePoolManager::OtherPool()->Spawn(original.Get())->Get<DrillObject>(), drill);
  // The drill hid its picture when it was done, and must show it again for its next use.
  EXPECT_TRUE(drill->picture->ActiveInTree());

  Object* picture = Object::Create("Icon")->Add<SpriteRenderer>()->object;
  picture->Add<BallCollectFx>();
  auto* icon = GamePoolManager::FxPool()->Spawn(picture)->Get<BallCollectFx>();
  // The icon flies to the object entered for its style, so the entry must be there before SetData.
  Ref<Object> counter = Object::Create("Counter");
  counter->SetPosition({2, 3, 0});
  RollixController::CollectPosDict.Set(BallStyle::Cloud, counter);
  bool there = false;
  icon->SetData(BallStyle::Cloud, 0, {0, 0, 0}, {1, 1, 1}, Do(icon, [&] { there = true; }));
  // The flight takes about a second: the callback has not come after 0.9 and must have come after
  // 1.1.
  Bed::Run(0.9);
  EXPECT_FALSE(there);
  Bed::Run(0.2);
  EXPECT_TRUE(there);
}

// Duels are drawn by chance: the number of this one says nothing.
TEST(Boosters, InADuelThePlayersOwnLevelOpensTheBomb) {
  Start("Red2 Blue2");
  for (int level : {1, 50}) {
    // Set before the match starts, because the start decides whether the bomb is open: closed for
    // level 1, open for 50.
    GameData::I->Data.MaxLevelPlayed = level;
    AutoPlayer::StartMatch(1);
    EXPECT_EQ(LevelBoosters::I->bomb.isBombUnlocked, level == 50);
  }
}
