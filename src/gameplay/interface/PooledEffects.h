// PooledEffects.h: effects that go back to their pool by themselves.
#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/render/SpriteRenderer.h"

class ParticleSystem;

class AutoDeSpawnEffect : public Component {
  FIELDS(AutoDeSpawnEffect)
  float LiveTime = 1;  // each time that it is switched on

  void OnEnable() override { StartRoutine(CRDespawn()); }

 private:
  Routine CRDespawn();
};

// BallExplosiveEffect: a burst in the colour of a ball.
class BallExplosiveEffect : public AutoDeSpawnEffect {
  FIELDS(BallExplosiveEffect)
  std::vector<Ref<ParticleSystem>> Particles;
  static const std::array<Color, 6> MatchColors;

  void SetData(Color color);
  void SetData(int colorIndex) { SetData(MatchColors.at(size_t(colorIndex))); }
};

// CollectItemEffect: something that was collected shows itself.
class CollectItemEffect : public Component {
  FIELDS(CollectItemEffect)
  Ref<ClipPlayer> effectAnimation;

  void RunAnimationShow();
  void RunAnimationIdle();

 private:
  Routine CRDespawn();
};

class InstantShowdowEffect : public CollectItemEffect {
  FIELDS(InstantShowdowEffect)
  std::vector<Ref<SpriteRenderer>> iconSpriteRenders;

  void UpdateIconImage(const Res<Sprite>& spriteIcon);
};
