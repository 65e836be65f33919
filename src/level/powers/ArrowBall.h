// ArrowBall.h: an arrow from the gun. It destroys the first ball that it meets, unless a wall is in the way.
#pragma once
#include "level/balls/BaseBall.h"

class ArrowBall : public BaseBall {
  FIELDS(ArrowBall)
  float radius = 1;  // how far ahead it looks for that ball
  Ref<Object> effectTrail;  // seen while it flies

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void Shoot() override;

 private:
  BallController* FindTarget() const;
  void Strike(BallController* ball);
};
