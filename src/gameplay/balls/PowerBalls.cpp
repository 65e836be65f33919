// PowerBalls.cpp: bombs, arrows, rockets and boomerangs go off.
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

// Carries out what a power ball does when it is destroyed. Bombs and arrows look for balls with
// physics queries and destroy them at once; rockets, boomerangs and the color power hand over to
// objects from the effect pool that act later. Those get copies of place, angle and isBot, since
// the ball itself may be reused by then. Whoever destroys chain balls reads their path and index
// first, and lets the path close up afterwards. Actions that take time hold a SpecialAction
// meanwhile.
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
constexpr float SAFE_DISTANCE = 0.5f;  // Bombs spare balls that are nearer to the start of their path.

// The ball of a chain that a collider belongs to. Null for balls in guns and in flight, and for everything else.
BallController* ChainBallOf(const Collider* collider) {
  auto* ball = collider->object->Get<BallController>();
  const bool isInChain = ball && ball->ActiveInTree() && ball->PathController && ball->IndexOnPath >= 0;
  return isInChain ? ball : nullptr;
}

bool IsStone(const BallController* ball) { return ball->fixedBallInfo.style == BallStyle::Stone; }

// Bursts of the bot, and those after the session's end, raise no event.
void RaiseOnBombBurst(bool isBot) {
  if (!isBot && !Session()->IsEnd()) OnBombBurst();
}
}  // namespace

// ---- BombBall

void BombBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  RollixController* session = Session();
  const bool isBot = owner->isDestroyByBot;
  RaiseOnBombBurst(isBot);
  CoreGameSoundExt::PlaySound("PowerBlowup");
  CameraShake::I->TriggerShake();

  const Vec3 place = object->Position();
  // Targets are gathered completely before the first one is destroyed, because destroying changes
  // the chains. `paths` names each path once, so five balls on two paths lead to two calls of
  // CloseUp, after the last ball has gone.
  std::vector<BallController*> balls;
  std::vector<PathController*> paths;
  for (const Collider* collider : Physics::OverlapCircle(place, radius, checkLayer)) {
    BallController* ball = ChainBallOf(collider);
    if (!ball || ball->distance < SAFE_DISTANCE) continue;
    balls.push_back(ball);
    PathController* path = ball->PathController;
    if (std::ranges::count(paths, path) == 0) paths.push_back(path);
  }
  session->GetCoinFarthestCollectDistance(balls);
  for (BallController* ball : balls) {
    if (IsStone(ball)) continue;
    // Taken before DestroyBall, after which the ball may no longer know its path.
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
  // A pooled arrow may still have its trail on from an earlier Shoot.
  effectTrail->SetActive(false);
}

void ArrowBall::Shoot() { effectTrail->SetActive(true); }

void ArrowBall::ActiveSpecialBall(const FixedBallInfo&, bool) {
  const bool isBot = owner->isDestroyByBot;
  Strike();
  Session()->CheckResult(isBot);  // After other shots the gun does this.
}

// `radius` is the length of the ray here. A wall within it stops the arrow, even if a ball is
// nearer than the wall. Otherwise the first hit that belongs to a chain ball is taken, and the
// rest are left alone. A stone uses up the arrow as well: it stays, but the sound plays and the
// path closes up at its index.
void ArrowBall::Strike() {
  const Vec3 place = object->Position();
  const Vec3 direction = owner->MoveDirect;
  const bool isWallAhead = bool(Physics::RayCast(place, direction, radius, obstacleLayer));
  if (isWallAhead) return;
  for (const CastHit& hit : Physics::RayCastAll(place, direction, radius, checkLayer)) {
    BallController* ball = ChainBallOf(hit.collider);
    if (!ball) continue;
    PathController* path = ball->PathController;
    const int index = ball->IndexOnPath;
    const bool isBot = owner->isDestroyByBot;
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
  // Comes last, since Active still needs the owner and its path.
  LeaveChain();
}

void GainBombBall::Active(Vec3 place, BallController* owner, bool isBot, uint32_t mask) {
  constexpr float REACH_IN_BALLS = 2.5f;
  RaiseOnBombBurst(isBot);
  CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakBoom");
  CameraShake::I->TriggerShake();
  std::vector<BallController*> balls;
  // The reach grows with the balls: at a ball size of 0.5 it is 1.25 units.
  for (const Collider* collider : Physics::OverlapCircle(place, REACH_IN_BALLS * Session()->ballSize, mask))
    if (BallController* ball = ChainBallOf(collider)) balls.push_back(ball);

  // Keeps this value if no ball is hit. Otherwise it ends as the index of the last ball hit, read
  // before that ball was destroyed.
  int lastIndex = PathController::ANYWHERE;
  for (BallController* ball : balls) {
    // What one of these balls has set off may have taken another one along.
    const bool isThere = ball->ActiveInTree() && ball->IndexOnPath >= 0;
    if (ball == owner || !isThere || ball->distance < SAFE_DISTANCE) continue;
    const bool isCircleBall = ball->fixedBallInfo.style == BallStyle::CircleBall;
    // A ball with destroyBy set is already claimed by another burst. Skipping it keeps two bombs
    // in reach of each other from setting each other off again and again. CircleBall is hit
    // regardless.
    const bool isSpared = ball->destroyBy || IsStone(ball);
    if (isSpared && !isCircleBall) continue;
    // Only a ball that this hit will finish is claimed: one without an obstacle and with health
    // below 1. One with health 1 survives and stays open to the next bomb. The claim has to
    // precede DestroyBall, which may set off another bomb that finds the same ball.
    const bool willBurst = !ball->obstacle && ball->ball->health < 1;
    if (willBurst) ball->destroyBy = owner;
    lastIndex = ball->IndexOnPath;
    PathController* path = ball->PathController;
    ball->DestroyBall({.by = BallStyle::GainBomb, .origin = owner, .isBot = isBot});
    path->UpdateGroup();
  }
  if (owner->PathController) owner->PathController->CloseUp(isBot, lastIndex);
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

// The remainder keeps the angle small however long the ball turns: -350 less 20 is -370, which
// becomes -10.
void TurningBall::Update() {
  const float angle = rotateTransform->LocalAngle() - rotateSpeed * CoreGameTime::deltaTime();
  SetTurn(std::fmod(angle, 360.0f));
}

// ---- GainRocketBall

void GainRocketBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  TurningBall::SetData(holder, path, data);
  // Has to follow the base call, which sets the turn to 0.
  SetTurn(float(Random::Session().Range(0, 360)));
}

void GainRocketBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("StreakRocket");
  RollixController* session = Session();
  const bool isBot = owner->isDestroyByBot;
  const Vec3 place = object->Position();
  const float angle = rotateTransform->Angle();
  // Combinations need a direct hit: another rocket gives four rockets, Thunder gives the flying
  // combo. Any other cause gives two, which leave along the angle the picture has at this moment.
  if (isHit && origin.style == BallStyle::GainRocket) {
    session->StartRoutine(CRFourRockets(bullet, place, angle, isBot));
  } else if (isHit && origin.style == BallStyle::Thunder) {
    Object* combo = GamePoolManager::FxPool()->Spawn(RollixGlobalConfig::I->rollixObject.comboBoomerangRocket, place);
    combo->Get<ComboBoomerangRocket>()->SetData(place, float(Random::Session().Range(0, 360)), isBot);
  } else {
    session->StartRoutine(CRTwoRockets(bullet, place, angle, isBot, isHit));
  }
  LeaveChain();
}

// The session runs these two routines, and they get all that they need: the ball itself is back in its pool meanwhile.
Routine GainRocketBall::CRTwoRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot, bool isHit) {
  constexpr float SECONDS_UNTIL_START = 0.2f;
  // Held until the routine ends, and so through the wait. With an angle of 30 the rockets then
  // leave at 30 and 210 degrees.
  const SpecialAction acting = SpecialAction::Begin();
  co_await Seconds(SECONDS_UNTIL_START);
  for (float turn : {0.0f, 180.0f}) RocketBullet::Launch(bullet, place, angle + turn, isBot, isHit);
}

// The four rockets appear one after another, and start together.
Routine GainRocketBall::CRFourRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot) {
  // The rockets appear at about 0.01, 0.02, 0.03 and 0.04 seconds, a quarter turn apart. Each is
  // paused at once and grows from nothing. After a further 0.27 seconds, when the last has long
  // finished growing, Active releases them in one go.
  constexpr float SECONDS_BETWEEN = 0.01f, SECONDS_TO_GROW = 0.1f, SECONDS_UNTIL_START = 0.27f;
  const SpecialAction acting = SpecialAction::Begin();
  std::vector<Ref<RocketBullet>> rockets;
  for (int i = 0; i < 4; i++) {
    co_await Seconds(SECONDS_BETWEEN);
    RocketBullet* rocket = RocketBullet::Launch(bullet, place, angle + 90 * float(i), isBot, false);
    rocket->Pause();
    rocket->object->SetLocalScale(0.0f);
    Tweens::Scale(rocket->object, 1, SECONDS_TO_GROW).SetEase(eEase::OutBack);
    rockets.push_back(rocket);
  }
  co_await Seconds(SECONDS_UNTIL_START);
  for (const Ref<RocketBullet>& rocket : rockets) rocket->Active();
}

// ---- ComboBoomerangRocket

// The last ball that the level's goal asks for, or else the last one that can be seen.
BallController* ComboBoomerangRocket::FindTarget() const {
  const std::vector<BallController*> balls = Session()->GetAllShowingBalls();
  // Counts down without wrapping the unsigned index: for 3 balls it visits 2, 1, 0, and for none
  // the body isn't entered. The result is null only when no ball is showing.
  for (size_t i = balls.size(); i-- > 0;)
    if (Session()->IsCollectDictHasTarget(balls[i]->fixedBallInfo.style, false)) return balls[i];
  return balls.empty() ? nullptr : balls.back();
}

// Explosive uses the angle and isBot, so they are set before it may be called. Without a target
// the combo goes off where it was spawned.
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

// Each axis has its own curve, which bends the path. With a start x of 0, an end x of 4 and a
// curve value of 0.5, x is 2. The end is asked for anew in each frame. A duration of 0 counts as
// finished instead of being divided by.
void ComboBoomerangRocket::Update() {
  elapsedTime += CoreGameTime::deltaTime();
  const float part = duration > 0 ? elapsedTime / duration : 1;
  if (part >= 1) return Explosive();
  const Vec3 end = target.Place();
  Vec3 place = object->Position();
  place.x = Lerp(startPosition.x, end.x, Clamp01(curveX.Evaluate(part)));
  place.y = Lerp(startPosition.y, end.y, Clamp01(curveY.Evaluate(part)));
  object->SetPosition(place);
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

// Spreads the boomerangs evenly from the present turn: three of them at a turn of 30 leave at 30,
// 150 and 270 degrees. OnEnable sets neither angle nor isBot, so both are given here, or a pooled
// bullet would keep old ones.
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
  // A growth left over from the previous flight would work against the new one.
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
    particles->Clear(false);
    particles->Play(false);
  }
}

// Turning at a constant rate while moving ahead makes the flight a circle: speed 10 with 180
// degrees a second gives a radius of about 3.2.
void BoomerangBullet::Update() {
  const float seconds = CoreGameTime::deltaTime();
  angle += steeingSpeed * seconds;
  object->SetPosition(object->Position() + Vec3(Direction(angle) * (moveSpeed * seconds)));
  rotate->SetLocalAngle(std::fmod(rotate->LocalAngle() + rotateSpeed * seconds, 360.0f));
  if (!canHit) {
    timeTillNextHit -= seconds;
    canHit = timeTillNextHit <= 0;
  }
  // Gives up the SpecialAction early, though the bullet flies on and can still hit. Only OnEnable
  // takes a new one.
  if (!WillBeSeen()) acting = {};
  if (object->Position().Length() > RollixGlobalConfig::I->gameRadius) GamePoolManager::FxPool()->Despawn(object);
}

// Follows its curve ahead, which may lead out of the screen and back into it.
bool BoomerangBullet::WillBeSeen() const {
  constexpr float STEP = 0.1f, AHEAD = 2;  // seconds
  Vec2 place = object->Position();
  float direction = angle;
  // Samples about 20 points, the present place first, turning before moving as Update does. Beyond
  // gameRadius it stops looking, because Update would despawn the bullet there.
  for (float time = 0; time < AHEAD && place.Length() <= RollixGlobalConfig::I->gameRadius; time += STEP) {
    if (Session()->IsInSight(place)) return true;
    direction += steeingSpeed * STEP;
    place += Direction(direction) * (moveSpeed * STEP);
  }
  return false;
}

// A boss is hit even during the delay, but the hit starts a new delay, which can then hold back
// hits on balls.
void BoomerangBullet::OnTriggerEnter(Collider* other) {
  if (BallController* ball = ChainBallOf(other)) return HitBall(ball);
  auto* boss = other->GetInParents<BaseBoss>();
  if (!boss) return;
  boss->OnHit();
  BeginHitDelay();
}

// Balls less than one ball size from the start of their path are passed over, as is a path in its
// ace push.
void BoomerangBullet::HitBall(BallController* ball) {
  PathController* path = ball->PathController;
  const bool isComingOut = ball->distance < Session()->ballSize;
  if (path->isAcePush() || isComingOut) return;
  const BallStyle style = ball->fixedBallInfo.style;
  // With isOnlyDelayHitBoomerang set, only Thunder waits for the delay and starts it again; other
  // balls are hit one after another. Without it the delay applies to every style, stones included,
  // though these are not destroyed.
  const bool needsDelay = !isOnlyDelayHitBoomerang || style == BallStyle::Thunder;
  if (needsDelay && !canHit) return;
  CoreGameSound::FromAfar(isBot)->PlayMatch(0);
  if (!IsStone(ball)) {
    const int index = ball->IndexOnPath;
    ball->DestroyBall({.by = BallStyle::Bommerang, .isBot = isBot});
    path->Settle(isBot, index);
  }
  if (needsDelay) BeginHitDelay();
  if (style == BallStyle::GainRocket) GamePoolManager::FxPool()->Despawn(object);
}

// ---- ColoursBall

void ColoursBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  Object* effect = GamePoolManager::FxPool()->Spawn(rotate, object->Position());
  // From here on the effect does the work; the ball only tells it where it was, which style set it
  // off, who held it and whether it was hit.
  effect->Get<EffectColoursBall_Rotate>()->Setup(object->Position(), origin.style, owner, isHit);
}
