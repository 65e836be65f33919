// CrystalBall.h: a ball with a color on each side, toward the head of the chain and toward its rear. A match of that color
// on that side breaks the side. The ball goes with its second side.
#pragma once
#include "level/balls/BaseBall.h"

class CrystalBall : public BaseBall {
  FIELDS(CrystalBall)
  Ref<SpriteRenderer> left, right;  // toward the head, toward the rear
  Ref<SpriteRenderer> bottomLeft, bottomRight;  // what is seen of a side after it has broken

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void DestroyBall(BallStyle shootBallType, bool isHit) override;
  void DestroyColorBall() override;
  // Breaks the side toward the head if it has this color, and the other one otherwise. So if both sides have one color, the
  // side toward the head goes first, wherever the match was.
  void RemoveColor2(int clearStyle);

 private:
  enum eSide : int { Head, Rear };
  static constexpr int BROKEN = -1;

  void ShowSide(eSide side);
  void BreakSide(eSide side);
  int& ColorOf(eSide side);  // a BallStyle, or BROKEN. The holder's record keeps it.
};
