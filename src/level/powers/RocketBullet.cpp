// RocketBullet.cpp: a rocket flies, and strikes balls and bosses.
#include "level/powers/RocketBullet.h"

#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "level/balls/BallStyle.h"
#include "level/bosses/BaseBoss.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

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
    particles->Clear(eReach::Alone);
    particles->Play(eReach::Alone);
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

void RocketBullet::Update() {
  if (isPause) return;
  const float seconds = CoreGameTime::deltaTime();
  const float part = totalEaseTime > 0 ? easeTime / totalEaseTime : 1;  // Above 1 the rocket still becomes faster.
  const float speed = moveSpeed * EaseValue(part, speedEasing);
  const Vec2 direction = Direction(object->Angle() + 90);
  object->SetPosition(object->Position() + Vec3(direction * (speed * seconds)));
  easeTime += seconds;
  // A rocket that flies away from the middle never comes back. Out of sight it can't decide anything, so the level needn't
  // wait for it.
  const bool isLeaving = Dot(Vec2(object->Position()), direction) > 0;
  if (isLeaving && !RollixController::I->screen.IsInSight(object->Position())) acting = {};
  if (object->Position().Length() > RollixGlobalConfig::I->gameRadius) GamePoolManager::FxPool()->Despawn(object);
}

void RocketBullet::OnTriggerEnter(Collider* other) {
  auto* ball = other->Get<BallController>();
  if (ball) return HitBall(ball);
  if (auto* boss = other->GetInParents<BaseBoss>()) boss->OnHit();
}

void RocketBullet::HitBall(BallController* ball) {
  constexpr float OUT_OF_START = 0.5f;
  PathController* path = ball->PathController;
  const bool isInChain = ball->ActiveInTree() && path && ball->IndexOnPath >= 0;
  if (!isInChain || ball->IsStone() || ball->distance <= OUT_OF_START) return;
  CoreGameSound::FromAfar(isBot)->PlayRising("hit1");
  path->BurstNow(ball);  // If a shot is just completing a match with this ball, the whole match bursts and counts.
  const bool hasBurst = ball->IndexOnPath < 0;
  if (hasBurst) return;
  ball->DestroyBall({.by = BallStyle::GainRocket, .isHit = isHit, .isBot = isBot});
  path->Settle(isBot);
}
