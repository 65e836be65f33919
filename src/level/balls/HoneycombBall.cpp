// HoneycombBall.cpp: a bee flies to the gun, or the honeycomb falls down.
#include "level/balls/HoneycombBall.h"

#include "engine/core/Random.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// Decides how a honeycomb goes. A direct hit that no power has caused sends a bee to the gun; in
// other cases a second honeycomb falls from the same place. Both go on without this object: the
// bee flies on a tween of the session, and the falling copy moves, fades and gives itself back to
// the pool.
FIELDS_OF(HoneycombBall, Optional(hitFx), Optional(bee), renderer)

void HoneycombBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  // An object from the pool may have fallen before. Its old routine or fade must not go on, and
  // its color may still be transparent.
  StopAllRoutines();
  Tweens::Kill(renderer.Get());
  renderer->color = Color();
}

void HoneycombBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  const BallStyle cause = origin.style;
  // These styles are sorted out even when isHit is true: a hit by a Bomb makes the honeycomb fall
  // and sends no bee.
  const bool isCausedByPower = cause == BallStyle::GainBomb || cause == BallStyle::GainRocket || cause == BallStyle::Bomb ||
                               cause == BallStyle::Bommerang;
  if (isHit && !isCausedByPower) {
    CoreGameSoundExt::PlaySound("HoneycombHit");
    if (hitFx) SpawnFx(hitFx);
    SendBee();
    return;
  }
  CoreGameSoundExt::PlaySoundOne("Match_honeycomb");
  // This object goes back to its pool now, so another honeycomb falls in its place.
  Object* original = RollixGlobalConfig::I->rollixObject.boneycombBall;
  Object* falling = GamePoolManager::BallPool()->Spawn(original, object->Position(), object->Angle());
  // Only Drop is called on the copy here, not SetData, so Drop resets the color itself and uses
  // neither owner nor path.
  falling->Get<HoneycombBall>()->Drop();
}

void HoneycombBall::SendBee() {
  constexpr float SECONDS_OF_FLIGHT = 0.5f;
  Ref<BaseGun> gun = Session()->BaseGun;
  if (!bee || !gun) return;
  Object* flying = GamePoolManager::SpawnFx(bee, object->Position());
  const Vec3 start = flying->Position();
  // The side is chosen once, at the start, and the bee keeps it even if the gun crosses over.
  const bool isGunOnLeft = gun->object->Position().x < start.x;
  flying->SetLocalScale({isGunOnLeft ? -1.0f : 1.0f, 1, 1});
  // The gun may move meanwhile, so the bee follows it. The tween belongs to the session's object, and so it ends with the
  // level.
  auto fly = [gun, start, bee = Ref<Object>(flying)](float part) {
    // After 0.25 of the 0.5 seconds part is 0.5, and the bee is halfway between its start and the
    // gun's present place.
    if (gun && bee) bee->SetPosition(Lerp(start, gun->object->Position(), part));
  };
  Tweens::Value(Session(), 0.0f, 1.0f, SECONDS_OF_FLIGHT, fly)
      .SetEase(eEase::Linear)
      .SetTarget(Session()->object)
      .OnComplete(Do(Session(), [gun, bee = Ref<Object>(flying)] {
    // A gun that is gone or inactive gets no shock, but the bee goes back to its pool anyway.
    if (gun && gun->ActiveInTree()) gun->Shock();
    GamePoolManager::FxPool()->Despawn(bee);
  }));
}

void HoneycombBall::Drop() {
  constexpr int ABOVE_THE_CHAIN = 100;
  constexpr float SECONDS_UNTIL_FADING = 0.5f, SECONDS_OF_FADING = 0.3f;
  for (Renderer* each : object->GetAllInChildren<Renderer>(true)) each->sortingOrder = ABOVE_THE_CHAIN;
  Tweens::Kill(renderer.Get());
  renderer->color = Color();
  StartRoutine(CRDrop());
  // CRDrop has no end of its own. This despawn, 0.5 + 0.3 = 0.8 seconds after the start, finishes
  // the fall.
  Tweens::Fade(renderer, 0, SECONDS_OF_FADING).SetDelay(SECONDS_UNTIL_FADING).OnComplete(Do(this, [this] {
    GamePoolManager::BallPool()->Despawn(object);
  }));
}

Routine HoneycombBall::CRDrop() {
  constexpr float GRAVITY = -9.81f, START_SPEED_UP = 2;
  constexpr float DEGREES_PER_UNIT = 180;  // It turns the faster the more it flies to a side.
  Vec3 speed = {Random::Engine().Range(-1.0f, 1.0f), START_SPEED_UP, 0};
  while (true) {
    co_await NextFrame();
    const float seconds = CoreGameTime::deltaTime();
    // From 2 units a second upward, the honeycomb rises for about 0.2 seconds (2 / 9.81) before it
    // falls.
    speed.y += GRAVITY * seconds;
    object->SetPosition(object->Position() + speed * seconds);
    // At a sideways speed of 0.5 the angle shrinks by 90 degrees a second, and at -0.5 it grows by
    // as much, so the turn follows the direction of flight.
    object->SetAngle(object->Angle() - speed.x * DEGREES_PER_UNIT * seconds);
  }
}
