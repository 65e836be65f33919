// HoneycombBall.h: a honeycomb. If a shot hits it, a bee flies out and stuns the gun. Matches and powers make it fall down
// without harm.
#pragma once
#include "level/balls/BaseBall.h"

class HoneycombBall : public BaseBall {
  FIELDS(HoneycombBall)
  Ref<Object> hitFx, bee;
  Ref<SpriteRenderer> renderer;

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void Drop();  // It falls, fades and goes back to its pool.

 private:
  Routine CRDrop();
  void SendBee();
};
