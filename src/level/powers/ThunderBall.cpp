// ThunderBall.cpp: a thunder ball sends its bolts, and what they strike bursts.
#include "level/powers/ThunderBall.h"

#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/powers/PowerupLighting.h"
#include "level/powers/ThunderTargets.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// Turns an activated thunder ball into one bolt, or into three after a combo, and bursts the balls
// they strike. ActiveSpecialBall copies what a bolt needs into a Strike and then takes the ball
// out of its chain. The routines are static and run on the session, so they don't depend on the
// ball any more. Each bolt marks its targets, waits for its flight, destroys those that are left
// and lets the chain settle.
FIELDS_OF(ThunderBall, targetPowerRate, bulletPrefab, delayCombo, comboSpawnDistance)

void ThunderBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  const Strike strike = {.from = object->Position(),
                         .path = pathController,
                         .holder = owner,
                         .bullet = bulletPrefab,
                         .targetPowerRate = targetPowerRate,
                         .isBot = owner->isDestroyByBot,
                         .isHit = isHit};
  const bool isCombo = isHit && (origin.style == BallStyle::Thunder || origin.style == BallStyle::GainRocket);
  if (isCombo) RunGainRocketCombo2(strike);
  else Session()->StartRoutine(ActiveThunderBall(strike));
  LeaveChain();
}

// The ball splits into three parts, which move out to three sides. Each then sends a bolt.
void ThunderBall::RunGainRocketCombo2(const Strike& strike) {
  constexpr int PARTS = 3;
  Strike each = strike;
  // A combo needs isHit, so a power ball struck by one of these bolts doesn't get it passed on
  // from the shot.
  each.isHit = false;
  for (int i = 0; i < PARTS; i++) {
    Object* part = GamePoolManager::BallPool()->Spawn(RollixGlobalConfig::I->rollixObject.thunderBall, strike.from);
    // The parts move up, to the lower left and to the lower right. With the default delay of 0.15
    // they wait 0, 0.15 and 0.3 seconds, plus the 0.2 for moving out.
    Session()->StartRoutine(DelayActiveThunder(part, each, float(i) * 120, comboSpawnDistance, float(i) * delayCombo));
  }
}

Routine ThunderBall::DelayActiveThunder(Ref<Object> part, Strike strike, float angle, float distance, float interval) {
  constexpr float SECONDS_TO_MOVE_OUT = 0.2f;
  const SpecialAction acting = SpecialAction::Begin();
  part->SetLocalScale(1.0f);
  // The bolt starts from where the part ends up. The strike is this routine's own copy, so the
  // other parts keep their starting point.
  strike.from = part->Position() + Vec3(Direction(90 + angle) * distance);
  Tweens::Move(part, strike.from, SECONDS_TO_MOVE_OUT).SetTarget(Session()->object);
  co_await Seconds(interval + SECONDS_TO_MOVE_OUT);
  GamePoolManager::BallPool()->Despawn(part);
  co_await ActiveThunderBall(strike);
}

Routine ThunderBall::ActiveThunderBall(Strike strike) {
  const SpecialAction acting = SpecialAction::Begin();
  co_await NextFrame();  // The thunder ball leaves its chain first.
  CoreGameSound::FromAfar(strike.isBot)->PlaySoundOne("ThunderActive");
  std::vector<BallTarget> targets;
  for (BallController* ball : ThunderTargets::ForBall(strike.path, strike.targetPowerRate)) {
    // The mark holds during the flight. Another bolt that looks for a power ball, for example,
    // passes over one that is marked.
    ball->destroyBy = strike.holder;
    targets.push_back(ball);
  }
  if (targets.empty()) co_return;
  BallTarget center = targets[targets.size() / 2];
  // Remembered before the flight, since the ball in the middle may be gone when the bolt arrives,
  // and its chain must settle even so.
  Ref<PathController> centerPath = center.Ball() ? center.Ball()->PathController : Ref<PathController>();
  RoutineHandle flight = PowerupLighting::Launch(strike.bullet, strike.from, center, strike.isBot);
  co_await flight;

  const CoreGameSound::FromAfar opponent(strike.isBot);
  int gap = PathController::ANYWHERE;  // the index of the frontmost ball that goes
  for (const BallTarget& target : targets) {
    BallController* ball = target.Ball();
    if (!ball) continue;  // Something else has destroyed it meanwhile.
    // Indexes count from the front, so the smallest is wanted: 7, 5 and 6 give 5. It is read
    // before DestroyBall, while the ball still has its place.
    gap = gap == PathController::ANYWHERE ? ball->IndexOnPath : std::min(gap, ball->IndexOnPath);
    ball->destroyBy = nullptr;
    const bool isPower = ball->ball->isPower;
    // A power ball is destroyed as if by a thunder ball, and learns whether a shot was behind it.
    // Any other ball goes by its own style, with itself as the origin.
    ball->DestroyBall({.by = isPower ? BallStyle::Thunder : ball->fixedBallInfo.style,
                       .origin = isPower ? nullptr : ball,
                       .isHit = isPower && strike.isHit,
                       .isForced = strike.isBot});
  }
  if (centerPath) centerPath->Settle(strike.isBot, gap);
}
