// BallController.Flight.cpp: a shot flies straight on until it hits something or leaves the level.
#include "gameplay/chain/BallController.h"

#include "engine/core/Math.h"
#include "engine/physics/Physics.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/BossFight.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/GapShot.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

// These powers are shot from the gun, and burst on what they hit. All other shots join the chain.
static bool IsPowerShot(BallStyle style) { return style == BallStyle::Bomb || style == BallStyle::Arrow; }

// Drops landed and vanished shots from the shared list before handing it out. The next call or the
// next Shoot changes the same list, so don't shoot while walking through it.
const std::vector<Ref<BallController>>& BallController::InFlight() {
  std::erase_if(shots, [](const Ref<BallController>& shot) { return !shot || !shot->isShootMoving; });
  return shots;
}

void BallController::Shoot(BaseGun* by, Vec3 direct) {
  constexpr int ABOVE_ALL_CHAINS = 120;
  InFlight();  // forgets the shots that have landed
  shots.push_back(this);
  gun = by;
  // Normalized, so that the speed doesn't depend on how far away the aim was.
  MoveDirect = Vec2(direct).Normalized();
  object->SetParent(nullptr);
  // Must be set before HitTest, which may end the flight at once.
  isShootMoving = true;
  ball->SetFrontFrame();
  ball->Shoot();
  SetLayer(ABOVE_ALL_CHAINS);
  ActiveTrailEffect();
  // Something may already touch the ball at the gun. Then the shot is over and no routine is
  // started.
  HitTest();
  if (isShootMoving) StartRoutine(CRFly());
}

Routine BallController::CRFly() {
  while (isShootMoving) {
    co_await NextFrame();
    // Looks again after the wait, since the flight may have ended in between. While the game is
    // covered the shot hangs in its place.
    if (isShootMoving && !RollixController::IsCovered()) Fly();
  }
}

void BallController::Fly() {
  if (BossFight::MakeWait(*this)) return;
  if (object->Position().Length() > RollixGlobalConfig::I->gameRadius) {
    FlyOut();
    return;
  }
  constexpr float SPEED_IN_SNOW = 0.5f;
  const float speed = Session()->isSnowStorm ? currentMoveSpeed * SPEED_IN_SNOW : currentMoveSpeed;
  const float longestStep = Session()->ballHalfSize;  // so that nothing is flown through
  float way = speed * CoreGameTime::deltaTime();
  while (way > 0 && isShootMoving) {
    // A way of 1.0 with a half size of 0.3 is flown as 0.3, 0.3, 0.3 and 0.1, with a hit test
    // after each. A hit ends the loop and drops the rest of the way.
    const float step = std::min(way, longestStep);
    way -= step;
    object->SetPosition(object->Position() + MoveDirect * step);
    HitTest();
  }
}

void BallController::FlyOut() {
  // Style and owner are read before DestroyHolder, after which the ball may no longer hold them.
  const bool isArrow = fixedBallInfo.style == BallStyle::Arrow;
  const bool isBot = isDestroyByBot;
  DestroyHolder(true);
  Session()->FailShotCount++;
  if (isArrow) Session()->CheckResult(isBot);  // After other shots the gun asks for the verdict on the level.
}

// ---- Hits

void BallController::HitTest() {
  const CoreGameSound::FromAfar opponent(isDestroyByBot);
  const Vec2 place = object->Position();
  std::vector<CastHit> hits = FindHits(place, Session()->ballAndObstacleMask);
  // A wall goes before the balls: a shot that touches both ends at the wall.
  if (IsAtWall(hits)) return HitWall();
  if (!hits.empty()) {
    // Of several balls the shot joins the one that lies ahead.
    std::vector<CastHit> ahead = FindHits(place + Vec2(MoveDirect) * Session()->ballHalfSize, Session()->ballMask);
    if (!ahead.empty()) hits = std::move(ahead);
  }
  // Once the level is won, balls no longer stop the shot, though walls still do.
  if (Session()->IsWin()) return;
  GapShot::Detect(*this);
  if (!hits.empty()) DisableTrailEffect();
  // Tries the hits in turn until one stops the shot. After that the shot may be gone, so nothing
  // may follow the return.
  for (const CastHit& hit : hits)
    if (Hit(hit)) return;
}

std::vector<CastHit> BallController::FindHits(Vec2 place, uint32_t mask) const {
  // A cast over a distance of 0 finds what the circle overlaps at this very place.
  std::vector<CastHit> hits = Physics::CircleCastAll(place, Session()->ballHalfSize, MoveDirect, 0, mask);
  std::erase_if(hits, [this](const CastHit& hit) { return hit.GetObject() == object || !ShotRays::CanBeHit(hit.GetObject()); });
  return hits;
}

bool BallController::IsAtWall(const std::vector<CastHit>& hits) const {
  const float reach = Session()->ballSize + 0.05f;
  const Vec2 place = object->Position();
  return std::ranges::any_of(hits, [&](const CastHit& hit) {
    return hit.GetObject()->physicsLayer == LAYER_OBSTACLE && (hit.point - place).Length() <= reach;
  });
}

void BallController::HitWall() {
  CoreGameSoundExt::PlaySound("ShootInWall");
  // Shown while the shot still exists, as the next call ends it.
  if (IsColorBall()) ball->ShowDestroyFX();
  EndWithoutHit();
}

// No ball is hit. The player's bomb or arrow goes off here all the same, and the computer's vanishes, as other shots do.
void BallController::EndWithoutHit() {
  if (IsPowerShot(fixedBallInfo.style)) DestroyBall({.by = fixedBallInfo.style, .isForced = isDestroyByBot});
  else DestroyHolder(true);
}

// Returns false for a thing that doesn't stop the shot.
bool BallController::Hit(const CastHit& hit) {
  const Object* thing = hit.GetObject();
  if (thing->physicsLayer == LAYER_HEAD) {
    HitHead(thing);
    return true;
  }
  if (thing->physicsLayer == LAYER_BOSS) {
    HitBoss(thing);
    return true;
  }
  // Asked before the coin below, so a bomb or arrow goes off on a coin too instead of collecting
  // it.
  if (thing->physicsLayer == LAYER_BALL && IsPowerShot(fixedBallInfo.style)) {
    DestroyBall({.by = fixedBallInfo.style, .origin = this, .isHit = true, .isBot = isDestroyByBot});
    return true;
  }
  auto* chainBall = hit.Get<BallController>();
  // An obstacle beyond the reach of IsAtWall ends up here and lets the next hit have its turn.
  if (!chainBall) return false;
  if (chainBall->fixedBallInfo.style == BallStyle::Coin) HitCoin(chainBall);
  else Insert(chainBall, hit.normal);
  return true;
}

void BallController::HitHead(const Object* head) {
  // Not checked for null: whatever lies in LAYER_HEAD needs a DragonHead above it.
  head->GetInParents<DragonHead>()->pathController->SetStun();
  CoreGameSoundExt::PlaySound("HeadKnock");
  DestroyBall({.origin = this, .isHit = true, .isBot = isDestroyByBot});
}

void BallController::HitBoss(const Object* figure) {
  // The score below is given even when no BaseBoss is found.
  if (auto* boss = figure->GetInParents<BaseBoss>()) boss->OnHit();
  // Place and owner are kept for the score, since the shot ends before it is given.
  const Vec3 place = object->Position();
  const bool isBot = isDestroyByBot;
  EndWithoutHit();
  const int score = ScoreEarnConfig::I->ShootOnBossScore();
  Session()->AddScoreWithText(isBot, score, place, ScoreTextType::number, ScoreTextType::number, 0);
}

void BallController::HitCoin(BallController* coin) {
  const bool isBot = isDestroyByBot;
  DestroyBall({.by = fixedBallInfo.style, .isBot = isBot});
  coin->PathController->DestroyCoinsWith(coin, isBot);
}

// ---- The trail

void BallController::ActiveTrailEffect() {
  // Stops a start that is still pending, so that two routines don't each bring a trail.
  crActiveTrail.Stop();
  if (trailFxPrefab) crActiveTrail = StartRoutine(CRActiveTrail());
}

Routine BallController::CRActiveTrail() {
  co_await Seconds(trailActiveDelay);
  // During the delay a trail may have come, or the ball may have lost its mainObject.
  if (trailFx || !mainObject) co_return;
  Object* trail = GamePoolManager::FxPool()->Spawn(trailFxPrefab.Get(), mainObject.Get());
  trail->SetLocalPosition({});
  trailFx = trail->Get<ParticleSystem>();
  if (trailFx) trailFx->Play();
}

void BallController::DisableTrailEffect() {
  // The pending start goes first, even when there is no trail yet: otherwise one would appear
  // after the hit.
  crActiveTrail.Stop();
  if (!trailFx) return;
  trailFx->Stop();
  trailFx->Clear();
  // The pools may already be gone, for instance while the game shuts down.
  if (GamePoolManager::IsInstanceValid()) GamePoolManager::FxPool()->Despawn(trailFx->object);
  // Makes a second call harmless and lets CRActiveTrail bring a new trail for the next shot.
  trailFx = nullptr;
}
