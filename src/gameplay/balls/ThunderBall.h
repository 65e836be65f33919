// ThunderBall.h: a ball that sends a bolt to a group of balls of one color. When the bolt arrives, the whole group bursts. If
// a shot makes two thunder balls meet, or a thunder and a rocket ball, three bolts strike one after another.
#pragma once
#include "gameplay/balls/BaseBall.h"
#include "gameplay/chain/BallTarget.h"

class ParticleSystem;

// PowerupLighting: the bolt. It follows the ball that it flies to.
class PowerupLighting : public Component {
  FIELDS(PowerupLighting)
  float flySpeed = 7;  // units a second
  float rotateOffset = 90;  // degrees between its direction and how its picture is turned
  float rotateSpeed = 2;  // by how many degrees it turns toward its target at the start, at most
  std::vector<Ref<ParticleSystem>> particles;

  // Takes a bolt from the pool and lets it fly. The routine ends when the bolt arrives. It only flies: the caller destroys
  // the balls.
  static RoutineHandle Launch(const Ref<Object>& prefab, Vec3 from, BallTarget target, bool isBot);
  void ClearParticles();  // A pooled bolt still has those of its last flight.

 private:
  Routine CRActive(BallTarget target, bool isBot);
};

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
