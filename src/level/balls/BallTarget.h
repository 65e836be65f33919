// BallTarget.h: a ball that something flies to. It may burst meanwhile, and its holder (BallController) may then carry
// another ball. This object notices that: the ball is gone, and its last place remains.
#pragma once
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

class BallController;

class BallTarget {
 public:
  BallTarget() = default;
  BallTarget(BallController* ball);
  BallController* Ball() const;  // null when it has left its chain
  Vec3 Place();                  // where it is, or was last

 private:
  Ref<BallController> holder;
  int life = 0;
  Vec3 lastPlace;
};
