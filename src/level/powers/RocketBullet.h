// RocketBullet.h: a rocket, which rocket balls send out. It flies straight on, faster and faster, and destroys every ball
// that it touches, except stones.
#pragma once
#include "engine/tweens/Ease.h"
#include "level/balls/BaseBall.h"

class Collider;
class ParticleSystem;

class RocketBullet : public Component {
  FIELDS(RocketBullet)
  float moveSpeed = 11;  // The rocket reaches this speed after `totalEaseTime`: units a second, and seconds.
  eEase speedEasing = eEase::InQuad;
  float totalEaseTime = 1;
  std::vector<Ref<ParticleSystem>> particleSystems;

  // Takes a rocket from the pool, and starts it in this direction. `isBot`: the computer gets the credit. `isHit` is passed
  // on to the balls that it destroys: see Blow.
  static RocketBullet* Launch(const Ref<Object>& prefab, Vec3 place, float angle, bool isBot, bool isHit);
  void SetUp(bool isHit);
  void Pause();  // It waits, and touches nothing.
  void Active();  // It flies from now on, slowly at first.

  void OnEnable() override;
  void OnDisable() override { acting = {}; }
  void Update() override;
  void OnTriggerEnter(Collider* other) override;

 private:
  void HitBall(BallController* ball);

  bool isBot = false, isHit = false, isPause = false;
  float easeTime = 0;  // seconds since its start
  SpecialAction acting;  // The level waits for it with its result, until it has left the screen.
};
