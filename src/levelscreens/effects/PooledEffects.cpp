// PooledEffects.cpp: effects appear, and go back to their pool.
#include "levelscreens/effects/PooledEffects.h"

#include "engine/render/ParticleSystem.h"
#include "level/effects/GamePool.h"
#include "level/session/CoreGame.h"

// Each effect waits in a routine and then hands its object to a pool. AutoDeSpawnEffect starts
// that whenever it is enabled, CollectItemEffect only in RunAnimationShow.
FIELDS_OF(AutoDeSpawnEffect, LiveTime)
FIELDS_OF(BallExplosiveEffect, Particles)
FIELDS_OF(CollectItemEffect, effectAnimation)
FIELDS_OF(InstantShowdowEffect, iconSpriteRenders)

const std::array<Color, 6> BallExplosiveEffect::MatchColors = {{
    {228 / 255.0f, 0, 12 / 255.0f, 1},
    {85 / 255.0f, 229 / 255.0f, 12 / 255.0f, 1},
    {0.0859f, 0.0859f, 0.941f, 1},
    {254 / 255.0f, 150 / 255.0f, 34 / 255.0f, 1},
    {250 / 255.0f, 0, 172 / 255.0f, 1},
    {0, 185 / 255.0f, 207 / 255.0f, 1},
}};

Routine AutoDeSpawnEffect::CRDespawn() {
  co_await Seconds(LiveTime);
  // The pool may have gone during the wait.
  if (GamePool::effectPool) GamePool::effectPool->Despawn(object);
}

void BallExplosiveEffect::SetData(Color color) {
  // A pooled object may still have the scale of its last use.
  object->SetLocalScale(1);
  for (const Ref<ParticleSystem>& particles : Particles) particles->startColor = color;
}

void CollectItemEffect::RunAnimationShow() {
  effectAnimation->Play("EventRush_Show", true);
  StartRoutine(CRDespawn());
}

// Starts no despawn, but doesn't stop one that RunAnimationShow has begun either.
void CollectItemEffect::RunAnimationIdle() { effectAnimation->Play("EventRush_Idle", true); }

Routine CollectItemEffect::CRDespawn() {
  constexpr float SECONDS_OF_CLIP = 1.1f;
  co_await Seconds(SECONDS_OF_CLIP);
  // Checked after the wait, since the manager may have gone by then.
  if (GamePoolManager::IsInstanceValid()) GamePoolManager::FxPool()->Despawn(object);
}

void InstantShowdowEffect::UpdateIconImage(const Res<Sprite>& spriteIcon) {
  // Without a sprite the icons keep the picture they had, perhaps from an earlier use.
  if (!spriteIcon) return;
  for (const Ref<SpriteRenderer>& icon : iconSpriteRenders) icon->sprite = spriteIcon;
}
