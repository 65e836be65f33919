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

bool IsWanted(BallStyle style) {
  const TargetInfo* target = Session()->targetCollectDict.Find(style);
  return target && !target->Done();
}

// The largest first.
std::vector<Balls> Runs() {
  std::vector<Balls> runs = Session()->GetConnectBallsList(0.1f, false, true);
  std::stable_sort(runs.begin(), runs.end(), [](const Balls& a, const Balls& b) { return a.size() > b.size(); });
  return runs;
}

// Stones are wanted: what stands before them has to go, from the head on.
Balls FirstBehindStones(const PathController* path) {
  Balls targets;
  if (!path) return targets;
  for (const Ref<BallController>& ball : path->ballList) {
    if (targets.empty()) {
      if (ball->destroyBy || ball->fixedBallInfo.style == BallStyle::Stone) continue;
      targets.push_back(ball);
      if (!ball->IsColorBall()) break;
    } else {
      if (!ball->IsColorBall() || ball->destroyBy || ball->fixedBallInfo.clearStyle != targets[0]->fixedBallInfo.clearStyle) break;
      targets.push_back(ball);
    }
  }
  return targets;
}

Balls WantedBalls() {
  Balls balls = Session()->GetAllShowingBalls();
  std::erase_if(balls, [](const BallController* ball) { return bool(ball->destroyBy); });
  CoreGameRandom::CShuffle(balls);
  for (const auto& [style, target] : Session()->targetCollectDict)
    for (BallController* ball : balls) {
      if (target.Done() || ball->fixedBallInfo.style != style) continue;
      if (ball->IsColorBall() && ball->PathController) return ball->PathController->GetMatchList(ball);
      Balls one;
      one.push_back(ball);
      return one;
    }
  return {};
}

// A bolt that flies to a ball behind the gate finds nothing there, and the chain would never close up.
void LeaveOutWhatWaitsInTheGate(Balls& targets) {
  std::erase_if(targets, [](const BallController* ball) { return !ball->ActiveInTree(); });
}

Balls ChooseTargets(const ThunderBall::Strike& strike) {
  Balls powers = Session()->GetAllShowingBalls();
  std::erase_if(powers, [](const BallController* ball) { return !ball->ball->isPower || ball->destroyBy; });
  Balls targets;
  if (!powers.empty() && Random::Session().Range(0, 100) < strike.targetPowerRate) {
    targets.push_back(Random::Session().Pick(powers));
  } else if (Session()->targetType == TargetType::Collect) {
    targets = IsWanted(BallStyle::Stone) ? FirstBehindStones(strike.path) : WantedBalls();
  } else if (std::vector<Balls> runs = Runs(); !runs.empty()) {
    targets = runs[0];
  }
  LeaveOutWhatWaitsInTheGate(targets);
  if (!targets.empty()) return targets;
  for (Balls& run : Runs())
    if (!run.empty() && !run[0]->destroyBy) return run;
  return targets;
}
}  // namespace

// ---- The ball

void ThunderBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  Strike strike = {object->Position(), pathController, owner, bulletPrefab, targetPowerRate, owner->isDestroyByBot, isHit};
  if (isHit && (origin.style == BallStyle::Thunder || origin.style == BallStyle::GainRocket)) RunGainRocketCombo2(strike);
  else Session()->StartRoutine(ActiveThunderBall(strike));
  PathController* path = owner->PathController;
  if (!path) return;
  int index = owner->IndexOnPath;
  path->RemoveBall(owner);
  path->CloseUp(owner->isDestroyByBot, index);
}

// It splits into three that strike one after the other.
void ThunderBall::RunGainRocketCombo2(const Strike& strike) {
  Strike each = strike;
  each.isHit = false;
  for (int i = 0; i < 3; i++) {
    Object* part = GamePoolManager::BallPool()->Spawn(RollixGlobalConfig::I->rollixObject.thunderBall, strike.from);
    Session()->StartRoutine(DelayActiveThunder(part, each, float(i) * 120, comboSpawnDistance, float(i) * delayCombo));
  }
}

Routine ThunderBall::DelayActiveThunder(Ref<Object> part, Strike strike, float angle, float distance, float interval) {
  constexpr float MOVE = 0.2f;
  SpecialAction acting = SpecialAction::Begin();
  part->SetLocalScale(1.0f);
  strike.from = part->Position() + Vec3(Direction(90 + angle) * distance);
  Tweens::Move(part, strike.from, MOVE).SetTarget(Session()->object);
  co_await Seconds(interval + MOVE);
  GamePoolManager::BallPool()->Despawn(part);
  co_await ActiveThunderBall(strike);
}

Routine ThunderBall::ActiveThunderBall(Strike strike) {
  SpecialAction acting = SpecialAction::Begin();
  co_await NextFrame();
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

  CoreGameSound::FromAfar opponent(strike.isBot);
  int first = -1;  // where the gap will be
  for (const BallTarget& target : targets) {
    BallController* ball = target.Ball();
    if (!ball) continue;  // something else was faster
    first = first < 0 ? ball->IndexOnPath : std::min(first, ball->IndexOnPath);
    ball->destroyBy = nullptr;
    bool power = ball->ball->isPower;
    BallController* cause = power ? nullptr : ball;
    ball->DestroyBall({.by = power ? BallStyle::Thunder : ball->fixedBallInfo.style,
                       .origin = cause,
                       .isHit = power && strike.isHit,
                       .isForced = strike.isBot});
  }
  if (centerPath) centerPath->Settle(strike.isBot, first);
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
  constexpr float PULSE = 1 / 6.0f;
  ClearParticles();
  Tweens::Kill(object);
  object->SetLocalScale(1.0f);
  Tweens::Scale(object, 2, PULSE).SetLoops(3, eLoopType::Yoyo);
  co_await Seconds(2 * PULSE);
  Tweens::Scale(object, 1, 1).SetEase(eEase::OutQuad);
  co_await NextFrame();
  float wanted = AngleOf(Vec2(target.Place()) - Vec2(object->Position())) + rotateOffset;
  object->SetAngle(object->Angle() + Clamp(DeltaAngle(object->Angle(), wanted), -rotateSpeed, rotateSpeed));
  for (bool there = false; !there;) {
    co_await NextFrame();
    there = FlyTo(object, target.Place(), flySpeed);
  }
  Tweens::Kill(object);
  CoreGameSound::FromAfar(isBot)->PlayMatch(0);
  if (BallController* ball = target.Ball()) ball->isTargeted = false;
  GamePoolManager::BallPool()->Despawn(object);
}
