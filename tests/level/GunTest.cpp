// What touches do to the gun.
#include <gtest/gtest.h>

#include "level/guns/BaseGun.h"
#include "level/session/RollixController.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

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
  Bed::Run(0.2);
  EXPECT_TRUE(swaps());
  Bed::Tap(Vec2(540, 1500));
  EXPECT_TRUE(swaps()) << "who has shot means another swap, however quick he is";
}
