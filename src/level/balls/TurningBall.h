// TurningBall.h: base of the balls with a part that turns all the time, and of which something flies out.
#pragma once
#include "level/balls/BaseBall.h"

class TurningBall : public BaseBall {
  FIELDS(TurningBall)
  Ref<Object> bullet;  // the template of what flies out of the ball
  Ref<Object> rotateTransform, shadowTransform;  // the part that turns, and its shadow
  float rotateSpeed = 100;  // clockwise, in degrees a second

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void Update() override;

 protected:
  void SetTurn(float angle);
};
