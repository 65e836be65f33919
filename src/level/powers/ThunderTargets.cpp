// ThunderTargets.cpp: the rules by which a bolt chooses its balls, in their order.
#include "level/powers/ThunderTargets.h"

#include "engine/core/Random.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/chain/PathController.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

namespace {
using Balls = ThunderTargets::Balls;

bool IsLonger(const Balls& a, const Balls& b) { return a.size() > b.size(); }

// All balls in sight, as runs of one color that touch each other.
std::vector<Balls> Runs() {
  constexpr float OUT_OF_START = 0.1f;
  return Session()->GetConnectBallsList(OUT_OF_START, /*includeHiddenBall*/ false, /*checkNormalBallOnly*/ true);
}

std::vector<Balls> RunsByLength() {
  std::vector<Balls> runs = Runs();
  std::ranges::stable_sort(runs, IsLonger);
  return runs;
}

// The level's goal is to collect such balls, and some are still missing.
bool IsWanted(BallStyle style) {
  const TargetInfo* target = Session()->targetCollectDict.Find(style);
  return target && !target->Done();
}

// To collect stones, the player needs them at the head of the chain. So this finds the frontmost balls that aren't stones:
// one special ball, or a run of one color.
Balls FirstBehindStones(const PathController* path) {
  Balls targets;
  if (!path) return targets;
  for (const Ref<BallController>& ball : path->ballList) {
    if (targets.empty()) {
      if (ball->destroyBy || ball->IsStone()) continue;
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

Balls PreferredTargets(const PathController* path, int targetPowerRate) {
  Balls powers = Session()->GetAllShowingBalls();
  std::erase_if(powers, [](const BallController* ball) { return !ball->ball->isPower || ball->destroyBy; });
  const bool isForPower = !powers.empty() && Random::Session().Range(0, 100) < targetPowerRate;
  if (isForPower) return Balls(1, Random::Session().Pick(powers));
  if (Session()->targetType == TargetType::Collect) return IsWanted(BallStyle::Stone) ? FirstBehindStones(path) : WantedBalls();
  const std::vector<Balls> runs = RunsByLength();
  return runs.empty() ? Balls() : runs[0];
}
}  // namespace

Balls ThunderTargets::ForBall(const PathController* path, int targetPowerRate) {
  Balls targets = PreferredTargets(path, targetPowerRate);
  // Balls that still wait behind the gate can't be struck. A bolt for them would leave a gap that never closes.
  std::erase_if(targets, [](const BallController* ball) { return !ball->ActiveInTree(); });
  if (!targets.empty()) return targets;
  for (Balls& run : RunsByLength())
    if (!run.empty() && !run[0]->destroyBy) return run;
  return {};
}

Balls ThunderTargets::ForToken() {
  Balls longest;
  for (Balls& run : Runs())
    if (!IsLonger(longest, run)) longest = std::move(run);
  return longest;
}
