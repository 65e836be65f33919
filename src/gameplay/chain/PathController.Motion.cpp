// PathController.Motion.cpp: how the chain moves in each frame.
//
//   1. CalculatorBallsPosition   works out where the balls of the driven group should be: their `targetDistance`
//   2. MoveBalls                 rolls every ball toward that place, and applies the rules to what has met there
//
// Gaps divide the chain into groups. Only one of them is driven, by its leading ball; the others stand until it reaches them:
//
//   The chain runs   driven group                     leading ball
//   forward          the rear group, at the start     its front ball
//   backward         the head group, near the hole    its last ball
//
// `groups` begins with the rear group, but the balls of each group begin with its front one.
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
  // While a gap closes, the rear group may go on. Then the group that is pulled back meets it farther along the path.
  if (IsForward()) pushBack.ShiftMeetingPlace(distanceDiff);
  KeepGroupsApart();
  MoveBalls();

  UpdateHead();
  stones.Update(*this);
  const bool isDecided = session->IsWin() || session->IsLose();
  if (bugBall && !isDecided) bugBall->FollowTail(*this);
  snapBack.ReturnWhenDue(*this);
  // Balls that go back may roll out of sight, so that only a few are left there.
  if (isPushingBack() || isSnappingBack()) CheckAceClear(isBotPath);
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

BallController* PathController::LeadingBall() const {
  if (groups.empty() || ballList.empty()) return nullptr;
  return IsForward() ? RearGroup().ballHolders.front().Get() : HeadGroup().ballHolders.back().Get();
}

void PathController::CalculatorBallsPosition() {
  distanceDiff = 0;
  const BallController* leading = LeadingBall();
  if (!leading) {
    headDistance = 0;  // The path is cleared, perhaps while its last balls were right before the hole. Then the warning ends.
    holeWarning.Update(*this);
    return;
  }
  headDistance = leading->targetDistance;
  const bool isDriven = IsDriven();
  if (!isDriven && !IsFrozen()) return;  // Something holds the chain for a moment: all places stay.

  const float step = isDriven ? Advance(leading) : 0;
  holeWarning.Update(*this);
  if (IsForward()) {
    distanceDiff = IsNextGroupAtStart() ? 0 : step;
    LayOutRearGroup();
  } else {
    distanceDiff = step;
    MoveHeadGroupBack();
  }
}

float PathController::Advance(const BallController* leading) {
  if (!isScrolled) BeginToMove();
  // All speeds of a chain are factors of this one.
  const float fullStep = moveSpeed * session->scaleSpeed * CoreGameTime::deltaTime();
  return IsPushing() ? AdvanceInPush(fullStep) : AdvanceAsUsual(leading, fullStep);
}

void PathController::BeginToMove() {
  constexpr float OFFSET_WITHOUT_HEAD = 0.4f, SECONDS = 0.2f;
  isScrolled = true;
  session->OnScrolled();
  const float offset = dragonHead ? dragonHead->offsetDistance : OFFSET_WITHOUT_HEAD;
  Tweens::Value(this, 0.0f, offset, SECONDS, [this](float value) { dragonHeadOffset = value; });
  CoreGameSoundExt::PlaySound("Ball_in");
}

float PathController::AdvanceInPush(float fullStep) {
  const float step = push.SpeedAt(headDistance, pathSpeed) * fullStep;
  push.CountSlowTime();
  CountStep(step);
  // The last few balls don't race on alone to the place that all of them would have reached.
  const bool isBeaten = isAcePush() && IsNearlyGone() && !feed.IsMoreToCome();
  if (headDistance > push.Length() || isBeaten) EndPush();
  return step;
}

float PathController::AdvanceAsUsual(const BallController* leading, float fullStep) {
  const float step = UsualSpeed() * speedMultiplier * fullStep;
  // While the leading ball bounces back, only steps backward count.
  const bool isGoingBackAnyway = step <= 0 && snapBack.Speed() > 0;
  if (!leading->IsSnapBack || isGoingBackAnyway) CountStep(step);
  return step;
}

void PathController::CountStep(float step) {
  headDistance += step;
  if (IsForward()) TravelledDistance += step;
}

float PathController::UsualSpeed() const {
  if (GetIsDanger()) return pathNearSpeed;
  // If the last few balls are where no shot reaches them, they hurry on.
  constexpr float HURRY = 1.5f;
  const bool isOutOfReach = IsNearlyGone() && std::ranges::all_of(ballList, [](const auto& ball) { return ball->IsHidden(); });
  return isOutOfReach ? std::max(pathSpeed, HURRY) : pathSpeed;
}

// After a revive the balls in front of the rear group may still be on their way back to the start. They come out first.
bool PathController::IsNextGroupAtStart() const {
  const BallController* next = BallAt(RearGroup().ballHolders.front()->IndexOnPath - 1);
  return next && next->targetDistance <= 0;
}

// Each ball is to be one ball behind the one in front of it. As many come out of the start as there is room for; the others wait.
void PathController::LayOutRearGroup() {
  const float ballSize = session->ballSize;
  const std::vector<Ref<BallController>>& balls = RearGroup().ballHolders;
  MoveFrontOfRearGroup(balls.front());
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

// The front ball goes on by `distanceDiff`, but no farther than to the group in front of it.
void PathController::MoveFrontOfRearGroup(BallController* front) {
  float target = front->targetDistance + distanceDiff;
  const BallController* next = BallAt(front->IndexOnPath - 1);
  const bool isGroupAhead = next && next->distance > 0;
  if (isGroupAhead) {
    const float touching = next->distance - session->ballSize;
    target = std::min(target, std::max(front->targetDistance, touching));
  }
  front->targetDistance = std::max(0.0f, target);
}

void PathController::MoveHeadGroupBack() {
  for (const Ref<BallController>& ball : HeadGroup().ballHolders) {
    const bool isMovedOtherwise = ball->IsPushBack || ball->IsSnapBack;
    if (!isMovedOtherwise) ball->targetDistance = std::max(0.0f, ball->targetDistance + distanceDiff);
  }
}

// ---- 2. Every ball rolls to its place

float PathController::GetNormalMoveBallSpeed(const BallController* ball) const {
  const float seconds = CoreGameTime::deltaTime();
  if (IsPushing()) return push.Speed() * seconds;
  if (ball->IsPushBack) return pushBack.Speed() * CATCH_UP_SPEED * seconds;
  if (ball->IsSnapBack) {
    // The ball keeps up with its place, which bounces back. If the ball was still on its way there when the bounce began, it
    // rolls at most as fast as one that is pulled back.
    const float bounce = std::abs(snapBack.Speed());
    const float mostSpeed = std::max(pathSpeed * moveSpeed * bounce, pushBack.endSpeed * CATCH_UP_SPEED);
    return std::min(bounce * CATCH_UP_SPEED, mostSpeed) * seconds;
  }
  return CATCH_UP_SPEED * seconds;
}

void PathController::Place(BallController* ball) { ball->object->SetLocalPosition(PlaceOfBall(ball->distance)); }

// What the balls have met while they rolled. The rules look at it when all have moved. Balls that a match takes out of the chain
// meanwhile are still named here, but have no index then.
struct PathController::RollResult {
  std::vector<BallController*> pulledBack;  // Each may have met the group behind it.
  std::vector<BallController*> fallen;      // They have reached the hole.
  const BallController* lastInSight = nullptr;
  int newInSight = 0;  // So many balls in a row, up to `lastInSight`, have just come out of the start.
};

void PathController::MoveBalls() {
  RollResult result;
  const bool hasShotMatched = RollBalls(result);
  KeepBallsApart();
  if (!hasShotMatched) ApplyRules(result);
}

bool PathController::RollBalls(RollResult& result) {
  // Counted by index, since a ball may leave the list on the way.
  for (int i = 0; i < int(ballList.size()); i++) {
    BallController* ball = ballList[size_t(i)];
    const bool isWaiting = ball->distance <= 0 && ball->targetDistance <= 0;
    if (isWaiting) {
      ball->distance = 0;  // A shot may have come to lie before the start. From there it would never meet the balls in front.
      return false;        // All balls behind it wait, too.
    }
    const bool isJoiningShot = ball->isSnapping;
    if (isJoiningShot) {
      const bool hasMatched = SnapIn(ball);
      if (hasMatched) return true;
    } else if (!session->IsEnd()) {
      ball->distance = StepToward(ball->distance, ball->targetDistance, GetNormalMoveBallSpeed(ball));
      Place(ball);
      if (ball->needCheckMatchWhenPushBack) result.pulledBack.push_back(ball);
    }
    if (ball->needUpdateGroupWhenSnapBack) CheckSnapBackUpdateGroup(ball);
    if (!portalDistance.empty())
      ball->SetMaskInteraction(IsNearPortal(ball->distance) ? eMaskInteraction::VisibleOutsideMask : eMaskInteraction::None);
    const bool hasLeftChain = ball->IndexOnPath < 0;
    if (hasLeftChain) continue;
    if (ball->distance >= totalLength && IsForward()) result.fallen.push_back(ball);
    ShowOrHide(ball, result);
  }
  return false;
}

// Balls are seen between the start and the hole.
void PathController::ShowOrHide(BallController* ball, RollResult& result) {
  constexpr float OUT_OF_START = 0.05f;
  const bool isSeen = ball->distance > OUT_OF_START && ball->distance <= totalLength;
  const bool wasSeen = ball->object->ActiveSelf();
  if (isSeen) {
    result.lastInSight = ball;
    result.newInSight = wasSeen ? 0 : result.newInSight + 1;
  }
  if (isSeen && !wasSeen) ball->ShowObject();
  if (!isSeen && wasSeen) ball->HideObject();
}

void PathController::ApplyRules(const RollResult& result) {
  for (BallController* ball : result.pulledBack)
    if (ball->IndexOnPath >= 0) CheckMatchOnPushBack(ball);
  CheckContact(result.fallen);
  CheckMeetings();
  if (result.lastInSight && result.lastInSight->IndexOnPath >= 0) CheckMatchAtGate(result.lastInSight, result.newInSight);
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
  const bool isOnChain = leading && leading->IndexOnPath >= 0;
  if (!isOnChain) return;  // A match has just taken the leading ball away. The next frame has a new one.
  if (HasReachedNextGroup(leading)) UpdateGroup();
  for (BallController* ball : fallen)
    if (ball->IndexOnPath >= 0) DropIntoHole(ball);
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
