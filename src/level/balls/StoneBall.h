// StoneBall.h: a stone in the chain. It matches with nothing, and powers don't harm it. When it leads the chain, it rolls to
// the hole by itself: see RollingStones.
#pragma once
#include "level/balls/BaseAnimBall.h"

class CircleCollider;

class StoneBall : public BaseAnimBall {
  FIELDS(StoneBall)
  Ref<CircleCollider> collider2D;  // Switched on while the stone rolls by itself, to notice the chain's head.

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void ShowDestroyFX() override;
  void ChangeToRunState();  // It begins to roll by itself.
  void PlaySound();
  void PlayEnterHoleSound();
  void StopSound();
  void OnTriggerEnter(Collider* other) override;
  void OnDisable() override;

 private:
  bool isSounding = false;
  static inline int soundingStones = 0;  // All stones share one sound, which ends with the last of them.
  static inline float lastFxTime = -1000;
};
