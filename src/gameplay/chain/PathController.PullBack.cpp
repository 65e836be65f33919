// PathController.PullBack.cpp: how a chain closes up again after balls have been taken out of it.
//
//   push back   A gap whose two ends have the same color closes: the group in front of it is pulled back.
//   snap back   When two groups have met, one of them bounces back a little, and returns.
//
// This file decides which balls take part, and where they should end: their `targetDistance`. PushBackMove and SnapBackMove
// know how fast they go, and MoveBalls, in PathController.Rolling.cpp, rolls them there.
//
// Lists of balls begin with the ball that is farthest along the path, but `groups` begins with the rearmost group: groups[i]
// is in front of groups[i - 1].
#include "gameplay/chain/PathController.h"

#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"

static bool IsCrystal(const BallController* ball) { return ball->fixedBallInfo.style == BallStyle::Crystall; }

// ---- After a blow

void PathController::CloseUp(bool isBot, int index) {
  UpdateGroup();
  const bool isPlaceKnown = index != ANYWHERE;
  if (isPlaceKnown) CheckPushBack(index, isBot);
  // The blow may have opened other gaps, too. They are looked at only if no gap closes yet: when one has closed, the match
  // check that follows looks at the next.
  const bool isGapClosing = isPlaceKnown && isPushingBack();
  if (!isGapClosing) CheckPushBackOnPath(isBot);
  CheckAceClear(isBot);
}

void PathController::Settle(bool isBot, int index) {
  CloseUp(isBot, index);
  session->CheckResult(isBot);
}

// ---- Push back: which gap closes

// There is a gap in front of the ball at this index, and its two ends draw each other.
bool PathController::ClosesByItself(int index) const {
  const BallController* front = BallAt(index - 1);
  const BallController* back = BallAt(index);
  const bool isGap = front && back && front->distance - back->distance > session->ballSizeNear;
  if (!isGap) return false;
  if (front->ball->ignoreCheckPushBack || back->ball->ignoreCheckPushBack) return false;
  if (IsCrystal(front) && IsCrystal(back)) return false;
  return front->ColorToward(BallController::eSide::Rear) == back->ColorToward(BallController::eSide::Head);
}

bool PathController::CheckPushBack(int holderIndex, bool isBot) {
  if (LevelStop::Any(eStop::Colours) || !BallAt(holderIndex)) return false;
  UpdateGroup();
  if (!ClosesByItself(holderIndex)) return false;
  // While the level stands still no gap begins to close. Update looks for it again when the level goes on.
  isGapCheckDue = !session->isMoving() && !session->IsEnd();
  if (!session->isMoving()) return false;
  const size_t rearGroup = size_t(BallAt(holderIndex)->groupId);
  PushBack(groups[rearGroup + 1], groups[rearGroup], isBot);
  return true;
}

void PathController::CheckPushBackAround(int index, bool isBot) {
  const bool isGapBehindClosing = CheckPushBack(index + 1, isBot);
  if (!isGapBehindClosing) CheckPushBack(index, isBot);
}

void PathController::CheckPushBackOnPath(bool isBot) {
  for (int index = 1; index < int(ballList.size()); index++)
    if (ClosesByItself(index) && CheckPushBack(index, isBot)) return;
}

// ---- Push back: the group in front of the gap rolls back

void PathController::PushBack(const BallGroup& front, const BallGroup& rear, bool isBot) {
  // In a match against the computer, the side that opened the gap is also credited with what bursts when the groups meet.
  if (session->levelMode == LevelMode::Pvp) {
    for (const BallGroup* group : {&front, &rear})
      for (const Ref<BallController>& ball : group->ballHolders) ball->isDestroyByBot = isBot;
  }

  BallController* lastOfFront = front.ballHolders.back();
  const BallController* firstOfRear = rear.ballHolders.front();
  const float gap = lastOfFront->targetDistance - firstOfRear->targetDistance - session->ballSize;
  pushBack.End();  // Only one gap closes at a time.
  for (const Ref<BallController>& ball : front.ballHolders) {
    ball->targetDistance -= gap;
    pushBack.Add(ball);
  }
  // A crystal draws the groups together, but doesn't burst with the balls that it meets.
  const bool canMatch = !IsCrystal(lastOfFront) && !IsCrystal(firstOfRear);
  if (canMatch) {
    constexpr float MATCH_DELAY = 0.01f;  // Seconds between the meeting of the groups and the look for a match.
    lastOfFront->needCheckMatchWhenPushBack = true;
    lastOfFront->delayCheck = MATCH_DELAY;
  }

  const bool isRearDriven = &rear == &RearGroup();
  const bool isRearMoving = isRearDriven && !hasPulledBackSinceShot;
  hasPulledBackSinceShot = true;
  pushBack.Accelerate(*this, isRearMoving ? pushBack.movingGroupCurve : pushBack.stoppingGroupCurve);
}

void PathController::RevivePushBack() {
  constexpr float PART_OF_PATH = 0.5f;
  pushBack.End();
  snapBack.End();
  for (const Ref<BallController>& ball : ballList) {
    ball->targetDistance = std::max(0.0f, ball->targetDistance - totalLength * PART_OF_PATH);
    ball->needCheckMatchWhenPushBack = false;  // The verdict on the level would wait for that check.
    pushBack.Add(ball);
  }
  isRevivedWithoutShot = true;
  pushBack.Accelerate(*this, pushBack.stoppingGroupCurve);
  UpdateGroup();
  // The warnings near the hole look at `headDistance`. They end now, not when the balls have rolled back.
  if (const BallController* leading = LeadingBall()) headDistance = leading->targetDistance;
}

// ---- The groups have met

// To be called in each frame for the last ball of a group that is pulled back.
void PathController::CheckMatchOnPushBack(BallController* ball) {
  if (session->IsEnd() || !session->isMoving() || !ball->needCheckMatchWhenPushBack) return;
  constexpr float ARRIVED = 0.01f;
  if (std::abs(ball->targetDistance - ball->distance) >= ARRIVED) return;
  if (isPushingBack()) {
    CoreGameSound::FromAfar(isBotPath)->PlaySoundOne("hit1");
    OnMeet(ball);
  }
  pushBack.End();
  if (ball->delayCheck > 0) {
    ball->delayCheck -= CoreGameTime::deltaTime();
    return;
  }
  ball->delayCheck = 0;
  ball->needCheckMatchWhenPushBack = false;

  const BallController* behind = BallAt(ball->IndexOnPath + 1);
  if (!behind) return;
  const int group = ball->groupId;
  const bool canBounce = !ball->ball->ignoreSnapBackGroup;
  const bool hasMatched = HaveSameColor(ball, behind) && CheckMatch(ball, true);
  if (!hasMatched) {
    if (canBounce) BounceAfterMeeting(ball);
    return;
  }
  const bool isLongGroupLeft = group < int(groups.size()) && groups[size_t(group)].ballHolders.size() >= MATCH;
  if (isLongGroupLeft && canBounce) SnapBackGroup(group - 1);
}

// The groups have met without a match. They bounce if at least two balls are in front of the one that has met the others.
void PathController::BounceAfterMeeting(const BallController* ball) {
  if (ball->groupId >= int(groups.size())) return;
  const int ballsInFront = ball->IndexOnPath - groups[size_t(ball->groupId)].ballHolders.front()->IndexOnPath;
  if (ballsInFront >= 2) SnapBackGroup(ball->groupId);
}

// ---- Snap back: a group bounces, and returns

void PathController::SnapBackGroup(int groupIndex) {
  if (!session->isMoving()) return;
  UpdateGroup();
  const bool isGroupThere = groupIndex >= 0 && groupIndex < int(groups.size());
  if (!isGroupThere || IsPushing()) return;
  snapBack.End();
  const std::vector<Ref<BallController>>& balls = groups[size_t(groupIndex)].ballHolders;
  for (const Ref<BallController>& ball : balls) snapBack.Add(ball);

  // If the next group in front is just being pulled toward this one, both bounce back together.
  const bool isHeadGroup = groupIndex + 1 == int(groups.size());
  if (!isHeadGroup) {
    const std::vector<Ref<BallController>>& ahead = groups[size_t(groupIndex) + 1].ballHolders;
    if (ahead.back()->IsPushBack)
      for (const Ref<BallController>& ball : ahead) snapBack.Add(ball);
  }

  balls.back()->needUpdateGroupWhenSnapBack = true;
  snapBack.Begin(*this);
}

// In each frame, for the last ball of a bouncing group: if it runs into the group behind it, that one bounces back, too.
void PathController::CheckSnapBackUpdateGroup(BallController* ball) {
  if (!ball->needUpdateGroupWhenSnapBack || !session->isMoving()) return;
  if (snapBack.IsGoingBack()) {
    const BallController* behind = BallAt(ball->IndexOnPath + 1);
    const bool hasMet = behind && std::abs(ball->distance - behind->distance) <= session->ballSize;
    if (!hasMet) return;
    TakeAlongOnSnapBack(ball);
  }
  ball->needUpdateGroupWhenSnapBack = false;
}

void PathController::TakeAlongOnSnapBack(const BallController* lastBouncing) {
  UpdateGroup();  // Both groups are one now.
  const BallGroup& group = groups[size_t(lastBouncing->groupId)];
  float target = lastBouncing->targetDistance;
  for (const Ref<BallController>& ball : group.ballHolders) {
    if (ball->IndexOnPath <= lastBouncing->IndexOnPath) continue;
    if (ball->targetDistance <= 0) break;  // The balls from here on wait at the start, and can't go farther back.
    target = std::max(0.0f, target - session->ballSize);
    ball->targetDistance = target;
    snapBack.Add(ball);
  }
  group.ballHolders.back()->needUpdateGroupWhenSnapBack = true;
}
