// ColorBalls.h: balls that have a color. Their templates say so with `colorBall`, and LevelColors counts how many balls of
// each color the level has.
#pragma once
#include "level/balls/BaseAnimBall.h"

class TextRenderer;

// NormalBall: a plain ball.
class NormalBall : public BaseAnimBall {
  FIELDS(NormalBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
};

// PvpNormalBall: a plain ball in a match. It consists of two halves, and each turns with the path where it is.
class PvpNormalBall : public NormalBall {
  FIELDS(PvpNormalBall)
  Ref<Object> spriteGroup1, spriteGroup2;  // toward the head of the chain, toward its rear
  float scaleOffset = 0.12f;  // the distance between the middle of the ball and that of a half
  float rotateOffset = 180;  // degrees between the path's direction and how the halves are turned
  void UpdateRotate(float distance) override;
};

// RandomBall: chooses its color when it comes into the level. `clearStyle` of its record is a tag: neighbors with the same
// tag get the same color. Fairies do the same (BlastFairy.h).
class RandomBall : public BaseAnimBall {
  FIELDS(RandomBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  static BallStyle ColorForTag(PathController& path, BallStyle tag);  // for the next ball or fairy that comes onto the path
};

// DiscolourBall: takes another color every five seconds. It shows a countdown, which stands still while the chains do.
class DiscolourBall : public BaseAnimBall {
  FIELDS(DiscolourBall)
  Ref<TextRenderer> text;  // the countdown
  Ref<Object> textGroup;  // the part that stays upright

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void UpdateRotate(float distance) override;
  void ChangeClearStyle(BallStyle style) override;
  void DestroyColorBall() override;
  void RandomColor();  // It takes a random other color.
  void OnEnable() override;

 private:
  void TakeColor(BallStyle color);
  Routine CRChangeColor();
};

// DiamondBall: can't be matched. A match of its color beside it destroys it.
class DiamondBall : public BaseAnimBall {
  FIELDS(DiamondBall)
  Res<::Sprite> customShadow;
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyColorBall() override;
  void ShowDestroyFX() override {}  // It goes with a sound only.
};
