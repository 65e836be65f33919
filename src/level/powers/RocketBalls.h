// RocketBalls.h: balls in the chain that send out rockets. RocketBullet.h is such a rocket.
#pragma once
#include "engine/animation/Curve.h"
#include "level/balls/BallTarget.h"
#include "level/balls/TurningBall.h"

// GainRocketBall: two rockets fly out of it, in opposite directions. There are four if another rocket ball sets it off. With
// a thunder ball it makes a ComboBoomerangRocket.
class GainRocketBall : public TurningBall {
  FIELDS(GainRocketBall)
  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;

 private:
  static Routine CRTwoRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot, bool isHit);
  static Routine CRFourRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot);
};

// ComboBoomerangRocket: flies in a curve to a ball of the chain, and there becomes four rockets.
class ComboBoomerangRocket : public Component {
  FIELDS(ComboBoomerangRocket)
  Ref<Object> root;
  Ref<Object> bullet;  // the template of a rocket
  Curve curveX, curveY;  // how much of the way is done, to the side and up, from 0 to 1
  float duration = 1;  // of the flight, in seconds

  // Starts the flight. `startAngle` turns the four rockets.
  void SetData(Vec3 pos, float startAngle, bool isBot);
  void Explosive();  // It becomes the four rockets.
  void Update() override;
  void OnDisable() override { acting = {}; }

 private:
  BallController* FindTarget() const;

  BallTarget target;
  Vec3 startPosition;
  float elapsedTime = 0, startAngle = 0;
  bool isBot = false;
  SpecialAction acting;  // The level waits for it with its result.
};
