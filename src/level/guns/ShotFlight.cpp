// ShotFlight.cpp: how a shot flies, what it hits, and the trail behind it.
#include "level/guns/ShotFlight.h"

#include "engine/physics/Physics.h"
#include "engine/render/ParticleSystem.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/bosses/BaseBoss.h"
#include "level/bosses/BossFight.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/GapShot.h"
#include "level/chain/PathController.h"
#include "level/chain/ShotLanding.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/config/ScoreEarnConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// These powers are shot from the gun, and burst on what they hit. All other shots join the chain.
static bool IsPowerShot(BallStyle style) { return style == BallStyle::Bomb || style == BallStyle::Arrow; }

// Each call first drops the entries whose ball is gone or no longer moves as a shot, and keeps the
// order of the rest. The result refers to the one list shared by all flights, so a later call or
// Begin changes what a caller holds.
const std::vector<Ref<BallController>>& ShotFlight::InFlight() {
  std::erase_if(shots, [](const Ref<BallController>& shot) { return !shot || !shot->isShootMoving(); });
  return shots;
}

// ---- The flight

void ShotFlight::Begin() {
  InFlight();  // forgets the shots that have landed
  shots.push_back(&shot);
  // Set before the hit test, because a hit at the very start ends the flight through End. Set
  // afterwards, it would send a ball that has already landed on its way again.
  isFlying = true;
  ActiveTrailEffect();
  HitTest();
  if (isFlying) shot.StartRoutine(CRFly());
}

Routine ShotFlight::CRFly() {
  while (isFlying) {
    // The wait comes first, as Begin has just tested the starting place. The flag is read again
    // after it, since the flight may end between two frames. While the level is covered the shot
    // stands still, but the routine lives on.
    co_await NextFrame();
    if (isFlying && !RollixController::IsCovered()) Fly();
  }
}

void ShotFlight::Fly() {
  if (BossFight::MakeWait(shot)) return;
  Object* object = shot.object;
  // The level is a circle around the origin. This is asked once a frame, before the move, so a
  // shot can be past the edge by up to one frame's way.
  if (object->Position().Length() > RollixGlobalConfig::I->gameRadius) {
    FlyOut();
    return;
  }
  constexpr float SPEED_IN_SNOW = 0.5f;
  const float speed = Session()->isSnowStorm ? currentMoveSpeed * SPEED_IN_SNOW : currentMoveSpeed;
  const float longestStep = Session()->ballHalfSize;  // so that nothing is flown through
  float way = speed * CoreGameTime::deltaTime();
  // With a longest step of 0.25, a way of 0.6 is flown as 0.25, 0.25 and 0.1, with a hit test
  // after each. The flag is asked too, so that a ball that has landed isn't pushed on by the rest
  // of the way.
  while (way > 0 && isFlying) {
    const float step = std::min(way, longestStep);
    way -= step;
    object->SetPosition(object->Position() + shot.MoveDirect * step);
    HitTest();
  }
}

void ShotFlight::FlyOut() {
  // Both facts are read while the shot still holds its ball, for they are needed after
  // DestroyHolder.
  const bool isArrow = shot.fixedBallInfo.style == BallStyle::Arrow;
  const bool isBot = shot.isDestroyByBot;
  shot.DestroyHolder(true);
  Session()->FailShotCount++;
  if (isArrow) Session()->CheckResult(isBot);  // After other shots the gun asks for the verdict on the level.
}

// ---- Hits

void ShotFlight::HitTest() {
  // Lasts until this method returns, and so spans the sounds that the hit methods below play.
  const CoreGameSound::FromAfar opponent(shot.isDestroyByBot);
  const Vec2 place = shot.object->Position();
  std::vector<CastHit> hits = FindHits(place, Session()->ballAndObstacleMask);
  // A wall in reach comes before any ball that is touched at the same time.
  if (IsAtWall(hits)) return HitWall();
  if (!hits.empty()) {
    // Of several balls the shot joins the one that lies ahead.
    std::vector<CastHit> ahead = FindHits(place + Vec2(shot.MoveDirect) * Session()->ballHalfSize, Session()->ballMask);
    // If nothing lies ahead, the things touched here stay in the list. Otherwise a shot that
    // grazes a ball, or meets something outside the ball mask, would miss it.
    if (!ahead.empty()) hits = std::move(ahead);
  }
  // From here on a won level takes no more hits, while walls, tested above, still stop the shot.
  if (Session()->IsWin()) return;
  GapShot::Detect(shot);
  // The trail goes out at any touch, even if no Hit below stops the shot.
  if (!hits.empty()) DisableTrailEffect();
  for (const CastHit& hit : hits)
    if (Hit(hit)) return;
}

std::vector<CastHit> ShotFlight::FindHits(Vec2 place, uint32_t mask) const {
  // A cast of length 0 tests just the circle at this place. The shot's own ball lies in it and has
  // to be taken out.
  std::vector<CastHit> hits = Physics::CircleCastAll(place, Session()->ballHalfSize, shot.MoveDirect, 0, mask);
  std::erase_if(hits,
                [this](const CastHit& hit) { return hit.GetObject() == shot.object || !ShotRays::CanBeHit(hit.GetObject()); });
  return hits;
}

bool ShotFlight::IsAtWall(const std::vector<CastHit>& hits) const {
  const float reach = Session()->ballSize + 0.05f;
  const Vec2 place = shot.object->Position();
  return std::ranges::any_of(hits, [&](const CastHit& hit) {
    return hit.GetObject()->physicsLayer == LAYER_OBSTACLE && (hit.point - place).Length() <= reach;
  });
}

// Returns false for a thing that doesn't stop the shot.
bool ShotFlight::Hit(const CastHit& hit) {
  const BallStyle style = shot.fixedBallInfo.style;
  const Object* thing = hit.GetObject();
  if (thing->physicsLayer == LAYER_HEAD) {
    HitHead(thing);
    return true;
  }
  if (thing->physicsLayer == LAYER_BOSS) {
    HitBoss(thing);
    return true;
  }
  // This comes before the test for coins, so on this layer a bomb or arrow bursts and never joins
  // a chain.
  if (thing->physicsLayer == LAYER_BALL && IsPowerShot(style)) {
    shot.DestroyBall({.by = style, .origin = &shot, .isHit = true, .isBot = shot.isDestroyByBot});
    return true;
  }
  auto* chainBall = hit.Get<BallController>();
  // The caller then tries the next hit, and the shot flies on if none stops it.
  if (!chainBall) return false;
  if (chainBall->fixedBallInfo.style == BallStyle::Coin) HitCoin(chainBall);
  else ShotLanding::OnBall(shot, *chainBall, hit.normal);
  return true;
}

void ShotFlight::HitWall() {
  CoreGameSoundExt::PlaySound("ShootInWall");
  if (shot.IsColorBall()) shot.ball->ShowDestroyFX();
  EndWithoutHit();
}

void ShotFlight::HitHead(const Object* head) {
  head->GetInParents<DragonHead>()->pathController->SetStun();
  CoreGameSoundExt::PlaySound("HeadKnock");
  shot.DestroyBall({.origin = &shot, .isHit = true, .isBot = shot.isDestroyByBot});
}

void ShotFlight::HitBoss(const Object* figure) {
  if (auto* boss = figure->GetInParents<BaseBoss>()) boss->OnHit();
  // Place and side are kept before EndWithoutHit gives the ball up, so that the score appears
  // where the boss was struck.
  const Vec3 place = shot.object->Position();
  const bool isBot = shot.isDestroyByBot;
  EndWithoutHit();
  const int score = ScoreEarnConfig::I->ShootOnBossScore();
  Session()->AddScoreWithText(isBot, score, place, ScoreTextType::number, ScoreTextType::number, 0);
}

void ShotFlight::HitCoin(BallController* coin) {
  const bool isBot = shot.isDestroyByBot;
  shot.DestroyBall({.by = shot.fixedBallInfo.style, .isBot = isBot});
  coin->PathController->DestroyCoinsWith(coin, isBot);
}

// No ball is hit. The player's bomb or arrow goes off here all the same, and the computer's vanishes, as other shots do.
void ShotFlight::EndWithoutHit() {
  const BallStyle style = shot.fixedBallInfo.style;
  if (IsPowerShot(style)) shot.DestroyBall({.by = style, .isForced = shot.isDestroyByBot});
  else shot.DestroyHolder(true);
}

// ---- The trail

void ShotFlight::ActiveTrailEffect() {
  // Stops a start that is still waiting, so that two routines can't each spawn a trail.
  crActiveTrail.Stop();
  if (shot.trailFxPrefab) crActiveTrail = shot.StartRoutine(CRActiveTrail());
}

Routine ShotFlight::CRActiveTrail() {
  co_await Seconds(shot.trailActiveDelay);
  // During the delay the ball may have got a trail already, or lost the object that would carry
  // it.
  if (trailFx || !shot.mainObject) co_return;
  Object* trail = GamePoolManager::FxPool()->Spawn(shot.trailFxPrefab.Get(), shot.mainObject.Get());
  trail->SetLocalPosition({});
  trailFx = trail->Get<ParticleSystem>();
  if (trailFx) trailFx->Play();
}

void ShotFlight::DisableTrailEffect() {
  // Stopped even if no trail is seen yet, or one still in its delay would appear afterwards.
  crActiveTrail.Stop();
  if (!trailFx) return;
  trailFx->Stop();
  trailFx->Clear();
  if (GamePoolManager::IsInstanceValid()) GamePoolManager::FxPool()->Despawn(trailFx->object);
  trailFx = nullptr;
}
