// Boomerangs.cpp: how boomerangs fly, and which balls they destroy.
#include "level/powers/Boomerangs.h"

#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/bosses/BaseBoss.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// A boomerang ball spawns its boomerangs from the pool and gives each its direction; from then on
// each flies by itself. Update turns and moves it and counts down the pause between hits, while
// OnTriggerEnter strikes balls and bosses and starts that pause again. It holds back the level's
// result from OnEnable until no part of the curve ahead is in sight. It goes back to the pool
// later, beyond the game radius, or at once after striking a rocket ball.
FIELDS_OF(BoomerangBall, amount)
FIELDS_OF(BoomerangBullet, startScale, endScale, scaleDuration, moveSpeed, steeingSpeed, rotateSpeed, rotate, delayHit,
          isOnlyDelayHitBoomerang, trails, particleSystems)

// ---- BoomerangBall

void BoomerangBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("StreakBoomerang");
  ActiveBoomerang();
}

void BoomerangBall::ActiveBoomerang() {
  for (int i = 0; i < amount; i++) {
    auto* boomerang = GamePoolManager::FxPool()->Spawn(bullet, object->Position())->Get<BoomerangBullet>();
    // Spreads them evenly, starting from the current angle of the turning part: with 3 boomerangs
    // and 30 degrees, they leave at 30, 150 and 270.
    boomerang->angle = rotateTransform->Angle() + 360.0f / float(amount) * float(i);
    boomerang->isBot = owner->isDestroyByBot;
    boomerang->ResetTrailsAndParticles();
  }
}

// ---- BoomerangBullet

void BoomerangBullet::OnEnable() {
  acting = SpecialAction::Begin();
  // A scale tween left from an earlier flight would otherwise work against the new one.
  Tweens::Kill(object);
  object->SetLocalScale(startScale);
  Tweens::Scale(object, endScale, scaleDuration);
  BeginHitDelay();
}

void BoomerangBullet::BeginHitDelay() {
  canHit = false;
  timeTillNextHit = delayHit;
}

void BoomerangBullet::ResetTrailsAndParticles() {
  for (const Ref<TrailRenderer>& trail : trails) trail->Clear();
  for (const Ref<ParticleSystem>& particles : particleSystems) {
    particles->Clear(eReach::Alone);
    particles->Play(eReach::Alone);
  }
}

void BoomerangBullet::Update() {
  const float seconds = CoreGameTime::deltaTime();
  angle += steeingSpeed * seconds;
  // It turns first and moves then; WillBeSeen steps in the same order, so that its forecast
  // follows the same curve.
  object->SetPosition(object->Position() + Vec3(Direction(angle) * (moveSpeed * seconds)));
  // The remainder keeps the angle from growing without end: 350 + 20 becomes 10.
  rotate->SetLocalAngle(std::fmod(rotate->LocalAngle() + rotateSpeed * seconds, 360.0f));
  if (!canHit) {
    timeTillNextHit -= seconds;
    canHit = timeTillNextHit <= 0;
  }
  if (!WillBeSeen()) acting = {};
  if (object->Position().Length() > RollixGlobalConfig::I->gameRadius) GamePoolManager::FxPool()->Despawn(object);
}

// Follows its curve ahead, which may lead out of the screen and back into it.
bool BoomerangBullet::WillBeSeen() const {
  constexpr float STEP = 0.1f, AHEAD = 2;  // seconds
  Vec2 place = object->Position();
  float direction = angle;
  // Looks at the present place first, then at about 20 points, 0.2 units apart at a speed of 2.
  // Beyond the game radius there is nothing to foresee, since Update despawns the boomerang there.
  for (float time = 0; time < AHEAD && place.Length() <= RollixGlobalConfig::I->gameRadius; time += STEP) {
    if (Session()->screen.IsInSight(place)) return true;
    direction += steeingSpeed * STEP;
    place += Direction(direction) * (moveSpeed * STEP);
  }
  return false;
}

void BoomerangBullet::OnTriggerEnter(Collider* other) {
  if (BallController* ball = BallController::OfChain(other)) return HitBall(ball);
  auto* boss = other->GetInParents<BaseBoss>();
  if (!boss) return;
  // A boss is hit even during the pause, and starts a new one.
  boss->OnHit();
  BeginHitDelay();
}

void BoomerangBullet::HitBall(BallController* ball) {
  PathController* path = ball->PathController;
  // Balls less than one ball size from the start of their path are passed over, without sound or
  // pause.
  const bool isComingOut = ball->distance < Session()->ballSize;
  if (path->isAcePush() || isComingOut) return;
  const BallStyle style = ball->fixedBallInfo.style;
  // Normally every ball waits for the pause and starts it. With the flag set, only thunder balls
  // do, and others are struck at any time.
  const bool needsDelay = !isOnlyDelayHitBoomerang || style == BallStyle::Thunder;
  if (needsDelay && !canHit) return;
  CoreGameSound::FromAfar(isBot)->PlayMatch(0);
  if (!ball->IsStone()) {
    // Settle needs the place where the ball was, so the index is read before the ball is
    // destroyed.
    const int index = ball->IndexOnPath;
    ball->DestroyBall({.by = BallStyle::Bommerang, .isBot = isBot});
    path->Settle(isBot, index);
  }
  // A stone stays whole, but it costs the pause like any other ball.
  if (needsDelay) BeginHitDelay();
  if (style == BallStyle::GainRocket) GamePoolManager::FxPool()->Despawn(object);
}
