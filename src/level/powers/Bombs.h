// Bombs.h: balls that destroy all others around them. None of them harms stones, nor balls that have only just left the
// start of their path.
#pragma once
#include "level/balls/BaseBall.h"

// Raised when one of the player's bombs has gone off: from the gun, in the chain, or as a token on a ball. Not in the
// closing show.
inline constinit Event<> OnBombBurst;

// BombBall: a bomb from the gun. It bursts where it hits.
class BombBall : public BaseBall {
  FIELDS(BombBall)
  float radius = 1.3f;

  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
};

// GainBombBall: a bomb in the chain.
class GainBombBall : public BaseBall {
  FIELDS(GainBombBall)
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  // The blast, at any place. `owner` is the ball that sets it off: it is spared, since it goes by itself.
  static void Active(Vec3 place, BallController* owner, bool isBot);
};
