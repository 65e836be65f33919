// PathController.cpp: what happens on a path in each frame.
#include "level/chain/PathController.h"

#include "engine/core/Text.h"
#include "level/balls/BaseBall.h"
#include "level/boosters/LevelBoosters.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/ChainRoller.h"
#include "level/chain/ShotLanding.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

void PathController::Update() {
  if (!session || !level || session->IsPlayingOpeningSequence() || session->IsCovered()) return;
  gaps.CheckAgainWhenDue(isBotPath);
  rush.Update();

  FindPlaces();
  MoveBalls();

  const bool isHeadInHole = head.UpdateHead();
  if (isHeadInHole && session->ignoreHole) SwallowFirstBall();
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

// ---- May the chain go on?

PathController::eMotion PathController::MotionNow() const {
  if (session->IsEnd() || LevelBoosters::IsClockBoosterActive()) return eMotion::MakesRoom;
  const bool isHeld = !session->isMoving() || LevelStop::Any(eStop::Colours) || session->IsLockBoosterActive() || head.isStun();
  return isHeld ? eMotion::Stands : eMotion::Runs;
}

bool PathController::IsDriven() const { return !ballList.empty() && MotionNow() == eMotion::Runs; }

bool PathController::RollsIn(const BallController* ball) const {
  const float placeInQueue = (float(ball->IndexOnPath) + 0.5f) * session->ballSize;
  return (IsPushing() || IsRushDue()) && placeInQueue < rush.push.Length();
}

// ---- Where the balls should be

void PathController::FindPlaces() {
  const float distanceDiff = CalculatorBallsPosition();
  gaps.snapBack.ShiftBalls(drive.pathSpeed * moveSpeed);
  // While a gap closes, the rear group may go on. Then the group that is pulled back meets it farther along the path. After a
  // revive the rear group itself is pulled back, too, and no gap closes.
  const BallController* leading = drive.LeadingBall(*this);
  const bool isGapClosing = drive.IsForward() && leading && !leading->IsPushBack;
  if (isGapClosing) gaps.pushBack.ShiftMeetingPlace(distanceDiff);
  gaps.KeepGroupsApart();
}

// Drives the driven group, and returns how far it goes on.
float PathController::CalculatorBallsPosition() {
  const BallController* leading = drive.LeadingBall(*this);
  if (!leading) {
    // The path is cleared, perhaps while its last balls were right before the hole. Then the warning ends.
    drive.headDistance = 0;
    holeWarning.Update(*this);
    return 0;
  }
  drive.headDistance = leading->targetDistance;
  const eMotion motion = MotionNow();
  if (motion == eMotion::Stands) return 0;
  const float distanceDiff = motion == eMotion::Runs ? Advance(*leading) : 0;
  holeWarning.Update(*this);
  drive.Drive(*this, distanceDiff);
  return distanceDiff;
}

// Counts the next step of the driven group, and returns it.
float PathController::Advance(const BallController& leading) {
  if (!isScrolled) BeginToMove();
  const float fullStep = drive.MustWait(*this) ? 0 : moveSpeed * session->scaleSpeed * CoreGameTime::deltaTime();
  if (IsPushing()) return AdvanceInPush(fullStep);
  const float step = drive.UsualSpeed(*this) * drive.speedMultiplier * fullStep;
  // While the leading ball bounces back, only steps backward count.
  const bool isGoingBackAnyway = step <= 0 && gaps.snapBack.Speed() > 0;
  if (!leading.IsSnapBack || isGoingBackAnyway) drive.CountStep(step);
  return step;
}

float PathController::AdvanceInPush(float fullStep) {
  const float step = rush.push.SpeedAt(drive.headDistance, drive.pathSpeed) * fullStep;
  rush.push.CountSlowTime();
  drive.CountStep(step);
  // The last few balls don't race on alone to the place that all of them would have reached.
  const bool isBeaten = isAcePush() && IsNearlyGone() && !feed.IsMoreToCome();
  if (drive.headDistance > rush.push.Length() || isBeaten) rush.EndPush();
  return step;
}

void PathController::BeginToMove() {
  isScrolled = true;
  session->OnScrolled();
  head.BeginToMove();
  CoreGameSoundExt::PlaySound("Ball_in");
}

// ---- The balls roll, and the rules look at what has met on the way

// What is to be looked at when all balls have rolled. A match may take some of them out of the chain before. They are still
// named here, but have no index.
struct PathController::Meetings {
  std::vector<BallController*> pulledBack;  // Each may have met the group behind it.
  std::vector<BallController*> fallen;      // They have reached the hole.
};

void PathController::MoveBalls() {
  ChainRoller roller(*this);
  Meetings meetings;
  while (BallController* ball = roller.RollNext()) {
    const bool isJoining = ball->isSnapping();
    const bool isShotInPlace = isJoining && ball->joining->HasArrived();
    // If the shot has made a match, the balls behind it move on in the next frame, and the rules wait, too.
    if (isShotInPlace && ShotLanding::InPlace(*this, ball)) return roller.KeepBallsApart();
    if (!isJoining && ball->needCheckMatchWhenPushBack) meetings.pulledBack.push_back(ball);
    if (ball->needUpdateGroupWhenSnapBack) gaps.CheckSnapBackUpdateGroup(ball);
    roller.ShowOrHide(ball);
    const bool isAtHole = ball->IndexOnPath >= 0 && ball->distance >= totalLength;
    if (isAtHole && drive.IsForward()) meetings.fallen.push_back(ball);
  }
  roller.KeepBallsApart();
  ApplyRules(meetings, roller);
}

float PathController::GetNormalMoveBallSpeed(const BallController* ball) const {
  constexpr float USUAL_SPEED = 6;  // units a second. The speeds of balls that go back are factors of this one.
  const float seconds = CoreGameTime::deltaTime();
  if (IsPushing()) return rush.push.Speed() * seconds;
  if (ball->IsPushBack) return gaps.pushBack.Speed() * USUAL_SPEED * seconds;
  if (ball->IsSnapBack) {
    // The ball keeps up with its place, which bounces back. If the ball was still on its way there when the bounce began, it
    // rolls at most as fast as one that is pulled back.
    const float bounce = std::abs(gaps.snapBack.Speed());
    const float mostSpeed = std::max(drive.pathSpeed * moveSpeed * bounce, gaps.pushBack.endSpeed * USUAL_SPEED);
    return std::min(bounce * USUAL_SPEED, mostSpeed) * seconds;
  }
  return USUAL_SPEED * seconds;
}

void PathController::ApplyRules(const Meetings& meetings, const ChainRoller& roller) {
  for (BallController* ball : meetings.pulledBack)
    if (ball->IndexOnPath >= 0) matches.CheckMatchOnPushBack(ball);

  const BallController* leading = drive.LeadingBall(*this);
  if (leading && HasReachedNextGroup(*leading)) UpdateGroup();  // From now on both groups are one.
  for (BallController* ball : meetings.fallen)
    if (ball->IndexOnPath >= 0) DropIntoHole(ball);

  matches.CheckLateMatches(roller.LastInSight(), roller.NewInSight());
  if (feed.IsMoreToCome() && HasLeftStart()) SpawnBalls();
}

bool PathController::HasReachedNextGroup(const BallController& leading) const {
  constexpr float TOLERANCE = 0.001f;
  const float touching = session->ballSize + TOLERANCE;
  const BallController* next = BallAt(leading.IndexOnPath + (drive.IsForward() ? -1 : 1));
  if (!next) return false;
  if (drive.IsForward()) return leading.distance + touching >= next->targetDistance;
  return leading.distance - touching <= next->targetDistance;
}

void PathController::DropIntoHole(BallController* ball) {
  ball->ball->DestroyColorBall();
  RemoveBall(ball);
  ball->DestroyHolder(true);
}

// In some levels the hole costs the player nothing: the chain runs into it.
void PathController::SwallowFirstBall() {
  DropIntoHole(ballList.front());
  if (ballList.empty()) session->CheckResult(isBotPath);
}

// The whole list that came last has left the start.
bool PathController::HasLeftStart() const {
  if (ballList.empty() && session->IsEnd()) return false;  // The closing show has swept the chain away.
  // A list of stones leaves the chain at once.
  const BallController* last = ballList.empty() ? stones.Last() : ballList.back().Get();
  return !last || last->targetDistance > 0;
}

// ---- Shots, and what follows a blow

void PathController::InsertBall(BallController* ball, int index) {
  Insert(ball, index);
  ball->object->SetParent(ballContainer);
}

void PathController::OnShoot() {
  gaps.OnShoot();
  rush.OnShoot();
  matches.gapShot.Forget();
}

void PathController::BurstNow(BallController* ball) {
  const std::vector<BallController*> burst = GetBurst(ball);
  const auto shot = std::ranges::find_if(burst, &BallController::isSnapping);
  if (shot != burst.end()) ShotLanding::InPlace(*this, *shot);
}

void PathController::CloseUp(bool isBot, int index) {
  UpdateGroup();
  const bool isPlaceKnown = index != ANYWHERE;
  if (isPlaceKnown) gaps.CheckPushBack(index, isBot);
  // The blow may have opened other gaps, too. They are looked at only if no gap closes yet: when one has closed, the match
  // check that follows looks at the next.
  const bool isGapClosing = isPlaceKnown && isPushingBack();
  if (!isGapClosing) gaps.CheckPushBackOnPath(isBot);
  CheckAceClear(isBot);
}

void PathController::Settle(bool isBot, int index) {
  CloseUp(isBot, index);
  session->CheckResult(isBot);
}

void PathController::RevivePushBack() {
  constexpr float PART_OF_PATH = 0.5f;
  gaps.RollAllBack(totalLength * PART_OF_PATH);
  rush.OnRevive();
  // The warnings near the hole look at `headDistance`. They end now, not when the balls have rolled back.
  if (const BallController* leading = drive.LeadingBall(*this)) drive.headDistance = leading->targetDistance;
}

// ---- Another speed for some seconds

void PathController::DelaySetSpeedMultiplier(float value, float delay, eHeldTime heldTime) {
  crSetSpeedMultiplier.Stop();
  crSetSpeedMultiplier = StartRoutine(CRSetSpeedMultiplier(value, delay, heldTime));
}

Routine PathController::CRSetSpeedMultiplier(float value, float delay, eHeldTime heldTime) {
  while (true) {
    co_await NextFrame();
    const bool isHeld = LevelBoosters::IsClockBoosterActive() || session->IsLockBoosterActive();
    const bool isPassing = !isHeld || heldTime == eHeldTime::Counts;
    if (!session->IsStopped() && isPassing) delay -= CoreGameTime::deltaTime();
    if (delay <= 0) break;
  }
  drive.speedMultiplier = value;
}

// ---- How near the chain is to its hole

float PathController::Danger() const {
  constexpr float NO_DANGER = -1;
  if (session->ignoreHole) return NO_DANGER;  // In this level the hole only swallows balls.

  // Balls may rest right before the hole. As soon as the driven group joins them, the level is lost.
  const BallController* foremost = BallAt(0);
  const float reach = std::max(drive.headDistance, foremost ? foremost->distance : 0);
  const float distanceLeft = totalLength - reach;

  // A slow chain alarms nobody from far away.
  constexpr float LEAST_ALARMING_DISTANCE = 3, ALARMING_SECONDS = 12;
  const float alarmingDistance = std::max(LEAST_ALARMING_DISTANCE, ALARMING_SECONDS * drive.pathNearSpeed);
  if (reach < drive.trueDangerLength || distanceLeft > alarmingDistance) return NO_DANGER;
  return Clamp(1 - distanceLeft / alarmingDistance, 0.0f, 1.0f);
}

std::string PathController::GetInfoDangerLength() const {
  return Text::Format("Danger Length: {0} | To: {1}", totalLength - PathConfig.dangerLength, totalLength - drive.trueDangerLength);
}
