// ColorBalls.h: balls that count as a colour. They keep the level's tally of colours right.
#pragma once
#include "gameplay/balls/BaseBall.h"

class TextRenderer;

// NormalBall: one of the seven colours.
class NormalBall : public BaseAnimBall {
  FIELDS(NormalBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyColorBall() override;
  void SetBallDragonInGun(BallStyle style);
};

// PvpNormalBall: its two halves lean along the curve.
class PvpNormalBall : public NormalBall {
  FIELDS(PvpNormalBall)
  Ref<Object> spriteGroup1, spriteGroup2;  // toward the head, toward the tail
  float scaleOffset = 0.12f;               // from the ball's middle to that of a half
  float rotateOffset = 180;
  void UpdateRotate(float distance) override;
};

// RandomBall: takes a colour when it is set up. Neighbours with the same tag take the same one.
class RandomBall : public BaseAnimBall {
  FIELDS(RandomBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyColorBall() override;
};

// DiscolourBall: takes another colour after every five seconds of rolling, which it counts down.
class DiscolourBall : public BaseAnimBall {
  FIELDS(DiscolourBall)
  Ref<TextRenderer> text;
  Ref<Object> textGroup;  // stays upright

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void UpdateRotate(float distance) override;
  void ChangeClearStyle(BallStyle style) override;
  void DestroyColorBall() override;
  void RandomColor();
  void SetDragonBallInGun(BallStyle style);
  void OnEnable() override;

 private:
  Routine CRChangeColor();
};

// DiamondBall: never matched; a match of its own colour beside it takes it along.
class DiamondBall : public BaseAnimBall {
  FIELDS(DiamondBall)
  Res<::Sprite> customShadow;
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyColorBall() override;
  void ShowDestroyFX() override {}  // it only rings
};
