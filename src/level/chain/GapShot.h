// GapShot.h: the reward for a match behind a gap. A shot flies between two groups of a chain, and makes its match farther
// away. Each path keeps one of these objects, which remembers the gap that the last shot has flown through.
#pragma once
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

class BallController;

class GapShot {
 public:
  // To be called while a shot flies. If it is heading through a gap, the path of that gap remembers it.
  static void Detect(const BallController& shot);

  // The ball is at one of the two ends of the gap.
  bool IsBeside(const BallController* ball) const { return ball && (ball == oneSide.Get() || ball == otherSide.Get()); }
  // The shot has made a match, and lies where it has landed. If it came through the gap, that is rewarded, but only once.
  void Reward(const BallController& shot);
  void Forget() { *this = {}; }

 private:
  static bool DetectBeside(const BallController& shot, const BallController& chainBall);

  Ref<BallController> oneSide, otherSide;
  Vec2 middle;  // of the gap
};
