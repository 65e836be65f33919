// PathController.Motion.cpp: the order of things in a frame, and how far the chain goes on in it.
//
// Gaps divide the chain into groups. Only one of them is driven, by its leading ball; the others stand until it reaches
// them:
//
//   The chain runs   driven group                     leading ball
//   forward          the rear group, at the start     its front ball
//   backward         the head group, near the hole    its last ball
//
// Here the balls of the driven group get the places where they should be, their `targetDistance`. MoveBalls, in
// PathController.Rolling.cpp, then rolls all balls to their places.
#include "gameplay/chain/PathController.h"

#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/RollixController.h"

// While a clock booster works, and when the level has ended, the chain doesn't go on. Its balls still make room for a shot.
static bool IsFrozen() { return Session()->IsEnd() || LevelBoosters::IsClockBoosterActive(); }

// ---- A frame

void PathController::Update() {
  if (!session || !level || session->IsPlayingOpeningSequence() || session->IsCovered()) return;
  gaps.CheckAgainWhenDue(isBotPath);
  rushCountdown.Update();
  if (rushCountdown.IsOver()) RushIn();

  const float step = CalculatorBallsPosition();
  gaps.snapBack.ShiftBalls(pathSpeed * moveSpeed);
  // While a gap closes, the rear group may go on. Then the group that is pulled back meets it farther along the path.
  if (IsForward()) gaps.pushBack.ShiftMeetingPlace(step);
  gaps.KeepGroupsApart();
  MoveBalls();

  UpdateHead();
  stones.Update(*this);
  const bool isDecided = session->IsWin() || session->IsLose();
  if (bugBall && !isDecided) bugBall->FollowTail(*this);
  gaps.snapBack.ReturnWhenDue(*this);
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

// ---- The driven group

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

float PathController::CalculatorBallsPosition() {
  const BallController* leading = LeadingBall();
  if (!leading) {
    // The path is cleared, perhaps while its last balls were right before the hole. Then the warning ends.
    headDistance = 0;
    holeWarning.Update(*this);
    return 0;
  }
  headDistance = leading->targetDistance;
  const bool isDriven = IsDriven();
  if (!isDriven && !IsFrozen()) return 0;  // Something holds the chain for a moment: all places stay.

  float step = isDriven ? Advance(leading) : 0;
  holeWarning.Update(*this);
  if (!IsForward()) {
    DriveHeadGroup(step);
    return step;
  }
  // After a revive the balls in front of the rear group may still be on their way back to the start. They come out first.
  if (IsNextGroupAtStart()) step = 0;
  DriveRearGroup(step);
  return step;
}

// ---- How far it goes on. These count the step, and return it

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
  const bool isGoingBackAnyway = step <= 0 && gaps.snapBack.Speed() > 0;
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
