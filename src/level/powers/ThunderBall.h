// ThunderBall.h: a ball that sends a bolt to a group of balls of one color. When the bolt arrives, the whole group bursts.
// If a shot makes two thunder balls meet, or a thunder and a rocket ball, three bolts strike one after another.
//
// ThunderTargets.h says which balls a bolt strikes, and PowerupLighting.h how it flies.
#pragma once
#include "level/balls/BaseBall.h"

class ThunderBall : public BaseBall {
  FIELDS(ThunderBall)
  int targetPowerRate = 10;  // how many percent of the bolts fly to another power ball, if there is one
  Ref<Object> bulletPrefab;  // the template of the bolt
  float delayCombo = 0.15f;  // seconds between three bolts
  float comboSpawnDistance = 0.5f;  // how far the three bolts start from the ball's place

  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;

  // All that a bolt's routine has to know of the ball, which is back in its pool by then.
  struct Strike {
    Vec3 from;
    Ref<PathController> path;
    Ref<BallController> holder;
    Ref<Object> bullet;
    int targetPowerRate;
    bool isBot, isHit;
  };

 private:
  void RunGainRocketCombo2(const Strike& strike);  // three bolts
  static Routine DelayActiveThunder(Ref<Object> part, Strike strike, float angle, float distance, float interval);
  static Routine ActiveThunderBall(Strike strike);  // one bolt
};
