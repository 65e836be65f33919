// PathController.Rolling.cpp: every ball rolls toward the place where it should be. When all have moved, the rules look at
// what has met on the way.
#include "gameplay/chain/PathController.h"

#include "gameplay/balls/BaseBall.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"

// What the balls have met while they rolled. A match may take balls out of the chain before the rules come to them. Then
// they are still named here, but have no index.
struct PathController::Meetings {
  std::vector<BallController*> pulledBack;  // Each may have met the group behind it.
  std::vector<BallController*> fallen;  // They have reached the hole.
  const BallController* lastInSight = nullptr;
  int newInSight = 0;  // So many balls in a row, up to `lastInSight`, have just come out of the start.
};

void PathController::MoveBalls() {
  Meetings meetings;
  const bool hasShotMatched = RollBalls(meetings);
  KeepBallsApart();
  if (!hasShotMatched) ApplyRules(meetings);
}

// ---- The balls roll

float PathController::GetNormalMoveBallSpeed(const BallController* ball) const {
  constexpr float USUAL_SPEED = 6;  // units a second. The speeds of balls that go back are factors of this one.
  const float seconds = CoreGameTime::deltaTime();
  if (IsPushing()) return push.Speed() * seconds;
  if (ball->IsPushBack) return gaps.pushBack.Speed() * USUAL_SPEED * seconds;
  if (ball->IsSnapBack) {
    // The ball keeps up with its place, which bounces back. If the ball was still on its way there when the bounce began, it
    // rolls at most as fast as one that is pulled back.
    const float bounce = std::abs(gaps.snapBack.Speed());
    const float mostSpeed = std::max(pathSpeed * moveSpeed * bounce, gaps.pushBack.endSpeed * USUAL_SPEED);
    return std::min(bounce * USUAL_SPEED, mostSpeed) * seconds;
  }
  return USUAL_SPEED * seconds;
}

void PathController::Place(BallController* ball) { ball->object->SetLocalPosition(PlaceOfBall(ball->distance)); }

// Returns true if a shot has come to its place and has made a match. Then the balls behind it move on in the next frame.
bool PathController::RollBalls(Meetings& meetings) {
  // Counted by index, since a ball may leave the list on the way.
  for (int i = 0; i < int(ballList.size()); i++) {
    BallController* ball = ballList[size_t(i)];
    const bool isWaiting = ball->distance <= 0 && ball->targetDistance <= 0;
    if (isWaiting) {
      // A shot may have come to lie before the start. From there it would never meet the balls in front.
      ball->distance = 0;
      return false;  // All balls behind it wait, too.
    }
    const bool isJoiningShot = ball->isSnapping();
    if (isJoiningShot) {
      const bool hasMatched = SnapIn(ball);
      if (hasMatched) return true;
    } else if (!session->IsEnd()) {
      ball->distance = StepToward(ball->distance, ball->targetDistance, GetNormalMoveBallSpeed(ball));
      Place(ball);
      if (ball->needCheckMatchWhenPushBack) meetings.pulledBack.push_back(ball);
    }
    if (ball->needUpdateGroupWhenSnapBack) gaps.CheckSnapBackUpdateGroup(ball);
    if (!portalDistance.empty())
      ball->SetMaskInteraction(IsNearPortal(ball->distance) ? eMaskInteraction::VisibleOutsideMask : eMaskInteraction::None);
    const bool hasLeftChain = ball->IndexOnPath < 0;
    if (hasLeftChain) continue;
    if (ball->distance >= totalLength && IsForward()) meetings.fallen.push_back(ball);
    ShowOrHide(ball, meetings);
  }
  return false;
}

// Balls are seen between the start and the hole.
void PathController::ShowOrHide(BallController* ball, Meetings& meetings) {
  constexpr float OUT_OF_START = 0.05f;
  const bool isSeen = ball->distance > OUT_OF_START && ball->distance <= totalLength;
  const bool wasSeen = ball->object->ActiveSelf();
  if (isSeen) {
    meetings.lastInSight = ball;
    meetings.newInSight = wasSeen ? 0 : meetings.newInSight + 1;
  }
  if (isSeen && !wasSeen) ball->ShowObject();
  if (!isSeen && wasSeen) ball->HideObject();
}

// On its way back, too, no ball comes nearer to the next one than a ball: a fast ball stays behind a slower one. Balls that
// begin nearer, because one has just joined, draw apart step by step.
void PathController::KeepBallsApart() {
  if (session->IsEnd()) return;
  int count = 0;  // of balls that have left the start
  while (count < int(ballList.size()) && ballList[size_t(count)]->distance > 0) count++;
  const float moreRoom = baseSnapInSpeed * CoreGameTime::deltaTime();
  for (int i = count - 2; i >= 0; i--) {
    BallController* ball = ballList[size_t(i)];
    ball->room = std::min(ball->room + moreRoom, session->ballSize);
    const float nearest = ballList[size_t(i) + 1]->distance + ball->room;
    if (ball->distance >= nearest) continue;
    if (ball->isSnapping()) {
      const Vec3 before = CalcPositionByDistance(ball->distance);
      ball->distance = nearest;
      PlaceJoining(ball, before);
    } else {
      ball->distance = nearest;
      Place(ball);
    }
  }
}

// ---- The rules

void PathController::ApplyRules(const Meetings& meetings) {
  for (BallController* ball : meetings.pulledBack)
    if (ball->IndexOnPath >= 0) CheckMatchOnPushBack(ball);

  const BallController* leading = LeadingBall();
  if (leading && HasReachedNextGroup(leading)) UpdateGroup();  // From now on both groups are one.
  for (BallController* ball : meetings.fallen)
    if (ball->IndexOnPath >= 0) DropIntoHole(ball);

  const bool canMatch = !session->IsEnd() && session->isMoving() && !LevelStop::Any(eStop::Colours);
  if (canMatch) {
    if (BallController* ball = lateMatches.TakeMeeting(*this)) CheckMatch(ball, true);
    const BallController* newest = meetings.lastInSight;
    const bool isNewestThere = newest && newest->IndexOnPath >= 0;
    BallController* shot = isNewestThere ? lateMatches.TakeShotAtStart(*this, newest, meetings.newInSight) : nullptr;
    if (shot) CheckMatch(shot, false);
  }
  if (feed.IsMoreToCome() && HasLeftStart()) SpawnBalls();
}

bool PathController::HasReachedNextGroup(const BallController* leading) const {
  constexpr float TOLERANCE = 0.001f;
  const float touching = session->ballSize + TOLERANCE;
  const BallController* next = BallAt(leading->IndexOnPath + (IsForward() ? -1 : 1));
  if (!next) return false;
  if (IsForward()) return leading->distance + touching >= next->targetDistance;
  return leading->distance - touching <= next->targetDistance;
}

void PathController::DropIntoHole(BallController* ball) {
  ball->ball->DestroyColorBall();
  RemoveBall(ball);
  ball->DestroyHolder(true);
}

// The whole list that came last has left the start.
bool PathController::HasLeftStart() const {
  if (ballList.empty() && session->IsEnd()) return false;  // The closing show has swept the chain away.
  // A list of stones leaves the chain at once.
  const BallController* last = ballList.empty() ? stones.Last() : ballList.back().Get();
  return !last || last->targetDistance > 0;
}
