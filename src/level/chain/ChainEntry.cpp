// ChainEntry.cpp: on which side of the ball that it has hit a shot enters the chain, and where exactly.
#include "level/chain/ChainEntry.h"

#include "level/balls/BaseBall.h"
#include "level/chain/PathController.h"
#include "level/session/RollixController.h"

namespace {
bool IsHitFromBehind(const BallController& hit, Vec2 normal) {
  constexpr float FROM_THE_SIDE = 1e-7f;  // A shot that comes exactly from the side counts as one from the front.
  return Dot(Vec2(hit.MoveDirect), normal) < -FROM_THE_SIDE;
}

// A player who taps twice mustn't part balls that are about to burst. If the shot would do that, this is the rearmost of
// those balls, and the shot joins them there. Otherwise it is null.
BallController* FindRearOfBurst(const BallController& shot, BallController& hit, bool isBehindHit) {
  const bool isSameColor = shot.fixedBallInfo.clearStyle == hit.fixedBallInfo.clearStyle;
  if (isSameColor) return nullptr;
  const PathController* path = hit.PathController;
  const std::vector<BallController*> burst = path->GetBurst(&hit);
  const BallController* beside = path->BallAt(hit.IndexOnPath + (isBehindHit ? 1 : -1));
  const bool isBetween = std::ranges::find(burst, beside) != burst.end();
  return isBetween ? std::ranges::max(burst, {}, &BallController::IndexOnPath) : nullptr;
}
}  // namespace

ChainEntry ChainEntry::Find(const BallController& shot, BallController& touched, Vec2 normal) {
  ChainEntry entry;
  entry.hit = &touched;
  entry.isBehindHit = IsHitFromBehind(touched, normal);
  if (BallController* rear = FindRearOfBurst(shot, touched, entry.isBehindHit)) {
    entry.hit = rear;
    entry.isBehindHit = true;
  }
  entry.doesHitBreak = entry.hit->ball->isDestroyOnHit;
  entry.isPlaceFree = entry.doesHitBreak && entry.hit->ball->health == 0;
  entry.FindPlace();
  return entry;
}

void ChainEntry::FindPlace() {
  const float ballSize = Session()->ballSize;
  index = hit->IndexOnPath;
  distance = hit->distance;
  targetDistance = hit->targetDistance;
  isRoomThere = isPlaceFree;
  if (!isBehindHit) {
    if (isPlaceFree) return;
    distance += ballSize;
    targetDistance += ballSize;
    return;
  }

  if (!isPlaceFree) index++;
  const BallController* ahead = hit->PathController->BallAt(index - 1);
  const BallController* behind = hit->PathController->BallAt(index);
  const bool isGapWideEnough = ahead && behind && hit->IsLastOfGroup() && ahead->distance - behind->distance > 2 * ballSize;
  if (!isGapWideEnough) return;  // The shot takes the place of the ball that it has hit, which moves forward.
  isRoomThere = true;
  if (isPlaceFree) return;
  distance = ahead->distance - ballSize;
  // The group may be on its way back to the start, where all balls lie at 0.
  targetDistance = std::max(0.0f, ahead->targetDistance - ballSize);
}
