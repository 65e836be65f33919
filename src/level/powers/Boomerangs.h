// Boomerangs.h: a ball in the chain that throws boomerangs, and the boomerang.
#pragma once
#include "level/balls/TurningBall.h"

class ParticleSystem;
class TrailRenderer;

// BoomerangBall: throws boomerangs to all sides.
class BoomerangBall : public TurningBall {
  FIELDS(BoomerangBall)
  int amount = 3;

  void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) override;
  void ActiveBoomerang();
};

// BoomerangBullet: flies in a wide arc out of the level, and destroys one ball after the other on its way.
class BoomerangBullet : public Component {
  FIELDS(BoomerangBullet)
  float startScale = 1, endScale = 1.5f, scaleDuration = 0.1f;
  float moveSpeed = 2;  // units a second
  float steeingSpeed = 1;  // how fast it changes its direction, in degrees a second
  float rotateSpeed = 1000;  // how fast it is seen to spin, in degrees a second
  Ref<Object> rotate;  // the part that spins
  float delayHit = 0.1f;  // seconds between two balls that it destroys
  bool isOnlyDelayHitBoomerang = false;  // It needs these seconds only after a thunder ball.
  std::vector<Ref<TrailRenderer>> trails;
  std::vector<Ref<ParticleSystem>> particleSystems;
  float angle = 0;  // its direction
  bool isBot = false;

  void ResetTrailsAndParticles();  // A pooled one still has those of its last flight.
  void OnEnable() override;
  void OnDisable() override { acting = {}; }
  void Update() override;
  void OnTriggerEnter(Collider* other) override;

 private:
  void HitBall(BallController* ball);
  void BeginHitDelay();
  bool WillBeSeen() const;

  bool canHit = false;
  float timeTillNextHit = 0;
  SpecialAction acting;  // The level waits for it with its result, until it has left the screen for good.
};
