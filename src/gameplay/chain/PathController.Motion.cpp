// PathController.Motion.cpp: how the chain moves in each frame.
//
//   1. CalculatorBallsPosition   works out where the balls of the driven group should be: their `targetDistance`
//   2. MoveBalls                 rolls every ball toward that place, and looks what has met there
#include "gameplay/chain/PathController.h"

#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/RollixController.h"

namespace {
constexpr float CATCH_UP_SPEED = 6;  // units a second that a ball may roll toward its place

// While a clock booster works, and when the level has ended, the chain stands, but its balls still find their places.
bool IsFrozen() { return Session()->IsEnd() || LevelBoosters::IsClockBoosterActive(); }
}  // namespace

void PathController::Update() {
  if (!session || !level || session->IsPlayingOpeningSequence() || session->IsCovered()) return;
  if (isGapCheckDue && session->isMoving()) {
    isGapCheckDue = false;
    CheckPushBackOnPath(isBotPath);
  }
  rushCountdown.Update();
  if (rushCountdown.IsOver()) RushIn();

  CalculatorBallsPosition();
  snapBack.ShiftBalls(pathSpeed * moveSpeed);
  // A chain that runs backward is driven at its head. So the rear group stands still, and the groups meet where they were to
  // meet.
  if (speedMultiplier >= 0) pushBack.ShiftMeetingPlace(distanceDiff);
  KeepGroupsApart();
  MoveBalls();

  UpdateHead();
  stones.Update(*this);
  const bool isDecided = session->IsWin() || session->IsLose();
  if (bugBall && !isDecided) bugBall->FollowTail(*this);
  snapBack.ReturnWhenDue(*this);
  if (isPushingBack() || isSnappingBack()) CheckAceClear(false);
}

// Once all balls have moved, they are turned and layered as the path wants it.
void PathController::LateUpdate() {
  for (const Ref<BallController>& ball : ballList) {
    if (ball->distance <= 0) break;  // This ball and all behind it wait at the start.
    ball->FollowPath();
  }
}

// ---- 1. The driven group goes on

bool PathController::IsDriven() const {
  const bool isHeld = !session->isMoving() || LevelStop::Any(eStop::Colours) || session->IsLockBoosterActive() || isStun;
  return !isHeld && !IsFrozen() && !ballList.empty();
}

bool PathController::RollsIn(const BallController* ball) const {
  const float placeInQueue = (float(ball->IndexOnPath) + 0.5f) * session->ballSize;
  return (IsPushing() || IsRushDue()) && placeInQueue < push.Length();
}

// A chain that runs forward is driven at the front ball of its rear group; one that runs backward, at the last ball of its head
// group.
BallController* PathController::LeadingBall() const {
  if (groups.empty() || ballList.empty()) return nullptr;
  return speedMultiplier >= 0 ? groups.front().ballHolders.front().Get() : groups.back().ballHolders.back().Get();
}

void PathController::CalculatorBallsPosition() {
  const BallController* leading = LeadingBall();
  if (!leading) {
    headDistance = 0;  // The path is cleared, perhaps while its last balls were right before the hole. Then the warning ends.
    holeWarning.Update(*this);
    return;
  }
  distanceDiff = 0;
  headDistance = leading->targetDistance;
  if (IsDriven()) Advance(leading);
  else if (!IsFrozen()) return;
  holeWarning.Update(*this);
  if (speedMultiplier >= 0) {
    LayOutDrivenGroup();
    return;
  }
  for (const Ref<BallController>& ball : groups.back().ballHolders)
    if (!ball->IsPushBack && !ball->IsSnapBack) ball->targetDistance = std::max(0.0f, ball->targetDistance + distanceDiff);
}

void PathController::Advance(const BallController* leading) {
  if (!isScrolled) BeginToMove();
  // All speeds of a chain are factors of this one.
  const float fullStep = moveSpeed * session->scaleSpeed * CoreGameTime::deltaTime();
  if (IsPushing()) AdvanceInPush(fullStep);
  else AdvanceAsUsual(leading, fullStep);
}

void PathController::BeginToMove() {
  constexpr float OFFSET_WITHOUT_HEAD = 0.4f, SECONDS = 0.2f;
  isScrolled = true;
  session->OnScrolled();
  const float offset = dragonHead ? dragonHead->offsetDistance : OFFSET_WITHOUT_HEAD;
  Tweens::Value(this, 0.0f, offset, SECONDS, [this](float value) { dragonHeadOffset = value; });
  CoreGameSoundExt::PlaySound("Ball_in");
}

void PathController::AdvanceInPush(float fullStep) {
  distanceDiff = push.SpeedAt(headDistance, pathSpeed) * fullStep;
  push.CountSlowTime();
  headDistance += distanceDiff;
  if (speedMultiplier >= 0) TravelledDistance += distanceDiff;
  // The last few balls don't race on alone to the place that all of them would have reached.
  const bool isBeaten = isAcePush() && IsNearlyGone() && !feed.IsMoreToCome();
  if (headDistance > push.Length() || isBeaten) EndPush();
}

float PathController::UsualSpeed() const {
  if (GetIsDanger()) return pathNearSpeed;
  // If the last few balls are where no shot reaches them, they hurry on.
  constexpr float HURRY = 1.5f;
  const bool isOutOfReach = IsNearlyGone() && std::ranges::all_of(ballList, [](const auto& ball) { return ball->IsHidden(); });
  return isOutOfReach ? std::max(pathSpeed, HURRY) : pathSpeed;
}

void PathController::AdvanceAsUsual(const BallController* leading, float fullStep) {
  distanceDiff = UsualSpeed() * speedMultiplier * fullStep;
  if (leading->IsSnapBack) {
    const bool isGoingBackAnyway = distanceDiff <= 0 && snapBack.Speed() > 0;
    if (isGoingBackAnyway) headDistance += distanceDiff;
    return;
  }
  headDistance += distanceDiff;
  if (speedMultiplier >= 0) TravelledDistance += distanceDiff;
}

// Each ball is to be one ball behind the one in front of it. As many come out of the start as there is room for; the others wait.
void PathController::LayOutDrivenGroup() {
  const float ballSize = session->ballSize;
  const std::vector<Ref<BallController>>& balls = groups.front().ballHolders;
  MoveFrontOfDrivenGroup(balls.front());
  const BallController* ahead = balls.front();
  for (size_t i = 1; i < balls.size(); i++) {
    BallController* ball = balls[i];
    if (ball->isSnapping) {
      const float room = ahead->targetDistance - ball->insertDistance;  // A shot that joins gets its room step by step.
      ball->targetDistance = std::max(0.0f, std::min(ball->targetDistance + distanceDiff, room));
    } else if (ball->targetDistance > 0) {
      ball->targetDistance = std::max(0.0f, ahead->targetDistance - ballSize);
    } else {
      // Balls may have left the chain since the groups were formed, so the next one is looked up in the chain.
      const BallController* next = BallAt(ball->IndexOnPath - 1);
      if (next) ball->targetDistance = std::max(0.0f, next->targetDistance - ballSize);
      if (ball->targetDistance <= 0) break;  // There is no room for this ball yet, nor for those behind it.
    }
    ahead = ball;
  }
}

void PathController::MoveFrontOfDrivenGroup(BallController* front) {
  const BallController* next = BallAt(front->IndexOnPath - 1);
  // After a revive the balls ahead may still be on their way back to the start. They come out first.
  if (next && next->targetDistance <= 0) distanceDiff = 0;
  float target = front->targetDistance + distanceDiff;
  const bool isGroupAhead = next && next->distance > 0;
  if (isGroupAhead) {
    const float touching = next->distance - session->ballSize;
    target = std::min(target, std::max(front->targetDistance, touching));
  }
  front->targetDistance = std::max(0.0f, target);
}

// ---- 2. Every ball rolls to its place

float PathController::GetNormalMoveBallSpeed(const BallController* ball) const {
  const float seconds = CoreGameTime::deltaTime();
  if (IsPushing()) return push.Speed() * seconds;
  if (ball->IsPushBack) return pushBack.Speed() * CATCH_UP_SPEED * seconds;
  if (ball->IsSnapBack) {
    // With its place, or as fast as a ball that is pulled back: it may still have been on its way when the bounce began.
    const float bounce = std::abs(snapBack.Speed());
    const float mostSpeed = std::max(pathSpeed * moveSpeed * bounce, pushBack.endSpeed * CATCH_UP_SPEED);
    return std::min(bounce * CATCH_UP_SPEED, mostSpeed) * seconds;
  }
  return CATCH_UP_SPEED * seconds;
}

void PathController::Place(BallController* ball) { ball->object->SetLocalPosition(PlaceOfBall(ball->distance)); }

void PathController::MoveBalls() {
  // These lists keep their memory from frame to frame, since a quiet frame allocates nothing.
  static std::vector<BallController*> arrived, fallen;
  arrived.clear();
  fallen.clear();
  const float usualStep = (IsPushing() ? push.Speed() : CATCH_UP_SPEED) * CoreGameTime::deltaTime();
  const BallController* newest = nullptr;  // the last ball that is seen
  int newBalls = 0;  // that come into sight in this frame, `newest` included
  for (int i = 0; i < int(ballList.size()); i++) {
    BallController* ball = ballList[size_t(i)];
    const bool isWaiting = ball->distance <= 0 && ball->targetDistance <= 0;
    if (isWaiting) {
      ball->distance = 0;  // A shot may have come to lie before the start. From there it would never meet the balls in front.
      break;  // All balls behind it wait, too.
    }
    if (ball->isSnapping) {
      const bool hasMatched = SnapIn(ball);
      if (hasMatched) return KeepBallsApart();  // The rest moves on in the next frame.
    } else if (!session->IsEnd()) {
      const bool isGoingBack = ball->IsPushBack || ball->IsSnapBack;
      const float step = isGoingBack ? GetNormalMoveBallSpeed(ball) : usualStep;
      ball->distance = StepToward(ball->distance, ball->targetDistance, step);
      Place(ball);
      if (ball->needCheckMatchWhenPushBack) arrived.push_back(ball);
    }
    if (ball->needUpdateGroupWhenSnapBack) CheckSnapBackUpdateGroup(ball);
    if (!portalDistance.empty())
      ball->SetMaskInteraction(IsNearPortal(ball->distance) ? eMaskInteraction::VisibleOutsideMask : eMaskInteraction::None);
    if (ball->IndexOnPath < 0) continue;  // It has just left the chain.
    if (ball->distance >= totalLength && speedMultiplier >= 0) fallen.push_back(ball);

    constexpr float OUT_OF_START = 0.05f;
    const bool isSeen = ball->distance > OUT_OF_START && ball->distance <= totalLength;
    const bool wasSeen = ball->object->ActiveSelf();
    if (isSeen) {
      newest = ball;
      newBalls = wasSeen ? 0 : newBalls + 1;
    }
    if (isSeen && !wasSeen) ball->ShowObject();
    if (!isSeen && wasSeen) ball->HideObject();
  }
  KeepBallsApart();

  // A match may take balls out of the chain that are still in these lists. They have no index then.
  for (BallController* ball : arrived)
    if (ball->IndexOnPath >= 0) CheckMatchOnPushBack(ball);
  CheckContact(fallen);
  CheckMeetings();
  if (newest && newest->IndexOnPath >= 0) CheckMatchAtGate(newest, newBalls);
  if (feed.IsMoreToCome() && HasLeftStart()) SpawnBalls();
}

// The whole list that came last has left the start.
bool PathController::HasLeftStart() const {
  if (ballList.empty() && session->IsEnd()) return false;  // The closing show has swept the chain away.
  // A list of stones leaves the chain at once.
  const BallController* last = ballList.empty() ? stones.Last() : ballList.back().Get();
  return !last || last->targetDistance > 0;
}

// On its way back, too, no ball comes nearer to the next one than a ball: a fast ball stays behind a slower one. Balls that begin
// nearer, because one has just joined, draw apart step by step.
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
    if (ball->isSnapping) {
      const Vec3 before = CalcPositionByDistance(ball->distance);
      ball->distance = nearest;
      PlaceJoining(ball, before);
    } else {
      ball->distance = nearest;
      Place(ball);
    }
  }
}

// If the driven group has reached the next one, both are one group from now on. Balls that have fallen into the hole leave the
// chain.
void PathController::CheckContact(const std::vector<BallController*>& fallen) {
  const BallController* leading = LeadingBall();
  if (!leading || leading->IndexOnPath < 0) return;
  const bool isForward = speedMultiplier >= 0;
  const float touching = session->ballSize + 0.001f;
  const BallController* next = BallAt(leading->IndexOnPath + (isForward ? -1 : 1));
  if (next && isForward && leading->distance + touching >= next->targetDistance) UpdateGroup();
  if (next && !isForward && leading->distance - touching <= next->targetDistance) UpdateGroup();
  for (BallController* ball : fallen)
    if (ball->IndexOnPath >= 0) DropIntoHole(ball);
}

void PathController::DropIntoHole(BallController* ball) {
  ball->ball->DestroyColorBall();
  RemoveBall(ball);
  ball->DestroyHolder(true);
  UpdateGroup();
}

// ---- Speed

void PathController::DelaySetSpeedMultiplier(float value, float delay) {
  crSetSpeedMultiplier.Stop();
  crSetSpeedMultiplier = StartRoutine(CRSetSpeedMultiplier(value, delay));
}

Routine PathController::CRSetSpeedMultiplier(float value, float delay) {
  while (true) {
    co_await NextFrame();
    // While a booster holds the chain, the time of a token that slows it down waits, or the player would have nothing from
    // the token. The time of a boss's shove runs on.
    const bool isHeld = LevelBoosters::IsClockBoosterActive() || session->IsLockBoosterActive();
    const bool isShove = speedMultiplier > 1;
    if (!session->IsStopped() && (!isHeld || isShove)) delay -= CoreGameTime::deltaTime();
    if (delay <= 0) break;
  }
  speedMultiplier = value;
}
