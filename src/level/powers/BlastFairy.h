// BlastFairy.h: a fairy in the chain. It is matched like a ball of its color, but doesn't burst with the others: it takes
// off, chooses the ball whose loss helps the player most, flies there and destroys it.
#pragma once
#include "level/balls/BallColors.h"
#include "level/balls/BallTarget.h"
#include "level/balls/BaseBall.h"

class SpriteRenderAnimation;

class BlastFairy : public BaseBall {
  FIELDS(BlastFairy)
  // A fairy's template has a figure, or a body with wings.
  Ref<Skeleton> skeleton;
  Ref<SpriteRenderAnimation> spriteRenderAnimation;  // the wings
  Ref<SpriteRenderer> bodySpriteRenderer;
  float flySpeed = 10;  // units a second
  bool hasRotateWhenMove = false;  // It turns toward its target.

  BallTarget target;  // to which it flies

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void OnEnable() override;
  void OnDisable() override;
  // The ball that it would destroy now. Null if other powers are after all of them. With nothing better to do, a random one.
  BallController* GetTarget() const;

 private:
  static void ChooseColor(PathController* path, FixedBallInfo& data);
  void TakeColor(BallStyle color);
  Routine CRActive(bool isBot);
  void TakeOff();
  Routine CRMove(bool isBot);
  void Strike(bool isBot);
  void ReleaseTarget();
  void Burst();
  void OnPreWin();

  BallStyle ownerClearType = NO_BALL;  // its color, also after it has left its holder
  bool isLive = false;  // It still waits in the chain.
  bool isMoving = false;  // It has taken off, and hasn't arrived yet.
  bool hasActive = false;  // It was lifted above the chains, and must be lowered before it is used again.
  float disableTime = 0;  // when it went to its pool, in seconds
  RoutineHandle action;
};
