// Monsters.cpp: how each kind of boss attacks.
#include "level/bosses/Monsters.h"

#include "engine/animation/Skeleton.h"
#include "engine/core/Random.h"
#include "engine/render/LineRenderer.h"
#include "level/balls/BaseBall.h"
#include "level/balls/BaseObstacle.h"
#include "level/bosses/BossMissiles.h"
#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/powers/FlyTo.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

FIELDS_OF(DesertMonster)
FIELDS_OF(ForestMonster, shootPos, aimsAtBalls)
FIELDS_OF(LavaMonster, attack1Sound, shootPos, Optional(bulletHitFx))
FIELDS_OF(SeabedMonster, Optional(fx), aimsAtBalls)
FIELDS_OF(SnowMonster)

namespace {
// Something that lands there would cover the gun.
bool CoversGun(Vec3 place) {
  constexpr float NEAR = 1.9f;
  return Vec2(place - Session()->BaseGun->object->Position()).Length() <= NEAR;
}

// Takes a random place out of the list. If the list is empty, returns a random place of the level beside the gun.
Vec3 TakePlace(std::vector<Vec3>& places) {
  Random& random = Random::Session();
  if (!places.empty()) {
    const auto chosen = places.begin() + random.Range(0, int(places.size()));
    const Vec3 place = *chosen;
    places.erase(chosen);
    return place;
  }
  while (true) {
    const float fromMiddle = float(random.Range(1, 4));
    const Vec3 place = Vec3(Direction(random.Range(0.0f, 360.0f)) * fromMiddle);
    if (!CoversGun(place)) return place;
  }
}

// The sound that the template of a boss names, or the usual one of its kind.
std::string_view SoundOr(std::string_view own, std::string_view usual) { return own.empty() ? usual : own; }

// Gives an object back to its pool when the routine that keeps it ends: at its target, or earlier, when the boss falls or
// leaves.
struct Thrown {
  Ref<Object> object;
  ~Thrown() {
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
  co_await BaseBoss::CRAttack();
  while (true) {
    co_await IsWaitForNextAttack();
    co_await Until([this] { return CanAttach() && !isAway; });
    co_await CRShoot();
  }
}

void Monster::Spawn(Vec3 place, float scale) {
  const Ref<Object>& original = baseBossConfig->fireBullet;
  if (!original) return;
  Object* bullet = GamePoolManager::FxPool()->Spawn(original, place);
  bullet->SetLocalScale(original->LocalScale() * scale);
}

// In the attacks below, a boss that must leave before it has thrown drops the attack.

// ---- Desert

void DesertMonster::PlayHitSound() { CoreGameSoundExt::PlaySound(SoundOr(hitSound, "HitBoss2")); }

Routine DesertMonster::CRShoot() {
  constexpr int WHIRLS = 2;
  figure->Play(shoot);
  StartRoutine(CRBackToIdle());
  CoreGameSoundExt::PlaySound(SoundOr(attackSound, "Boss2Attack"));
  std::vector<Vec3> places = Session()->GetAllActiveBallPositions();
  for (int i = 0; i < WHIRLS; i++) Spawn(TakePlace(places));
  co_return;
}

// ---- Forest

void ForestMonster::PlayHitSound() { CoreGameSoundExt::PlaySound(SoundOr(hitSound, "HitBoss1")); }

Routine ForestMonster::CRShoot() {
  constexpr float SECONDS_UNTIL_THROW = 0.6f;
  constexpr Vec2 DOWN = {0, -1};
  figure->Play(shoot);
  StartRoutine(CRBackToIdle());
  co_await LevelSeconds(SECONDS_UNTIL_THROW);
  if (isAway) co_return;
  CoreGameSoundExt::PlaySound(SoundOr(attackSound, "Boss1Attack"));
  if (!baseBossConfig->fireBullet) co_return;
  const Vec3 start = shootPos->Position();
  std::vector<Vec3> places;
  if (aimsAtBalls) places = Session()->GetAllActiveBallPositions();
  Object* seed = GamePoolManager::SpawnFx(baseBossConfig->fireBullet, start);
  const Vec2 direction = places.empty() ? DOWN : Vec2(TakePlace(places) - start).Normalized();
  seed->Get<ForestMonster_Bullet>()->moveDirect = direction;
}

// ---- Lava

// Some figures throw something on a rope. Its line reaches from the hand to what was thrown.
static void DrawRope(const Object& thrown, Vec2 hand) {
  for (LineRenderer* rope : thrown.GetAllInChildren<LineRenderer>()) rope->points = {hand, Vec2(thrown.Position())};
}

Routine LavaMonster::CRShoot() {
  constexpr float SPEED = 5, SECONDS_UNTIL_THROW = 1.1f;
  CoreGameSoundExt::PlaySound(attack1Sound);
  figure->Play(shoot);
  StartRoutine(CRBackToIdle());
  co_await LevelSeconds(SECONDS_UNTIL_THROW);
  if (isAway || !baseBossConfig->fireBullet) co_return;
  Vec3 hand = shootPos->Position();
  const Thrown bullet{GamePoolManager::SpawnFx(baseBossConfig->fireBullet, hand)};
  CoreGameSoundExt::PlaySound(attackSound);
  bool hasArrived = false;
  while (!hasArrived) {
    if (!isAway) hand = shootPos->Position();
    DrawRope(*bullet.object, hand);
    if (!Session()->IsStopped()) {
      const Vec2 gun = Session()->BaseGun->object->Position();  // The gun may move on meanwhile.
      bullet.object->SetAngle(AngleOf(gun - Vec2(bullet.object->Position())));
      hasArrived = FlyTo(bullet.object, gun, SPEED);
    }
    co_await NextFrame();
  }
  if (bulletHitFx) GamePoolManager::SpawnFx(bulletHitFx, bullet.object->Position());
  if (Session()->BaseGun->ActiveInTree()) Session()->BaseGun->Shock();
}

// ---- Seabed

Routine SeabedMonster::CRShoot() {
  constexpr int BLOTS = 2;
  constexpr float SCALE_OF_BLOT = 1.6f, SECONDS_UNTIL_SQUIRT = 0.6666667f;
  CoreGameSoundExt::PlaySound(attackSound);
  figure->Play(shoot);
  StartRoutine(CRBackToIdle());
  co_await LevelSeconds(SECONDS_UNTIL_SQUIRT);
  if (isAway) co_return;
  if (fx) GamePoolManager::SpawnFx(fx, object->Position());
  std::vector<Vec3> places;
  if (aimsAtBalls) places = Session()->GetAllActiveBallPositions();
  std::erase_if(places, CoversGun);
  for (int i = 0; i < BLOTS; i++) Spawn(TakePlace(places), SCALE_OF_BLOT);
}

// ---- Snow

void SnowMonster::PlayHitSound() { CoreGameSoundExt::PlaySound(SoundOr(hitSound, "HitBoss3")); }

Routine SnowMonster::CRShoot() {
  constexpr float SECONDS_UNTIL_SNOW = 1, SECONDS_UNTIL_STORM = 0.5f;
  CoreGameSoundExt::PlaySound(SoundOr(attackSound, "Boss3Attack"));
  figure->Play(shoot);
  StartRoutine(CRBackToIdle());
  co_await LevelSeconds(SECONDS_UNTIL_SNOW);
  if (isAway) co_return;
  CoverBalls();
  co_await LevelSeconds(SECONDS_UNTIL_STORM);
  StartRoutine(CRStorm());
}

void SnowMonster::CoverBalls() {
  constexpr float OUT_OF_START = 0.5f;
  if (!skillConfig) return;
  const int count = skillConfig->value1;
  std::vector<BallController*> balls;
  for (BallController* ball : Session()->GetColorBalls())
    if (ball->IsNormalBall() && !ball->propObject && ball->distance > OUT_OF_START) balls.push_back(ball);
  for (int i = 0; i < count && !balls.empty(); i++) {
    const auto chosen = balls.begin() + CoreGameRandom::Range(0, int(balls.size()));
    BallController* ball = *chosen;
    balls.erase(chosen);
    ball->fixedBallInfo.obstacle = ExtraObstacleType::Snow;
    ball->SetObstacle();
    auto* snow = ball->obstacle ? ball->obstacle->Get<SnowObstacle>() : nullptr;
    if (snow) snow->ReplayAnim();
  }
}

Routine SnowMonster::CRStorm() {
  constexpr float SECONDS_OF_STORM = 6;
  Session()->isSnowStorm = true;
  if (baseBossConfig->fireBullet) Spawn(baseBossConfig->fireBullet->LocalPosition());
  co_await LevelSeconds(SECONDS_OF_STORM);
  Session()->isSnowStorm = false;
}

// If the boss goes during its storm, CRStorm never comes to its end.
void SnowMonster::OnDisable() {
  Monster::OnDisable();
  if (RollixController::IsInstanceValid()) Session()->isSnowStorm = false;
}
