// BallTarget.h: a ball that something flies to. Its holder may begin a new life meanwhile, in a gun or in another chain: then the
// ball is gone, and its last place remains.
#pragma once
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

class BallController;

class BallTarget {
 public:
  BallTarget() = default;
  BallTarget(BallController* ball);
  // None once it has left its chain.
  BallController* Ball() const;
  Vec3 Place();

 private:
  Ref<BallController> holder;
  int life = 0;
  Vec3 lastPlace;
};
