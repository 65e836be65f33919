#include "gameplay/balls/PowerBalls.h"

#include "config/BoosterType.h"
#include "engine/animation/Tween.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CameraShake.h"
#include "gameplay/balls/ColoursEffect.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/RocketBullet.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(BombBall, radius)
FIELDS_OF(ArrowBall, radius, effectTrail)
FIELDS_OF(GainBombBall)
FIELDS_OF(TurningBall, bullet, rotateTransform, Optional(shadowTransform), rotateSpeed)
FIELDS_OF(GainRocketBall)
FIELDS_OF(ComboBoomerangRocket, root, bullet, curveX, curveY, duration)
FIELDS_OF(BoomerangBall, amount)
FIELDS_OF(BoomerangBullet, startScale, endScale, scaleDuration, moveSpeed, steeingSpeed, rotateSpeed, rotate, delayHit,
          isOnlyDelayHitBoomerang, trails, particleSystems)
FIELDS_OF(ColoursBall, rotate)

namespace {
constexpr float OUT = 0.5f;  // nearer to the start, balls are safe

// The holder on a path that a collider belongs to, if any.
BallController* OnPath(const Collider* collider) {
  auto* ball = collider->object->Get<BallController>();
  return ball && ball->ActiveInTree() && ball->PathController && ball->IndexOnPath >= 0 ? ball : nullptr;
}
bool IsStone(const BallController* ball) { return ball->fixedBallInfo.style == BallStyle::Stone; }

// A power ball leaves the chain before its holder does, so that the gap shows at once.
void LeaveChain(BallController* holder) {
  PathController* path = holder->PathController;
  if (!path) return;
  int index = holder->IndexOnPath;
  path->RemoveBall(holder);
  path->CloseUp(holder->isDestroyByBot, index);
}
}  // namespace

static void TellBurst(bool isBot) {
  if (!isBot && !Session()->IsEnd()) OnBombBurst();
}

// ---- BombBall

void BombBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  RollixController* session = Session();
  bool isBot = owner->isDestroyByBot;
  TellBurst(isBot);
  CoreGameSoundExt::PlaySound("PowerBlowup");
  CameraShake::I->TriggerShake();
  Vec3 place = object->Position();
  std::vector<BallController*> balls;
  std::vector<PathController*> paths;
  for (const Collider* collider : Physics::OverlapCircle(place, radius, checkLayer)) {
    BallController* ball = OnPath(collider);
    if (!ball || ball->distance < OUT) continue;
    balls.push_back(ball);
    PathController* path = ball->PathController;
    if (std::find(paths.begin(), paths.end(), path) == paths.end()) paths.push_back(path);
  }
  session->GetCoinFarthestCollectDistance(balls);
  for (BallController* ball : balls) {
    if (IsStone(ball)) continue;
    PathController* path = ball->PathController;
    ball->DestroyBall({.by = BallStyle::Bomb, .origin = owner, .isBot = isBot});
    path->UpdateGroup();
  }
  for (PathController* path : paths) path->CloseUp(isBot);
  LevelEvents::OnBoosterActiveCompleted(isBot, BoosterType::ColorBomb, place);
  session->CheckResult(isBot);
}

// ---- ArrowBall

void ArrowBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  effectTrail->SetActive(false);
}
void ArrowBall::Shoot() { effectTrail->SetActive(true); }

// The gun leaves the verdict on an arrow's shot to the arrow.
void ArrowBall::ActiveSpecialBall(const FixedBallInfo&, bool) {
  bool isBot = owner->isDestroyByBot;
  Strike();
  Session()->CheckResult(isBot);
}

void ArrowBall::Strike() {
  Vec3 from = object->Position(), way = owner->MoveDirect;
  if (Physics::RayCast(from, way, radius, obstacleLayer)) return;
  for (const CastHit& hit : Physics::RayCastAll(from, way, radius, checkLayer)) {
    BallController* ball = OnPath(hit.collider);
    if (!ball) continue;
    PathController* path = ball->PathController;
    int index = ball->IndexOnPath;
    bool isBot = owner->isDestroyByBot;
    Session()->GetCoinFarthestCollectDistance({ball});
    CoreGameSoundExt::PlaySound("Arrow01");
    if (!IsStone(ball)) ball->DestroyBall({.by = BallStyle::Bomb, .origin = owner, .isBot = isBot});
    path->CloseUp(isBot, index);
    return;
  }
}

// ---- GainBombBall

void GainBombBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  Active(object->Position(), owner, owner->isDestroyByBot, checkMask);
  LeaveChain(owner);
}

void GainBombBall::Active(Vec3 place, BallController* owner, bool isBot, uint32_t mask) {
  constexpr float REACH = 2.5f;  // balls
  TellBurst(isBot);
  CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakBoom");
  CameraShake::I->TriggerShake();
  std::vector<BallController*> balls;
  for (const Collider* collider : Physics::OverlapCircle(place, REACH * Session()->ballSize, mask))
    if (BallController* ball = OnPath(collider)) balls.push_back(ball);
  int last = -1;
  for (BallController* ball : balls) {
    if (ball == owner || !ball->ActiveInTree() || ball->IndexOnPath < 0 || ball->distance < OUT) continue;
    bool circle = ball->fixedBallInfo.style == BallStyle::CircleBall;
    if (!circle && (ball->destroyBy || IsStone(ball))) continue;
    if (!ball->obstacle && ball->ball->health < 1) ball->destroyBy = owner;
    last = ball->IndexOnPath;
    PathController* path = ball->PathController;
    ball->DestroyBall({.by = BallStyle::GainBomb, .origin = owner, .isBot = isBot});
    path->UpdateGroup();
  }
  if (owner->PathController) owner->PathController->CloseUp(isBot, last);
}

// ---- TurningBall

void TurningBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  SetTurn(0);
}

void TurningBall::SetTurn(float angle) {
  rotateTransform->SetLocalAngle(angle);
  if (shadowTransform) shadowTransform->SetLocalAngle(angle);
}

void TurningBall::Update() { SetTurn(std::fmod(rotateTransform->LocalAngle() - rotateSpeed * CoreGameTime::deltaTime(), 360.0f)); }

// ---- GainRocketBall

void GainRocketBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  TurningBall::SetData(holder, path, data);
  SetTurn(float(Random::Session().Range(0, 360)));
}

void GainRocketBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("StreakRocket");
  RollixController* session = Session();
  bool isBot = owner->isDestroyByBot;
  Vec3 place = object->Position();
  float angle = rotateTransform->Angle();
  if (isHit && origin.style == BallStyle::GainRocket) {
    session->StartRoutine(CRFourRockets(bullet, place, angle, isBot));
  } else if (isHit && origin.style == BallStyle::Thunder) {
    auto* combo = GamePoolManager::FxPool()->Spawn(RollixGlobalConfig::I->rollixObject.comboBoomerangRocket, place);
    combo->Get<ComboBoomerangRocket>()->SetData(place, float(Random::Session().Range(0, 360)), isBot);
  } else {
    session->StartRoutine(CRTwoRockets(bullet, place, angle, isBot, isHit));
  }
  LeaveChain(owner);
}

// These go on without the ball, which is back in its pool.
Routine GainRocketBall::CRTwoRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot, bool isHit) {
  SpecialAction acting = SpecialAction::Begin();
  co_await Seconds(0.2f);
  for (float turn : {0.0f, 180.0f}) RocketBullet::Launch(bullet, place, angle + turn, isBot, isHit);
}

Routine GainRocketBall::CRFourRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot) {
  constexpr float BETWEEN = 0.01f;
  SpecialAction acting = SpecialAction::Begin();
  std::vector<Ref<RocketBullet>> rockets;
  for (int i = 0; i < 4; i++) {
    co_await Seconds(BETWEEN);
    RocketBullet* rocket = RocketBullet::Launch(bullet, place, angle + 90 * float(i), isBot, false);
    rocket->Pause();
    rocket->object->SetLocalScale(0.0f);
    Tweens::Scale(rocket->object, 1, 0.1f).SetEase(eEase::OutBack);
    rockets.push_back(rocket);
  }
  co_await Seconds(0.27f);
  for (const Ref<RocketBullet>& rocket : rockets) rocket->Active();
}

// ---- ComboBoomerangRocket

BallController* ComboBoomerangRocket::FindTarget() const {
  std::vector<BallController*> balls = Session()->GetAllShowingBalls();
  for (size_t i = balls.size(); i-- > 0;)
    if (Session()->IsCollectDictHasTarget(balls[i]->fixedBallInfo.style, false)) return balls[i];
  return balls.empty() ? nullptr : balls.back();
}

void ComboBoomerangRocket::SetData(Vec3 pos, float angle, bool bot) {
  acting = SpecialAction::Begin();
  startPosition = pos;
  startAngle = angle;
  isBot = bot;
  elapsedTime = 0;
  root->SetLocalPosition({});
  BallController* chosen = FindTarget();
  target = chosen;
  if (!chosen) Explosive();
}

void ComboBoomerangRocket::Update() {
  elapsedTime += CoreGameTime::deltaTime();
  float part = duration > 0 ? elapsedTime / duration : 1;
  if (part >= 1) return Explosive();
  Vec3 to = target.Place(), at = object->Position();
  at.x = Lerp(startPosition.x, to.x, Clamp01(curveX.Evaluate(part)));
  at.y = Lerp(startPosition.y, to.y, Clamp01(curveY.Evaluate(part)));
  object->SetPosition(at);
}

void ComboBoomerangRocket::Explosive() {
  CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakRocket");
  for (int i = 0; i < 4; i++) RocketBullet::Launch(bullet, object->Position(), startAngle + 90 * float(i), isBot, false);
  GamePoolManager::FxPool()->Despawn(object);
}

// ---- BoomerangBall

void BoomerangBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("StreakBoomerang");
  ActiveBoomerang();
}

void BoomerangBall::ActiveBoomerang() {
  for (int i = 0; i < amount; i++) {
    auto* boomerang = GamePoolManager::FxPool()->Spawn(bullet, object->Position())->Get<BoomerangBullet>();
    boomerang->angle = rotateTransform->Angle() + 360.0f / float(amount) * float(i);
    boomerang->isBot = owner->isDestroyByBot;
    boomerang->ResetTrailsAndParticles();
  }
}

// ---- BoomerangBullet

void BoomerangBullet::OnEnable() {
  acting = SpecialAction::Begin();
  Tweens::Kill(object);
  object->SetLocalScale(startScale);
  Tweens::Scale(object, endScale, scaleDuration);
  HoldUp();
}

void BoomerangBullet::HoldUp() {
  canHit = false;
  timeTillNextHit = delayHit;
}

void BoomerangBullet::ResetTrailsAndParticles() {
  for (const Ref<TrailRenderer>& trail : trails) trail->Clear();
  for (const Ref<ParticleSystem>& particles : particleSystems) {
    particles->Clear(false);
    particles->Play(false);
  }
}

void BoomerangBullet::Update() {
  float time = CoreGameTime::deltaTime();
  angle += steeingSpeed * time;
  object->SetPosition(object->Position() + Vec3(Direction(angle) * (moveSpeed * time)));
  rotate->SetLocalAngle(std::fmod(rotate->LocalAngle() + rotateSpeed * time, 360.0f));
  if (!canHit) canHit = (timeTillNextHit -= time) <= 0;
  if (!WillBeSeen()) acting = {};
  if (object->Position().Length() > RollixGlobalConfig::I->gameRadius) GamePoolManager::FxPool()->Despawn(object);
}

// It flies in a wide curve, which may lead back over the screen.
bool BoomerangBullet::WillBeSeen() const {
  constexpr float STEP = 0.1f, AHEAD = 2;  // seconds
  Vec2 at = object->Position();
  float way = angle;
  for (float time = 0; time < AHEAD && at.Length() <= RollixGlobalConfig::I->gameRadius; time += STEP) {
    if (Session()->IsInSight(at)) return true;
    way += steeingSpeed * STEP;
    at += Direction(way) * (moveSpeed * STEP);
  }
  return false;
}

void BoomerangBullet::OnTriggerEnter(Collider* other) {
  RollixController* session = Session();
  BallController* ball = OnPath(other);
  if (!ball) {
    auto* boss = other->GetInParents<BaseBoss>();
    if (!boss) return;
    boss->OnHit();
    return HoldUp();
  }
  PathController* path = ball->PathController;
  if (path->isAcePush()) return;
  if (ball->distance < session->ballSize) return;
  BallStyle style = ball->fixedBallInfo.style;
  bool thunder = style == BallStyle::Thunder, cuts = isOnlyDelayHitBoomerang && !thunder;
  if (!canHit && !cuts) return;
  CoreGameSound::FromAfar(isBot)->PlayMatch(0);
  if (!IsStone(ball)) {
    int index = ball->IndexOnPath;
    ball->DestroyBall({.by = BallStyle::Bommerang, .isBot = isBot});
    path->Settle(isBot, index);
  }
  if (!cuts) HoldUp();
  if (style == BallStyle::GainRocket) GamePoolManager::FxPool()->Despawn(object);
}

// ---- ColoursBall

void ColoursBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  Object* effect = GamePoolManager::FxPool()->Spawn(rotate, object->Position());
  effect->Get<EffectColoursBall_Rotate>()->Setup(object->Position(), origin.style, owner, isHit);
}
