// PowerupLighting.cpp: how a bolt swells, sets out and arrives.
#include "level/powers/PowerupLighting.h"

#include "engine/render/ParticleSystem.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallController.h"
#include "level/balls/BaseBall.h"
#include "level/effects/CoreGameSound.h"
#include "level/powers/FlyTo.h"
#include "level/session/CoreGame.h"

// Launch takes a bolt from the pool and runs CRActive on it, which pulses, turns the bolt once and
// then steps it by FlyTo until it arrives. The bolt returns itself to the pool, so callers wait on
// the routine's handle.
FIELDS_OF(PowerupLighting, flySpeed, rotateOffset, rotateSpeed, particles)

void PowerupLighting::ClearParticles() {
  for (const Ref<ParticleSystem>& each : particles) {
    each->Clear(eReach::Alone);
    each->Play(eReach::Alone);
  }
}

RoutineHandle PowerupLighting::Launch(const Ref<Object>& prefab, Vec3 from, BallTarget target, bool isBot) {
  auto* bolt = GamePoolManager::BallPool()->Spawn(prefab, from)->Get<PowerupLighting>();
  return bolt->StartRoutine(bolt->CRActive(target, isBot));
}

Routine PowerupLighting::CRActive(BallTarget target, bool isBot) {
  // The bolt swells and shrinks on the spot. It begins to swell again as it sets out, and shrinks on its way.
  constexpr float SECONDS_OF_PULSE = 1 / 6.0f;
  ClearParticles();
  Tweens::Kill(object);
  object->SetLocalScale(1.0f);
  Tweens::Scale(object, 2, SECONDS_OF_PULSE).SetLoops(3, eLoopType::Yoyo);
  // Waits for two of the three loops, a third of a second: up to double size and back.
  co_await Seconds(2 * SECONDS_OF_PULSE);
  Tweens::Scale(object, 1, 1).SetEase(eEase::OutQuad);
  co_await NextFrame();

  const float wantedAngle = AngleOf(Vec2(target.Place()) - Vec2(object->Position())) + rotateOffset;
  const float turn = DeltaAngle(object->Angle(), wantedAngle);
  // This happens once: if 30 degrees are missing and rotateSpeed is 2, it turns by 2.
  object->SetAngle(object->Angle() + Clamp(turn, -rotateSpeed, rotateSpeed));
  bool hasArrived = false;
  while (!hasArrived) {
    co_await NextFrame();
    // The place is asked for in each frame, so the bolt follows a moving ball.
    hasArrived = FlyTo(object, target.Place(), flySpeed);
  }
  // The shrinking takes a second, and a short flight ends before that.
  Tweens::Kill(object);
  CoreGameSound::FromAfar(isBot)->PlayMatch(0);
  if (BallController* ball = target.Ball()) ball->isTargeted = false;
  GamePoolManager::BallPool()->Despawn(object);
}
