// LevelVerdict.cpp: waits until a shot has done all that it does, and compares the result with the goal.
#include "level/ending/LevelVerdict.h"

#include "level/balls/BallStyle.h"
#include "level/boosters/LevelBoosters.h"
#include "level/chain/PathController.h"
#include "level/ending/LevelClock.h"
#include "level/guns/BaseGun.h"
#include "level/session/RollixController.h"

void LevelVerdict::Check(bool isBot) {
  StopCheck(isBot);
  (isBot ? crCheckResultBot : crCheckResult) = session.StartRoutine(CheckAfterShoot(isBot));
}

void LevelVerdict::StopCheck(bool isBot) { (isBot ? crCheckResultBot : crCheckResult).Stop(); }

Routine LevelVerdict::CheckAfterShoot(bool isBot) {
  co_await NextFrame();
  if (session.IsEnd()) co_return;
  // A ball that waits in a gate may still save a lost level, but a win doesn't wait for it.
  co_await Until([this, isBot] {
    const bool isSettled = IsSettled() || (IsSettledInSight() && IsGoalReached(isBot));
    return isSettled && !LevelBoosters::IsTNTActivation();
  });
  if (!session.IsEnd()) Judge(isBot);
}

// ---- Is everything over that the shot has set off?

namespace {
bool AnyBall(const RollixController& session, bool (*test)(const BallController*)) {
  for (const Ref<PathController>& path : session.curveControllers)
    for (const Ref<BallController>& ball : path->ballList)
      if (test(ball)) return true;
  return false;
}

// The ball may still make a match: it joins a chain, or is pulled back to the next group.
bool IsResolving(const BallController* ball) { return ball->isSnapping() || ball->needCheckMatchWhenPushBack; }

// After a revive a shot may run back into the gate, with the balls that it has joined. There it waits until the chain brings
// it out.
bool IsResolvingInSight(const BallController* ball) { return IsResolving(ball) && !ball->IsWaiting(); }

// These powers may be left when a level is won. All other balls have to go.
bool MustBeCleared(const BallController* ball) {
  const BallStyle style = ball->fixedBallInfo.style;
  return style != BallStyle::Thunder && style != BallStyle::GainRocket && style != BallStyle::ColoursBall;
}
}  // namespace

bool LevelVerdict::IsCurveOnCombo() const { return !BallController::InFlight().empty() || AnyBall(session, &IsResolving); }

bool LevelVerdict::IsSettledInSight() const {
  const bool isAtWork = session.IsStopped() || (session.BaseGun && session.BaseGun->isShooting) || SpecialAction::Any();
  return !isAtWork && BallController::InFlight().empty() && !AnyBall(session, &IsResolvingInSight);
}

Routine LevelVerdict::CRWaitForMatchFx() {
  if (session.IsEnd()) co_return;
  co_await Until([this] { return IsSettledInSight() && !LevelStop::Any(eStop::Fuse); });
}

// ---- The verdict

bool LevelVerdict::IsGoalReached(bool isBot) const {
  switch (session.targetType) {
    case TargetType::Collect: return session.CollectGoalOf(isBot).IsReached();
    case TargetType::Boss:
    case TargetType::SaveBird: return session.targetAmount == session.collectedAmount;
    default: return !AnyBall(session, &MustBeCleared);
  }
}

void LevelVerdict::Judge(bool isBot) {
  const bool isCollecting = session.targetType == TargetType::Collect;
  if (IsGoalReached(isBot)) return session.SetWin(isBot && isCollecting);
  if (session.HasShots()) {
    if (isCollecting) FeedClearedChains();
    return;
  }
  if (session.targetType == TargetType::Reward) session.SetWin();
  else session.SetGameover(eLoseReason::OutOfShoot);
}

// A level may ask for more balls than its chains hold. When nothing is left of them, all their balls come once more. In a
// match each side has its own chains.
void LevelVerdict::FeedClearedChains() {
  for (bool isBot : {false, true}) {
    std::vector<PathController*> side;
    for (const Ref<PathController>& path : session.curveControllers)
      if (path->isBotPath == isBot) side.push_back(path);
    const bool isCleared = std::ranges::all_of(side, [](const PathController* path) { return path->ballList.empty(); });
    if (!isCleared) continue;
    for (PathController* path : side) path->FeedAnew();
  }
}

// If the player has no shots left either, that is the reason of the loss. Then no chance to go on is offered, since a chain
// that is pulled back would need shots, and more shots would need a chain that rolls back.
Routine LevelVerdict::CRJudgeAtHole(PathController* path) {
  const LevelStop noShots(eStop::Shots);
  co_await NextFrame();
  // So may a booster that the player has just chosen.
  co_await Until([this, path] {
    const bool isBoosterAtWork = LevelBoosters::IsTNTActivation() || session.IsLockBoosterActive();
    const bool isSettled = session.delayCheckLose <= 0 && IsSettled() && !isBoosterAtWork;
    return session.IsEnd() || !path->isDragonNear() || isSettled;
  });
  const bool isDecidedByClock = session.IsPvp() && LevelClock::I->IsUp();
  if (session.IsEnd() || !path->isDragonNear() || isDecidedByClock) co_return;
  Judge(path->isBotPath);
  if (session.IsEnd()) co_return;
  if (session.IsPvp()) session.EndMatch(path->isBotPath ? session.BaseGun : session.OpponentGun, eLoseReason::UpToTheHole);
  else session.SetGameover(eLoseReason::UpToTheHole);
}
