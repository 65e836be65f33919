// BossMissiles.cpp: what the missiles of bosses do to balls and chains.
#include "level/bosses/BossMissiles.h"

#include "engine/physics/Physics.h"
#include "engine/render/SpriteRenderer.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CameraShake.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// Carries out what a boss's missile does once it is in the level. Seeds move in Update until they
// meet a ball or leave the level, while the other two start a routine in OnEnable that waits for
// its delay and then acts once. Seeds and changers both pass the balls they hit to TurnInto;
// shovers touch only the speed of whole chains.
FIELDS_OF(ForestMonster_Bullet, moveSpeed, checkLayer, Optional(hitFx))
FIELDS_OF(BallChanger, delay, radius, becomes, checkLayer, Optional(dyed))
FIELDS_OF(ChainShover, delay, speed, seconds)

// Makes a ball of a chain another one, without its cover.
static void TurnInto(BallStyle style, BallController* ball) {
  // The cover goes first, so the copy below is taken from a ball without it. Both styles are set
  // because runs of one color are compared by `clearStyle`.
  ball->TryRemoveObstacle();
  FixedBallInfo changed = ball->fixedBallInfo;
  changed.style = changed.clearStyle = style;
  ball->Clear();
  ball->ChangeData(changed);
  // Only a new color goes on to the count and to the check whether it now fits its neighbors
  // across a gap.
  if (!IsColor(style)) return;
  LevelColors::I->CountBall(style, 1);
  ball->PathController->CheckPushBackAround(ball->IndexOnPath, false);
}

// ---- The seed

void ForestMonster_Bullet::Update() {
  constexpr float SQUARED_REACH = 15;  // from the middle of the level
  if (Session()->IsStopped()) return;
  object->SetPosition(object->Position() + moveDirect * (moveSpeed * CoreGameTime::deltaTime()));
  const Collider* collider = Physics::OverlapPoint(object->Position(), checkLayer);
  BallController* ball = collider ? BallController::OfChain(collider) : nullptr;
  // Both sides are squared, so the seed goes back to its pool beyond about 3.87 units (3.87 * 3.87
  // is about 15).
  const bool hasLeftLevel = object->Position().LengthSquared() > SQUARED_REACH;
  if (!ball && !hasLeftLevel) return;
  if (ball) {
    // A ball without a color stays as it is, but it uses up the seed all the same.
    if (ball->IsColorBall()) TurnInto(BallStyle::Grass, ball);
    if (hitFx) GamePoolManager::SpawnFx(hitFx, ball->object->Position());
  }
  GamePoolManager::FxPool()->Despawn(object);
}

// ---- BallChanger

void BallChanger::OnEnable() { StartRoutine(CRFall()); }

Routine BallChanger::CRFall() {
  const bool isRandom = becomes == NO_BALL;
  // Drawn once, before the wait, so the dyed parts show the very color that all balls hit will
  // get.
  const BallStyle chosen = isRandom ? LevelColors::I->GetRandomColorBallStyle(NO_BALL) : becomes;
  if (IsColor(chosen))
    for (const Ref<SpriteRenderer>& part : dyed) part->color = RollixGlobalConfig::I->aimColors.at(size_t(chosen));
  co_await LevelSeconds(delay);
  if (Session()->IsEnd()) co_return;
  // The balls are looked up only after the delay: those that have rolled away by then are spared.
  for (const Collider* collider : Physics::OverlapCircle(object->Position(), radius, checkLayer)) {
    BallController* ball = BallController::OfChain(collider);
    if (ball && ball->IsColorBall()) TurnInto(chosen, ball);
  }
}

// ---- ChainShover

void ChainShover::OnEnable() { StartRoutine(CRShove()); }

Routine ChainShover::CRShove() {
  co_await LevelSeconds(delay);
  if (Session()->IsEnd()) co_return;
  for (const Ref<PathController>& path : Session()->curveControllers) {
    // A chain that is still being shoved has another factor too, so a second shove doesn't prolong
    // the first.
    const bool isUsualSpeed = path->drive.speedMultiplier == 1;
    if (!isUsualSpeed || path->IsWarning()) continue;
    CameraShake::I->TriggerShake();
    path->drive.speedMultiplier = speed;
    path->DelaySetSpeedMultiplier(1, seconds, PathController::eHeldTime::Counts);
  }
}
