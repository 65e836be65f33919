// ThunderBall.cpp: which balls a bolt strikes, and how it flies there.
#include "gameplay/balls/ThunderBall.h"

#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(PowerupLighting, flySpeed, rotateOffset, rotateSpeed, particles)
FIELDS_OF(ThunderBall, targetPowerRate, bulletPrefab, delayCombo, comboSpawnDistance)

namespace {
using Balls = std::vector<BallController*>;

// The level's goal is to collect such balls, and some are still missing.
bool IsWanted(BallStyle style) {
  const TargetInfo* target = Session()->targetCollectDict.Find(style);
  return target && !target->Done();
}

// Balls of one color that touch each other. The longest run comes first.
std::vector<Balls> RunsByLength() {
  std::vector<Balls> runs = Session()->GetConnectBallsList(0.1f, false, true);
  std::ranges::stable_sort(runs, [](const Balls& a, const Balls& b) { return a.size() > b.size(); });
  return runs;
}

// To collect stones, the player needs them at the head of the chain. So this finds the frontmost balls that aren't stones:
// one special ball, or a run of one color.
Balls FirstBehindStones(const PathController* path) {
  Balls targets;
  if (!path) return targets;
  for (const Ref<BallController>& ball : path->ballList) {
    if (targets.empty()) {
      if (ball->destroyBy || ball->fixedBallInfo.style == BallStyle::Stone) continue;
      targets.push_back(ball);
      if (!ball->IsColorBall()) break;
    } else {
      const bool isSameColor = ball->IsColorBall() && ball->fixedBallInfo.clearStyle == targets[0]->fixedBallInfo.clearStyle;
      if (!isSameColor || ball->destroyBy) break;
      targets.push_back(ball);
    }
  }
  return targets;
}

// A random ball that the goal asks for. A ball with a color brings its whole run.
Balls WantedBalls() {
  Balls balls = Session()->GetAllShowingBalls();
  std::erase_if(balls, [](const BallController* ball) { return bool(ball->destroyBy); });
  CoreGameRandom::CShuffle(balls);
  for (const auto& [style, target] : Session()->targetCollectDict) {
    if (target.Done()) continue;
    auto found = std::ranges::find_if(balls, [style](const BallController* ball) { return ball->fixedBallInfo.style == style; });
    if (found == balls.end()) continue;
    BallController* ball = *found;
    if (ball->IsColorBall() && ball->PathController) return ball->PathController->GetMatchList(ball);
    return Balls(1, ball);
  }
  return {};
}

Balls PreferredTargets(const ThunderBall::Strike& strike) {
  Balls powers = Session()->GetAllShowingBalls();
  std::erase_if(powers, [](const BallController* ball) { return !ball->ball->isPower || ball->destroyBy; });
  const bool isForPower = !powers.empty() && Random::Session().Range(0, 100) < strike.targetPowerRate;
  if (isForPower) return Balls(1, Random::Session().Pick(powers));
  if (Session()->targetType == TargetType::Collect)
    return IsWanted(BallStyle::Stone) ? FirstBehindStones(strike.path) : WantedBalls();
  const std::vector<Balls> runs = RunsByLength();
  return runs.empty() ? Balls() : runs[0];
}

Balls ChooseTargets(const ThunderBall::Strike& strike) {
  Balls targets = PreferredTargets(strike);
  // Balls that still wait behind the gate can't be struck. A bolt for them would leave a gap that never closes.
  std::erase_if(targets, [](const BallController* ball) { return !ball->ActiveInTree(); });
  if (!targets.empty()) return targets;
  for (Balls& run : RunsByLength())
    if (!run.empty() && !run[0]->destroyBy) return run;
  return {};
}
}  // namespace

// ---- The ball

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
  each.isHit = false;
  for (int i = 0; i < PARTS; i++) {
    Object* part = GamePoolManager::BallPool()->Spawn(RollixGlobalConfig::I->rollixObject.thunderBall, strike.from);
    Session()->StartRoutine(DelayActiveThunder(part, each, float(i) * 120, comboSpawnDistance, float(i) * delayCombo));
  }
}

Routine ThunderBall::DelayActiveThunder(Ref<Object> part, Strike strike, float angle, float distance, float interval) {
  constexpr float SECONDS_TO_MOVE_OUT = 0.2f;
  const SpecialAction acting = SpecialAction::Begin();
  part->SetLocalScale(1.0f);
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
  for (BallController* ball : ChooseTargets(strike)) {
    ball->destroyBy = strike.holder;
    targets.push_back(ball);
  }
  if (targets.empty()) co_return;
  BallTarget center = targets[targets.size() / 2];
  Ref<PathController> centerPath = center.Ball() ? center.Ball()->PathController : Ref<PathController>();
  RoutineHandle flight = PowerupLighting::Launch(strike.bullet, strike.from, center, strike.isBot);
  co_await flight;

  const CoreGameSound::FromAfar opponent(strike.isBot);
  int gap = PathController::ANYWHERE;  // the index of the frontmost ball that goes
  for (const BallTarget& target : targets) {
    BallController* ball = target.Ball();
    if (!ball) continue;  // Something else has destroyed it meanwhile.
    gap = gap == PathController::ANYWHERE ? ball->IndexOnPath : std::min(gap, ball->IndexOnPath);
    ball->destroyBy = nullptr;
    const bool isPower = ball->ball->isPower;
    ball->DestroyBall({.by = isPower ? BallStyle::Thunder : ball->fixedBallInfo.style,
                       .origin = isPower ? nullptr : ball,
                       .isHit = isPower && strike.isHit,
                       .isForced = strike.isBot});
  }
  if (centerPath) centerPath->Settle(strike.isBot, gap);
}

// ---- The bolt

void PowerupLighting::ClearParticles() {
  for (const Ref<ParticleSystem>& each : particles) {
    each->Clear(false);
    each->Play(false);
  }
}

RoutineHandle PowerupLighting::Launch(const Ref<Object>& prefab, Vec3 from, BallTarget target, bool isBot) {
  auto* bolt = GamePoolManager::BallPool()->Spawn(prefab, from)->Get<PowerupLighting>();
  return bolt->StartRoutine(bolt->CRActive(target, isBot));
}

Routine PowerupLighting::CRActive(BallTarget target, bool isBot) {
  // The bolt swells and shrinks on the spot. It begins to swell again as it sets out, and shrinks on its way.
  constexpr float SECONDS_OF_PULSE = 1 / 6.0f;
  ClearParticles();
  Tweens::Kill(object);
  object->SetLocalScale(1.0f);
  Tweens::Scale(object, 2, SECONDS_OF_PULSE).SetLoops(3, eLoopType::Yoyo);
  co_await Seconds(2 * SECONDS_OF_PULSE);
  Tweens::Scale(object, 1, 1).SetEase(eEase::OutQuad);
  co_await NextFrame();

  const float wantedAngle = AngleOf(Vec2(target.Place()) - Vec2(object->Position())) + rotateOffset;
  const float turn = DeltaAngle(object->Angle(), wantedAngle);
  object->SetAngle(object->Angle() + Clamp(turn, -rotateSpeed, rotateSpeed));
  bool hasArrived = false;
  while (!hasArrived) {
    co_await NextFrame();
    hasArrived = FlyTo(object, target.Place(), flySpeed);
  }
  Tweens::Kill(object);
  CoreGameSound::FromAfar(isBot)->PlayMatch(0);
  if (BallController* ball = target.Ball()) ball->isTargeted = false;
  GamePoolManager::BallPool()->Despawn(object);
}
