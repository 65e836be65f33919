// BaseObstacle.h: covers on balls: vines, chains, ice and snow. A cover takes a hit in its ball's place.
#pragma once
#include "engine/animation/Skeleton.h"
#include "gameplay/chain/BallController.h"

class BaseObstacle : public Component {
  FIELDS(BaseObstacle)
  Ref<Object> destroyFx;
  bool canMatch = false;       // else a run of balls ends before it
  bool isBreakOnHit = false;   // by the shot that touches its ball
  bool isBreakOnSnap = false;  // by a ball that settles beside it
  Ref<BallController> owner;

  virtual void SetData(BallController* ball) { owner = ball; }
  virtual void DestroyObstacle() {}

 protected:
  void ShowDestroyFX();
  void LeaveBall();  // back to the pool; the record keeps the cover's type
};

// ChainObstacle: of one or two layers, and one goes with each break. Serves vines as well.
class ChainObstacle : public BaseObstacle {
  FIELDS(ChainObstacle)
  Ref<Object> one, two;
  std::string sound = "Match_chains";

  void SetData(BallController* ball) override;
  void DestroyObstacle() override;
};

// IceObstacle: a shot breaks it only in the ball's own colour.
class IceObstacle : public BaseObstacle {
  FIELDS(IceObstacle)
  void DestroyObstacle() override;
};

// SnowObstacle: flies to the snowmen of a level that has some.
class SnowObstacle : public BaseObstacle {
  FIELDS(SnowObstacle)
  Ref<Object> snowFly;
  Ref<Skeleton> skeleton;

  void DestroyObstacle() override;
  void ReplayAnim();

 private:
  void ThrowSnow();
};
