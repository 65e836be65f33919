// PathController.PullBack.cpp: how a chain closes up again after balls have been taken out of it.
//
//   push back   A gap whose two ends have the same color closes: the group in front of it is pulled back to the group behind it.
//   snap back   When two groups have met, one of them bounces back a little, and returns.
//
// This file decides which balls take part, and where they should end: their `targetDistance`. PushBackMove and SnapBackMove know
// how fast they go, and MoveBalls, in PathController.Motion.cpp, rolls them there.
//
// Lists of balls begin with the ball that is farthest along the path, but `groups` begins with the rearmost group: groups[i] is
// in front of groups[i - 1].
#include "gameplay/chain/PathController.h"

#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"

namespace {
bool IsCrystal(const BallController* ball) { return ball->fixedBallInfo.style == BallStyle::Crystall; }

// The color that a ball shows to its neighbor on one side. A crystal has another color on each side, and its `extraParams` list
// them in this order.
enum class eBallSide : size_t { Head, Tail };
BallStyle ColorToward(eBallSide side, const BallController* ball) {
  if (!IsCrystal(ball)) return ball->fixedBallInfo.clearStyle;
  const std::vector<int>& colors = ball->fixedBallInfo.extraParams;
  const size_t index = size_t(side);
  return index < colors.size() ? BallStyle(colors[index]) : BallStyle::None;
}

// Whether the gap between these two balls closes by itself.
bool DrawEachOther(const BallController* front, const BallController* back) {
  if (front->ball->ignoreCheckPushBack || back->ball->ignoreCheckPushBack) return false;
  if (IsCrystal(front) && IsCrystal(back)) return false;
  return ColorToward(eBallSide::Tail, front) == ColorToward(eBallSide::Head, back);
}
}  // namespace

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

bool PathController::CheckPushBack(int holderIndex, bool isBot) {
  const BallController* front = BallAt(holderIndex - 1);
  const BallController* back = BallAt(holderIndex);
  if (LevelStop::Any(eStop::Colours) || !back) return false;
  UpdateGroup();
  const bool isGap = front && !IsNear(front, back);
  if (!isGap || !DrawEachOther(front, back)) return false;

  // While the level stands still no gap begins to close. Update looks for it again when the level goes on.
  isGapCheckDue = !session->isMoving() && !session->IsEnd();
  if (!session->isMoving()) return false;

  // A crystal draws the groups together, but doesn't burst with the balls that it meets.
  const bool canMatch = !IsCrystal(front) && !IsCrystal(back);
  PushBack(front->groupId, isBot, canMatch);
  return true;
}

void PathController::CheckPushBackAround(int index, bool isBot) {
  const bool isGapBehindClosing = CheckPushBack(index + 1, isBot);
  if (!isGapBehindClosing) CheckPushBack(index, isBot);
}

void PathController::CheckPushBackOnPath(bool isBot) {
  if (LevelStop::Any(eStop::Colours)) return;
  for (int group = int(groups.size()) - 1; group >= 1; group--) {
    if (group >= int(groups.size())) continue;  // The last check has formed the groups anew, and there are fewer now.
    const int firstBehindGap = groups[size_t(group)].ballHolders.back()->IndexOnPath + 1;
    if (CheckPushBack(firstBehindGap, isBot)) return;
  }
}

// ---- Push back: the group in front of the gap rolls back

void PathController::PushBack(int frontGroupID, bool isBot, bool checkMatch) {
  const BallGroup& front = groups[size_t(frontGroupID)];
  const BallGroup& rear = groups[size_t(frontGroupID) - 1];

  // In a match against the computer, the side that opened the gap is also credited with what bursts when the groups meet.
  if (session->levelMode == LevelMode::Pvp) {
    for (const BallGroup* group : {&front, &rear})
      for (const Ref<BallController>& ball : group->ballHolders) ball->isDestroyByBot = isBot;
  }

  BallController* lastOfFront = front.ballHolders.back();
  const float gap = lastOfFront->targetDistance - rear.ballHolders.front()->targetDistance - session->ballSize;
  pushBack.End();  // Only one gap closes at a time.
  for (const Ref<BallController>& ball : front.ballHolders) {
    ball->targetDistance -= gap;
    pushBack.Add(ball);
  }
  if (checkMatch) {
    constexpr float MATCH_DELAY = 0.01f;  // Seconds between the meeting of the groups and the look for a match.
    lastOfFront->needCheckMatchWhenPushBack = true;
    lastOfFront->delayCheck = MATCH_DELAY;
  }

  const bool isRearDriven = frontGroupID == 1;
  const bool isRearMoving = isRearDriven && !hasPulledBackSinceShot;
  hasPulledBackSinceShot = true;
  pushBack.Accelerate(*this, isRearMoving ? pushBack.movingGroupCurve : pushBack.stoppingGroupCurve);
  UpdateGroup();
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
