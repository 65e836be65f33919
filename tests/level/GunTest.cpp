// What touches do to the gun.
#include <gtest/gtest.h>

#include "level/guns/BaseGun.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

// Taps the gun's place and tells whether another ball is in front afterwards, so each call of
// swaps() is itself a touch.
TEST(Gun, ASecondTouchDoesNotSwapBack) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartTrial("Red2 Blue2 Green2 Yellow2 Red2 gun:Red:Blue:Green:Yellow");
  AutoPlayer::WaitForPlay();
  const BaseGun& gun = *Session()->BaseGun;
  Vec2 place = Bed::PlaceOf(gun.object);
  auto swaps = [&] {
    const BallController* front = gun.GetCurrentBall();
    Bed::Tap(place);
    return gun.GetCurrentBall() != front;
  };
  EXPECT_TRUE(swaps());
  Bed::Run(0.3);
  EXPECT_FALSE(swaps());
  // Now about 0.5 s have passed since the swap, but only 0.2 s since the refused touch, so a
  // refusal must not start the wait anew.
  Bed::Run(0.2);
  EXPECT_TRUE(swaps());
  Bed::Tap(Vec2(540, 1500));
  EXPECT_TRUE(swaps()) << "who has shot means another swap, however quick he is";
}

// Otherwise the path would forget that the first shot flies through a gap.
TEST(Gun, ATapThatItRefusesIsNoShot) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartTrial("Red2 Blue2 Green2 Yellow2 Red2");
  AutoPlayer::WaitForPlay();
  // Static, so the listener needs no capture and never refers to a dead local.
  static int shots = 0;
  LevelEvents::OnShoot.Add([] { shots++; });
  for (int tap = 0; tap < 2; tap++) Bed::Tap(Vec2(540, 1500));
  EXPECT_EQ(shots, 1);
}
