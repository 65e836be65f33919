/*
 * Runs the attacks of the bosses and the things that they throw. Monster::CRAttack is the common
 * loop: it waits for the next turn, then until the boss can attack and isn't away, and runs the
 * CRShoot of his kind. That plays clip and sound and mostly spawns a bullet from the pool, at
 * places drawn by TakePlace where it needs them. Spawned seeds, changers and shovers act by
 * themselves, while the lava bullet is steered by its thrower's routine. Seeds and changers
 * restyle balls through Change.
 */
#include "gameplay/balls/Monsters.h"

#include "engine/animation/Skeleton.h"
#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/BaseObstacle.h"
#include "gameplay/balls/CameraShake.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/ExtraProp.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(DesertMonster)
FIELDS_OF(ForestMonster, shootPos, aimsAtBalls)
FIELDS_OF(ForestMonster_Bullet, moveSpeed, checkLayer, Optional(hitFx))
FIELDS_OF(BallChanger, delay, radius, becomes, checkLayer, Optional(dyed))
FIELDS_OF(ChainShover, delay, speed, seconds)
FIELDS_OF(LavaMonster, attack1Sound, shootPos, Optional(bulletHitFx))
FIELDS_OF(SeabedMonster, Optional(fx), aimsAtBalls)
FIELDS_OF(SnowMonster)

namespace {
bool CoversGun(Vec3 place) {
  constexpr float NEAR = 1.9f;
  return Vec2(place - Session()->BaseGun->object->Position()).Length() <= NEAR;
}
// One of these, which is taken out, or else anywhere on the field.
Vec3 TakePlace(std::vector<Vec3>& places) {
  Random& chance = Random::Session();
  if (!places.empty()) {
    auto chosen = places.begin() + chance.Range(0, int(places.size()));
    Vec3 place = *chosen;
    // Taken out, so two draws from one list don't land on the same ball. Places drawn below aren't
    // compared with earlier ones.
    places.erase(chosen);
    return place;
  }
  // Tries again while the place is too near the gun. A circle of radius 1.9 can't cover the whole
  // ring at distance 3, so some direction is always free.
  while (true) {
    auto away = float(chance.Range(1, 4));
    Vec3 place = Vec3(Direction(chance.Range(0.0f, 360.0f)) * away);
    if (!CoversGun(place)) return place;
  }
}
// Its own sound, or else that of the first one of its kind.
std::string_view Either(std::string_view own, std::string_view usual) { return own.empty() ? usual : own; }

// Its cover goes, too, and a chameleon ball becomes a plain one.
void Change(BallController* ball, BallStyle style) {
  ball->TryRemoveObstacle();
  // Copied after the cover has been removed and before Clear, then handed back whole, so that the
  // ball keeps the fields that aren't changed here.
  FixedBallInfo changed = ball->fixedBallInfo;
  changed.style = changed.clearStyle = style;
  ball->Clear();
  ball->SetData(ball->PathController, changed, true);
  // Grass, for one, is put on balls as a style of its own; a style that is no color is neither
  // counted nor checked against its neighbors.
  if (!IsColor(style)) return;
  LevelColors::I->CountBall(style, 1);
  ball->PathController->CheckPushBackAround(ball->IndexOnPath, false);
}

// What flies ends with the attack: there, or when who threw it is beaten or leaves.
struct Flying {
  Ref<Object> object;
  ~Flying() {
    // A routine can be torn down when the pool manager has already gone, so that is asked first.
    if (object && GamePoolManager::IsInstanceValid()) GamePoolManager::FxPool()->Despawn(object);
  }
};
}  // namespace

// ---- The common rhythm

void Monster::SetData(const BossInfos& baseBoss) {
  BaseBoss::SetData(baseBoss);
  attack = StartRoutine(CRAttack());
}

Routine Monster::CRAttack() {
  // The base class's part runs once, before the first attack. The loop after it has no end of its
  // own and runs until the routine is stopped.
  co_await BaseBoss::CRAttack();
  while (true) {
    co_await IsWaitForNextAttack();
    // Asked after the wait, since the boss may have left during it. CRShoot is awaited, so the
    // next wait begins only when it has returned.
    co_await Until([this] { return CanAttach() && !isAway; });
    co_await CRShoot();
  }
}

void Monster::Spawn(Vec3 place, float scale) {
  if (!baseBossConfig->fireBullet) return;
  Object* bullet = GamePoolManager::FxPool()->Spawn(baseBossConfig->fireBullet, place);
  // Reckoned from the prefab's scale, not from the bullet's own, so that a reused bullet doesn't
  // grow with each attack.
  bullet->SetLocalScale(baseBossConfig->fireBullet->LocalScale() * scale);
}

// ---- Desert

void DesertMonster::PlayHitSound() { CoreGameSoundExt::PlaySound(Either(hitSound, "HitBoss2")); }

Routine DesertMonster::CRShoot() {
  constexpr int WHIRLS = 2;
  figure->Play(shoot);
  StartRoutine(CRBackToIdle());
  CoreGameSoundExt::PlaySound(Either(attackSound, "Boss2Attack"));
  std::vector<Vec3> places = Session()->GetAllActiveBallPositions();
  for (int i = 0; i < WHIRLS; i++) Spawn(TakePlace(places));
  // Nothing is awaited here, so this statement is what makes the function a routine.
  co_return;
}

// ---- Forest

void ForestMonster::PlayHitSound() { CoreGameSoundExt::PlaySound(Either(hitSound, "HitBoss1")); }

Routine ForestMonster::CRShoot() {
  figure->Play(shoot);
  StartRoutine(CRBackToIdle());
  co_await Seconds(0.6f);
  // The boss may have left while the clip was playing; then nothing is thrown.
  if (isAway) co_return;
  CoreGameSoundExt::PlaySound(Either(attackSound, "Boss1Attack"));
  if (!baseBossConfig->fireBullet) co_return;
  Vec3 mouth = shootPos->Position();
  std::vector<Vec3> places;
  if (aimsAtBalls) places = Session()->GetAllActiveBallPositions();
  Object* seed = GamePoolManager::SpawnFx(baseBossConfig->fireBullet, mouth);
  // Without a ball to aim at, the seed flies straight down. From (0, 4) to a ball at (3, 0) the
  // direction is (0.6, -0.8).
  seed->Get<ForestMonster_Bullet>()->moveDirect = places.empty() ? Vec2(0, -1) : Vec2(TakePlace(places) - mouth).Normalized();
}

void ForestMonster_Bullet::Update() {
  // The root is about 3.87, so a seed at (0, -4), with a square of 16, is out and goes back to the
  // pool.
  constexpr float FAR = 15;  // from the middle, squared
  if (Session()->IsStopped()) return;
  object->SetPosition(object->Position() + moveDirect * (moveSpeed * CoreGameTime::deltaTime()));
  Collider* met = Physics::OverlapPoint(object->Position(), checkLayer);
  auto* ball = met ? met->Get<BallController>() : nullptr;
  // Any ball on a chain ends the flight, but only a color ball turns to grass.
  if (ball && ball->PathController && ball->IndexOnPath >= 0) {
    if (ball->IsColorBall()) Change(ball, BallStyle::Grass);
    if (hitFx) GamePoolManager::SpawnFx(hitFx, ball->object->Position());
  } else if (object->Position().LengthSquared() <= FAR) {
    return;
  }
  GamePoolManager::FxPool()->Despawn(object);
}

void BallChanger::OnEnable() { StartRoutine(CRFall()); }

Routine BallChanger::CRFall() {
  // Chosen once, before the delay, so the tint that is seen while it falls is the color that the
  // balls get.
  BallStyle chosen = becomes != NO_BALL ? becomes : LevelColors::I->GetRandomColorBallStyle(NO_BALL);
  if (IsColor(chosen))
    for (const Ref<SpriteRenderer>& part : dyed) part->color = RollixGlobalConfig::I->aimColors.at(size_t(chosen));
  co_await LevelSeconds(delay);
  if (Session()->IsEnd()) co_return;
  for (Collider* met : Physics::OverlapCircle(object->Position(), radius, checkLayer)) {
    auto* ball = met->Get<BallController>();
    if (ball && ball->PathController && ball->IndexOnPath >= 0 && ball->IsColorBall()) Change(ball, chosen);
  }
}

void ChainShover::OnEnable() { StartRoutine(CRShove()); }

Routine ChainShover::CRShove() {
  co_await LevelSeconds(delay);
  if (Session()->IsEnd()) co_return;
  for (const Ref<PathController>& path : Session()->curveControllers) {
    // A chain whose speed is already changed, by a token for instance, is left alone; otherwise
    // the shove would overwrite that factor and its way back to 1.
    if (path->speedMultiplier != 1 || path->IsWarning()) continue;
    CameraShake::I->TriggerShake();
    path->speedMultiplier = speed;
    path->DelaySetSpeedMultiplier(1, seconds);
  }
}

// ---- Lava

// What hangs on a rope pulls it straight.
static void Tighten(const Object& thrown, Vec2 hand) {
  for (LineRenderer* rope : thrown.GetAllInChildren<LineRenderer>()) rope->points = {hand, Vec2(thrown.Position())};
}

Routine LavaMonster::CRShoot() {
  constexpr float SPEED = 5;
  CoreGameSoundExt::PlaySound(attack1Sound);
  figure->Play(shoot);
  StartRoutine(CRBackToIdle());
  co_await Seconds(1.1f);
  if (isAway) co_return;
  if (!baseBossConfig->fireBullet) co_return;
  Vec3 hand = shootPos->Position();
  Flying bullet{GamePoolManager::SpawnFx(baseBossConfig->fireBullet, hand)};
  CoreGameSoundExt::PlaySound(attackSound);
  for (bool there = false; !there; co_await NextFrame()) {
    // If the boss leaves meanwhile, the rope stays tied to the last place of his hand and the
    // bullet flies on.
    if (!isAway) hand = shootPos->Position();
    Tighten(*bullet.object, hand);
    // Comes after the rope is tightened: in a stopped level the bullet stands, but the rope still
    // follows the hand.
    if (Session()->IsStopped()) continue;
    Vec2 gun = Session()->BaseGun->object->Position();  // it may glide on
    bullet.object->SetAngle(AngleOf(gun - Vec2(bullet.object->Position())));
    // FlyTo moves the bullet and also tells whether it has arrived, so it must be called just once
    // a frame.
    there = FlyTo(bullet.object, gun, SPEED);
  }
  if (bulletHitFx) GamePoolManager::SpawnFx(bulletHitFx, bullet.object->Position());
  if (Session()->BaseGun->ActiveInTree()) Session()->BaseGun->Shock();
}

// ---- Seabed

Routine SeabedMonster::CRShoot() {
  constexpr int BLOTS = 2;
  CoreGameSoundExt::PlaySound(attackSound);
  figure->Play(shoot);
  StartRoutine(CRBackToIdle());
  co_await Seconds(0.6666667f);
  if (isAway) co_return;
  if (fx) GamePoolManager::SpawnFx(fx, object->Position());
  std::vector<Vec3> places;
  if (aimsAtBalls) places = Session()->GetAllActiveBallPositions();
  // TakePlace keeps away from the gun only when it makes up a place itself, so listed places near
  // the gun have to go first. If none is left, it makes them up.
  std::erase_if(places, CoversGun);
  for (int i = 0; i < BLOTS; i++) Spawn(TakePlace(places), 1.6f);
}

// ---- Snow

void SnowMonster::PlayHitSound() { CoreGameSoundExt::PlaySound(Either(hitSound, "HitBoss3")); }

Routine SnowMonster::CRShoot() {
  CoreGameSoundExt::PlaySound(Either(attackSound, "Boss3Attack"));
  figure->Play(shoot);
  StartRoutine(CRBackToIdle());
  co_await Seconds(1);
  if (isAway) co_return;
  CoverBalls();
  co_await Seconds(0.5f);
  // Started apart, not awaited, so the wait for the next attack doesn't include the storm's 6
  // seconds.
  StartRoutine(CRStorm());
}

void SnowMonster::CoverBalls() {
  if (!skillConfig) return;
  std::vector<BallController*> balls;
  for (BallController* ball : Session()->GetColorBalls())
    if (ball->IsNormalBall() && !ball->propObject && ball->distance > 0.5f) balls.push_back(ball);
  // Ends early when the balls run out: with a value1 of 5 and three fitting balls, three are
  // covered, each once.
  for (int i = 0; i < skillConfig->value1 && !balls.empty(); i++) {
    auto chosen = balls.begin() + CoreGameRandom::Range(0, int(balls.size()));
    BallController* ball = *chosen;
    balls.erase(chosen);
    // SetObstacle takes no argument, so the kind has to be in the ball's info before the call.
    ball->fixedBallInfo.obstacle = ExtraObstacleType::Snow;
    ball->SetObstacle();
    if (auto* snow = ball->obstacle ? ball->obstacle->Get<SnowObstacle>() : nullptr) snow->ReplayAnim();
  }
}

// Its storm ends with it.
void SnowMonster::OnDisable() {
  Monster::OnDisable();
  // CRStorm clears the flag only if it gets to its end, so a boss who goes earlier clears it here.
  // The session itself may already be gone by then.
  if (RollixController::IsInstanceValid()) Session()->isSnowStorm = false;
}

Routine SnowMonster::CRStorm() {
  Session()->isSnowStorm = true;
  // The prefab's own position serves as the place, so the storm appears where the prefab was laid
  // out.
  if (baseBossConfig->fireBullet) Spawn(baseBossConfig->fireBullet->LocalPosition());
  co_await LevelSeconds(6);
  Session()->isSnowStorm = false;
}
