// ChainRoller.cpp: how balls roll, how a shot glides into its place, and how balls keep off each other.
#include "level/chain/ChainRoller.h"

#include "engine/render/SpriteRenderer.h"
#include "level/chain/PathController.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

BallController* ChainRoller::RollNext() {
  BallController* ball = path.BallAt(next);
  if (!ball) return nullptr;
  if (ball->IsWaiting()) {
    // A shot may have come to lie before the start. From there it would never meet the balls in front.
    ball->distance = 0;
    return nullptr;  // All balls behind it wait, too.
  }
  next++;
  if (ball->isSnapping()) SnapIn(ball);
  else if (!Session()->IsEnd()) Roll(ball);
  return ball;
}

void ChainRoller::Roll(BallController* ball) const {
  ball->distance = StepToward(ball->distance, ball->targetDistance, path.GetNormalMoveBallSpeed(ball));
  Place(ball);
}

void ChainRoller::Place(BallController* ball) const { ball->object->SetLocalPosition(path.PlaceOfBall(ball->distance)); }

void ChainRoller::ShowOrHide(BallController* ball) {
  if (!path.portalDistance.empty())
    ball->SetMaskInteraction(path.IsNearPortal(ball->distance) ? eMaskInteraction::VisibleOutsideMask : eMaskInteraction::None);
  const bool hasLeftChain = ball->IndexOnPath < 0;
  if (hasLeftChain) return;

  constexpr float OUT_OF_START = 0.05f;
  const bool isSeen = ball->distance > OUT_OF_START && ball->distance <= path.totalLength;
  const bool wasSeen = ball->object->ActiveSelf();
  if (isSeen) {
    lastInSight = ball;
    newInSight = wasSeen ? 0 : newInSight + 1;
  }
  if (isSeen && !wasSeen) ball->ShowObject();
  if (!isSeen && wasSeen) ball->HideObject();
}

// ---- A shot joins

// Moves a shot toward its place, while the others make room.
void ChainRoller::SnapIn(BallController* shot) const {
  const Vec3 before = path.CalcPositionByDistance(shot->distance);
  shot->distance = StepToward(shot->distance, shot->targetDistance, path.GetNormalMoveBallSpeed(shot));
  const float growth = shot->joining->GoOn(CoreGameTime::deltaTime() * path.baseSnapInSpeed, Session()->ballSize);
  if (!shot->joining->IsReplace) MakeRoomFor(shot, growth);
  PlaceJoining(shot, before);
}

// All balls that touch in a row in front of this one are pushed on, and the ball with them.
void ChainRoller::MakeRoomFor(const BallController* joining, float growth) const {
  constexpr float TOUCHING = 0.01f, SAME_TARGET = 0.05f;
  const float ballSize = Session()->ballSize;
  const BallController* behind = joining;
  for (int i = joining->IndexOnPath; i >= 0; i--) {
    BallController* ball = path.ballList[size_t(i)];
    if (std::abs(behind->distance - ball->distance) > ballSize + TOUCHING) continue;
    if (ball != joining) {
      const bool isTargetNear = std::abs(behind->targetDistance - ball->targetDistance) <= ballSize + SAME_TARGET;
      if (isTargetNear) ball->targetDistance += growth;
      ball->distance += growth;
      Place(ball);
    }
    behind = ball;
  }
}

// The chain has moved the shot on from `before`.
void ChainRoller::PlaceJoining(BallController* shot, Vec3 before) const {
  const Vec3 place = path.PlaceOfBall(shot->distance);
  const Vec3 seen = shot->joining->Follow(before, Vec2(place), Session()->ballSize);
  shot->object->SetLocalPosition({seen.x, seen.y, place.z});
}

// ---- When all have rolled

void ChainRoller::KeepBallsApart() const {
  if (Session()->IsEnd()) return;
  const std::vector<Ref<BallController>>& balls = path.ballList;
  int count = 0;  // of balls that have left the start
  while (count < int(balls.size()) && balls[size_t(count)]->distance > 0) count++;
  const float moreRoom = path.baseSnapInSpeed * CoreGameTime::deltaTime();
  for (int i = count - 2; i >= 0; i--) {
    BallController* ball = balls[size_t(i)];
    ball->room = std::min(ball->room + moreRoom, Session()->ballSize);
    const float nearest = balls[size_t(i) + 1]->distance + ball->room;
    if (ball->distance >= nearest) continue;
    const Vec3 before = ball->isSnapping() ? path.CalcPositionByDistance(ball->distance) : Vec3();
    ball->distance = nearest;
    if (ball->isSnapping()) PlaceJoining(ball, before);
    else Place(ball);
  }
}
