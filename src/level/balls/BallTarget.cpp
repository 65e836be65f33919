// BallTarget.cpp: notices when a holder carries another ball than before.
#include "level/balls/BallTarget.h"

#include "level/balls/BallController.h"

// The target notes the holder's `life`, which SetData raises for each new ball, so Ball gives null
// once the holder is used again. Place updates the position only while Ball finds the ball, so
// what remains is the position at the last such call.
BallTarget::BallTarget(BallController* ball) : holder(ball), life(ball ? ball->life : 0) { Place(); }

BallController* BallTarget::Ball() const {
  bool isThere = holder && holder->life == life && holder->ActiveInTree() && holder->PathController && holder->IndexOnPath >= 0;
  return isThere ? holder.Get() : nullptr;
}

Vec3 BallTarget::Place() {
  if (const BallController* ball = Ball()) lastPlace = ball->object->Position();
  return lastPlace;
}
