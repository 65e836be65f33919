// BaseObstacle.h: covers that lie on balls: vines, chains, ice and snow. A hit breaks the cover, or one of its layers, and
// spares the ball.
#pragma once
#include "engine/animation/Skeleton.h"
#include "level/balls/BallController.h"

class AdornmentSnowMan;

class BaseObstacle : public Component {
  FIELDS(BaseObstacle)
  Ref<Object> destroyFx;
  bool canMatch = false;  // The covered ball can be a part of a match.
  bool isBreakOnHit = false;  // A shot that touches the ball breaks the cover.
  bool isBreakOnSnap = false;  // A shot that takes its place beside the ball breaks the cover.
  Ref<BallController> owner;  // the covered ball

  virtual void SetData(BallController* ball) { owner = ball; }  // covers a ball
  virtual void DestroyObstacle() {}  // breaks the cover, or one of its layers

  // ---- Shots. The cover itself decides whether they break it, or one of its layers
  void Touch(const BallController& shot);  // The shot has hit the covered ball.
  bool SettleBeside(BallController& shot);  // The shot has taken its place beside that ball. True if it breaks the cover.

 protected:
  virtual bool IsBrokenBy(const BallController& shot) const { return true; }
  void ShowDestroyFX();
  // The cover is gone, and goes back to its pool. If the ball is made anew, as in another color, it has no cover either.
  void LeaveBall();
};

// ChainObstacle: a chain or a vine of one or two layers. Each hit breaks one layer.
class ChainObstacle : public BaseObstacle {
  FIELDS(ChainObstacle)
  Ref<Object> one, two;  // the pictures of the layers
  std::string sound = "Match_chains";

  void SetData(BallController* ball) override;
  void DestroyObstacle() override;
};

// IceObstacle: a shot breaks it only if it has the ball's color.
class IceObstacle : public BaseObstacle {
  FIELDS(IceObstacle)
  void DestroyObstacle() override;

 protected:
  bool IsBrokenBy(const BallController& shot) const override;
};

// SnowObstacle: on levels with snowmen, its pieces fly there when it breaks, and the snowmen grow.
class SnowObstacle : public BaseObstacle {
  FIELDS(SnowObstacle)
  Ref<Object> snowFly;  // the template of a piece
  Ref<Skeleton> skeleton;

  void DestroyObstacle() override;
  void ReplayAnim();

 private:
  void ThrowSnow();
  Object* SpawnPiece(bool isLarge, Vec2 target) const;
  static void FlyToSnowman(Object* piece, const Ref<AdornmentSnowMan>& snowman);
};
