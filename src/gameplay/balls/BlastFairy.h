// BlastFairy.h: matched like a ball of its colour, but it doesn't burst with them: it takes off, picks the ball that helps
// most, and destroys it.
#pragma once
#include "gameplay/balls/BallColors.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/chain/BallTarget.h"

class SpriteRenderAnimation;

class BlastFairy : public BaseBall {
  FIELDS(BlastFairy)
  Ref<Skeleton> skeleton;                              // its moves; its looks too, if it has skins by colour
  Ref<SpriteRenderAnimation> spriteRenderAnimation;   // its wings
  Ref<SpriteRenderer> bodySpriteRenderer;
  float flySpeed = 10;
  bool hasRotateWhenMove = false;

  BallTarget target;                                   // while it flies

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void DestroyColorBall() override;
  void OnEnable() override;
  void OnDisable() override;
  // By a fixed order of wishes; none when every ball is taken.
  BallController* GetTarget() const;

 private:
  Routine CRActive(bool isBot);
  Routine CRMove(bool isBot);
  void Strike(bool isBot);
  void Burst();
  void OnPreWin();
  void TakeColor(BallStyle color);

  BallStyle ownerClearType = NO_BALL;
  bool isMoving = false, isLive = false, hasActive = false;
  float disableTime = 0;
  RoutineHandle action;
};
