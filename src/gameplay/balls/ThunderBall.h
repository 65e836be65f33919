// ThunderBall.h: sends a bolt into the middle of a group of balls, and takes them all.
#pragma once
#include "gameplay/balls/BaseBall.h"
#include "gameplay/chain/BallTarget.h"

class ParticleSystem;

// PowerupLighting: the bolt. It follows its target.
class PowerupLighting : public Component {
  FIELDS(PowerupLighting)
  float flySpeed = 7;       // units a second
  float rotateOffset = 90;  // from its way to its picture
  float rotateSpeed = 2;    // degrees that it turns at the start, at most
  std::vector<Ref<ParticleSystem>> particles;

  // From the pool, and on its way until it is there.
  static RoutineHandle Launch(const Ref<Object>& prefab, Vec3 from, BallTarget target, bool isBot);
  void ClearParticles();

 private:
  Routine CRActive(BallTarget target, bool isBot);
};

class ThunderBall : public BaseBall {
  FIELDS(ThunderBall)
  int targetPowerRate = 10;         // percent of strikes that prefer a power ball
  Ref<Object> bulletPrefab;
  float delayCombo = 0.15f;         // seconds between the strikes of one that was split
  float comboSpawnDistance = 0.5f;  // that its three parts move out

  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;

  // What a strike has to know: the ball is back in its pool by then.
  struct Strike {
    Vec3 from;
    Ref<PathController> path;
    Ref<BallController> holder;
    Ref<Object> bullet;
    int targetPowerRate;
    bool isBot, isHit;
  };

 private:
  void RunGainRocketCombo2(const Strike& strike);
  static Routine DelayActiveThunder(Ref<Object> part, Strike strike, float angle, float distance, float interval);
  static Routine ActiveThunderBall(Strike strike);
};
