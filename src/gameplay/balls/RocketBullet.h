// RocketBullet.h: flies straight up its own axis, faster and faster, and destroys every ball that it touches, but no stones.
#pragma once
#include "engine/animation/Ease.h"
#include "gameplay/balls/BaseBall.h"

class Collider;
class ParticleSystem;

class RocketBullet : public Component {
  FIELDS(RocketBullet)
  float moveSpeed = 11;  // units a second, at the end of the ease
  eEase speedEasing = eEase::InQuad;
  float totalEaseTime = 1;
  std::vector<Ref<ParticleSystem>> particleSystems;

  // From the pool, turned to this angle and on its way.
  static RocketBullet* Launch(const Ref<Object>& prefab, Vec3 place, float angle, bool isBot, bool isHit);
  void SetUp(bool isHit);
  void Active();
  void Pause();

  void OnEnable() override;
  void OnDisable() override { acting = {}; }
  void Update() override;
  void OnTriggerEnter(Collider* other) override;

 private:
  bool isBot = false, isHit = false, isPause = false;
  float easeTime = 0;
  SpecialAction acting;
};
