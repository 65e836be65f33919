/*
 * Flies a pooled rocket along its own up axis and lets it destroy chain balls and hit bosses on
 * the way. Launch takes it from the pool, then SetUp restarts movement, collider and particles for
 * the new flight. Update hands it back beyond gameRadius. The special action begun in OnEnable
 * ends earlier, once the rocket is out of sight and flying outward.
 */
#include "gameplay/balls/RocketBullet.h"

#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(RocketBullet, moveSpeed, speedEasing, totalEaseTime, particleSystems)

RocketBullet* RocketBullet::Launch(const Ref<Object>& prefab, Vec3 place, float angle, bool isBot, bool isHit) {
  auto* rocket = GamePoolManager::FxPool()->Spawn(prefab, place, angle)->Get<RocketBullet>();
  rocket->isBot = isBot;
  rocket->SetUp(isHit);
  return rocket;
}

void RocketBullet::OnEnable() {
  object->SetLocalScale(1.0f);
  acting = SpecialAction::Begin();
}

void RocketBullet::SetUp(bool hit) {
  isHit = hit;
  Active();
  for (const Ref<ParticleSystem>& particles : particleSystems) {
    // A pooled rocket may still hold particles of its last flight.
    particles->Clear(false);
    particles->Play(false);
  }
}

void RocketBullet::Active() {
  isPause = false;
  easeTime = 0;
  Get<Collider>()->SetEnabled(true);
}

void RocketBullet::Pause() {
  isPause = true;
  Get<Collider>()->SetEnabled(false);
}

// It never turns back: out of sight nobody waits for it any more.
void RocketBullet::Update() {
  if (isPause) return;
  float time = CoreGameTime::deltaTime();
  // Beyond the ease's time it goes on along the same curve.
  float part = totalEaseTime > 0 ? easeTime / totalEaseTime : 1;
  // With the default InQuad and 11 units a second, half of the ease's time gives a factor of 0.25,
  // so 2.75 units a second.
  float speed = moveSpeed * EaseValue(part, speedEasing);
  Vec2 way = Direction(object->Angle() + 90);
  object->SetPosition(object->Position() + Vec3(way * (speed * time)));
  easeTime += time;
  // A positive product means that it flies away from the origin. One that is out of sight but
  // flies inward keeps its action.
  bool isLeaving = Dot(Vec2(object->Position()), way) > 0;
  if (isLeaving && !RollixController::I->IsInSight(object->Position())) acting = {};
  if (object->Position().Length() > RollixGlobalConfig::I->gameRadius) GamePoolManager::FxPool()->Despawn(object);
}

void RocketBullet::OnTriggerEnter(Collider* other) {
  constexpr float OUT = 0.5f;
  if (auto* ball = other->Get<BallController>()) {
    PathController* path = ball->PathController;
    if (!ball->ActiveInTree() || !path || ball->IndexOnPath < 0) return;  // in a gun, or in flight
    if (ball->fixedBallInfo.style == BallStyle::Stone || ball->distance <= OUT) return;
    CoreGameSound::FromAfar(isBot)->PlayRising("hit1");
    path->BurstNow(ball);  // a match that is just coming together counts, and goes whole
    // BurstNow may already have taken this ball off the path; then nothing is left to destroy.
    if (ball->IndexOnPath < 0) return;
    ball->DestroyBall({.by = BallStyle::GainRocket, .isHit = isHit, .isBot = isBot});
    path->Settle(isBot);
    return;
  }
  if (auto* boss = other->GetInParents<BaseBoss>()) boss->OnHit();
}
