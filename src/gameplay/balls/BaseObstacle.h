// BaseObstacle.h: a cover on a ball: a chain, ice, snow, a vine. It takes hits in the ball's place.
#pragma once
#include "engine/scene/Component.h"

class BallController;

class BaseObstacle : public Component {
  FIELDS(BaseObstacle)
  bool canMatch = false;
  bool isBreakOnHit = false;   // by the shot that touches its ball
  bool isBreakOnSnap = false;  // by a ball that settles beside it
  Ref<BallController> owner;

  virtual void SetData(BallController* ball) { owner = ball; }
  virtual void DestroyObstacle();
};
