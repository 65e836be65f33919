// PooledEffects.h: effects that go back to their pool by themselves, some seconds after they have appeared.
#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/render/SpriteRenderer.h"

class ParticleSystem;

class AutoDeSpawnEffect : public Component {
  FIELDS(AutoDeSpawnEffect)
  float LiveTime = 1;  // seconds

  void OnEnable() override { StartRoutine(CRDespawn()); }

 private:
  Routine CRDespawn();
};

// BallExplosiveEffect: a burst in the color of a ball.
class BallExplosiveEffect : public AutoDeSpawnEffect {
  FIELDS(BallExplosiveEffect)
  std::vector<Ref<ParticleSystem>> Particles;
  static const std::array<Color, 6> MatchColors;

  void SetData(Color color);
  void SetData(int colorIndex) { SetData(MatchColors.at(size_t(colorIndex))); }
};

// CollectItemEffect: shows something that the player has collected.
class CollectItemEffect : public Component {
  FIELDS(CollectItemEffect)
  Ref<ClipPlayer> effectAnimation;

  void RunAnimationShow();  // appears, and goes back to the pool
  void RunAnimationIdle();  // stays

 private:
  Routine CRDespawn();
};

// InstantShowdowEffect: the same with another picture each time.
class InstantShowdowEffect : public CollectItemEffect {
  FIELDS(InstantShowdowEffect)
  std::vector<Ref<SpriteRenderer>> iconSpriteRenders;

  void UpdateIconImage(const Res<Sprite>& spriteIcon);
};
