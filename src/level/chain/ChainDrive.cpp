// ChainDrive.cpp: which ball leads, and how the others of its group follow.
#include "level/chain/ChainDrive.h"

#include "level/chain/BallChain.h"
#include "level/session/RollixController.h"

namespace {
// The next group in front of the rear one waits at the start, too.
bool IsNextGroupAtStart(const BallChain& chain) {
  const BallController* next = chain.BallAt(chain.RearGroup().ballHolders.front()->IndexOnPath - 1);
  return next && next->targetDistance <= 0;
}

// The front ball goes on, but no farther than to the next group.
void DriveFrontBall(const BallChain& chain, BallController* front, float step) {
  float target = front->targetDistance + step;
  const BallController* next = chain.BallAt(front->IndexOnPath - 1);
  const bool isGroupAhead = next && next->distance > 0;
  if (isGroupAhead) {
    const float touching = next->distance - Session()->ballSize;
    target = std::min(target, std::max(front->targetDistance, touching));
  }
  front->targetDistance = std::max(0.0f, target);
}

// The others of the group follow the front ball, and as many balls come out of the start as there is room for.
void DriveRearGroup(const BallChain& chain, float step) {
  const float ballSize = Session()->ballSize;
  const std::vector<Ref<BallController>>& balls = chain.RearGroup().ballHolders;
  DriveFrontBall(chain, balls.front(), step);
  const BallController* ahead = balls.front();
  for (size_t i = 1; i < balls.size(); i++) {
    BallController* ball = balls[i];
    if (ball->joining) {
      const float room = ahead->targetDistance - ball->joining->Room();  // A shot that joins gets its room step by step.
      ball->targetDistance = std::max(0.0f, std::min(ball->targetDistance + step, room));
    } else {
      const bool wasWaiting = ball->targetDistance <= 0;
      ball->targetDistance = std::max(0.0f, ahead->targetDistance - ballSize);
      const bool isStillWaiting = wasWaiting && ball->targetDistance <= 0;
      if (isStillWaiting) return;  // There is no room yet for this ball, nor for those behind it.
    }
    ahead = ball;
  }
}

void DriveHeadGroup(const BallChain& chain, float stepBack) {
  for (const Ref<BallController>& ball : chain.HeadGroup().ballHolders) {
    const bool isMovedOtherwise = ball->IsPushBack || ball->IsSnapBack;
    if (!isMovedOtherwise) ball->targetDistance = std::max(0.0f, ball->targetDistance + stepBack);
  }
}
}  // namespace

BallController* ChainDrive::LeadingBall(const BallChain& chain) const {
  if (chain.groups.empty() || chain.ballList.empty()) return nullptr;
  return IsForward() ? chain.RearGroup().ballHolders.front().Get() : chain.HeadGroup().ballHolders.back().Get();
}

// ---- How fast

bool ChainDrive::GetIsDanger(const BallChain& chain) const {
  return !chain.groups.empty() && chain.RearGroup().ballHolders.front()->targetDistance > trueDangerLength;
}

float ChainDrive::UsualSpeed(const BallChain& chain) const {
  if (GetIsDanger(chain)) return pathNearSpeed;
  // If the last few balls are where no shot reaches them, they hurry on.
  constexpr float HURRY = 1.5f;
  const auto isHidden = [](const Ref<BallController>& ball) { return ball->IsHidden(); };
  const bool isOutOfReach = chain.IsNearlyGone() && std::ranges::all_of(chain.ballList, isHidden);
  return isOutOfReach ? std::max(pathSpeed, HURRY) : pathSpeed;
}

// ---- How far

void ChainDrive::CountStep(float step) {
  headDistance += step;
  if (IsForward()) travelled += step;
}

bool ChainDrive::MustWait(const BallChain& chain) const { return IsForward() && IsNextGroupAtStart(chain); }

void ChainDrive::Drive(const BallChain& chain, float step) const {
  if (IsForward()) DriveRearGroup(chain, step);
  else DriveHeadGroup(chain, step);
}
