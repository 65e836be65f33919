// ChainGaps.cpp: which gaps close, how far the balls in front of them go back, and which groups bounce.
//
// Lists of balls begin with the ball that is farthest along the path, but `groups` begins with the rearmost group: groups[i]
// is in front of groups[i - 1].
#include "level/chain/ChainGaps.h"

#include <ranges>

#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/chain/BallChain.h"
#include "level/chain/ChainPush.h"
#include "level/session/RollixController.h"

static bool IsCrystal(const BallController* ball) { return ball->fixedBallInfo.style == BallStyle::Crystall; }

void ChainGaps::ForgetLevel() {
  pushBack.End();
  snapBack.End();
  hasPulledBackSinceShot = isGapCheckDue = false;
}

void ChainGaps::CheckAgainWhenDue(bool isBot) {
  if (!isGapCheckDue || !Session()->isMoving()) return;
  isGapCheckDue = false;
  CheckPushBackOnPath(isBot);
}

void ChainGaps::Interrupt() {
  if (pushBack.IsRunning()) isGapCheckDue = true;
  snapBack.End();
  pushBack.End();
}

// ---- Push back: which gap closes

// There is a gap in front of the ball at this index, and its two ends draw each other.
bool ChainGaps::ClosesByItself(int index) const {
  const BallController* front = chain.BallAt(index - 1);
  const BallController* back = chain.BallAt(index);
  const bool isGap = front && back && front->distance - back->distance > Session()->ballSizeNear;
  if (!isGap) return false;
  if (front->ball->ignoreCheckPushBack || back->ball->ignoreCheckPushBack) return false;
  if (IsCrystal(front) && IsCrystal(back)) return false;
  return front->ColorToward(BallController::eSide::Rear) == back->ColorToward(BallController::eSide::Head);
}

bool ChainGaps::CheckPushBack(int holderIndex, bool isBot) {
  if (LevelStop::Any(eStop::Colours) || !chain.BallAt(holderIndex)) return false;
  chain.UpdateGroup();
  if (!ClosesByItself(holderIndex)) return false;
  if (!Session()->isMoving()) {
    isGapCheckDue = !Session()->IsEnd();
    return false;
  }
  isGapCheckDue = false;
  const size_t rearGroup = size_t(chain.BallAt(holderIndex)->groupId);
  const size_t frontGroup = rearGroup + 1;
  PushBack(chain.groups[frontGroup], chain.groups[rearGroup], isBot);
  return true;
}

void ChainGaps::CheckPushBackAround(int index, bool isBot) {
  const bool isGapBehindClosing = CheckPushBack(index + 1, isBot);
  if (!isGapBehindClosing) CheckPushBack(index, isBot);
}

void ChainGaps::CheckPushBackOnPath(bool isBot) {
  for (int index = 1; index < int(chain.ballList.size()); index++)
    if (ClosesByItself(index) && CheckPushBack(index, isBot)) return;
}

// ---- Push back: the group in front of the gap is pulled back

void ChainGaps::PushBack(const BallGroup& front, const BallGroup& rear, bool isBot) {
  // In a match against the computer, the side that opened the gap is also credited with what bursts when the groups meet.
  if (Session()->levelMode == LevelMode::Pvp) {
    for (const BallGroup* group : {&front, &rear})
      for (const Ref<BallController>& ball : group->ballHolders) ball->isDestroyByBot = isBot;
  }

  BallController* lastOfFront = front.ballHolders.back();
  const BallController* firstOfRear = rear.ballHolders.front();
  const float gap = lastOfFront->targetDistance - firstOfRear->targetDistance - Session()->ballSize;
  pushBack.End();  // Only one gap closes at a time.
  for (const Ref<BallController>& ball : front.ballHolders) {
    ball->targetDistance -= gap;
    pushBack.Add(ball);
  }
  // A crystal draws the groups together, but doesn't burst with the balls that it meets.
  const bool canMatch = !IsCrystal(lastOfFront) && !IsCrystal(firstOfRear);
  if (canMatch) {
    constexpr float MATCH_DELAY = 0.01f;  // Seconds between the meeting of the groups and the look for a match.
    lastOfFront->LookForMatchAfterMeeting(MATCH_DELAY);
  }

  const bool isRearDriven = &rear == &chain.RearGroup();
  const bool isRearMoving = isRearDriven && !hasPulledBackSinceShot;
  hasPulledBackSinceShot = true;
  pushBack.Accelerate(path, isRearMoving ? pushBack.movingGroupCurve : pushBack.stoppingGroupCurve);
}

void ChainGaps::RollAllBack(float distance) {
  pushBack.End();
  snapBack.End();
  for (const Ref<BallController>& ball : chain.ballList) {
    ball->targetDistance = std::max(0.0f, ball->targetDistance - distance);
    ball->ForgetMeeting();  // The verdict on the level would wait for that check.
    pushBack.Add(ball);
  }
  pushBack.Accelerate(path, pushBack.stoppingGroupCurve);
  chain.UpdateGroup();
}

// ---- Snap back: a group bounces, and returns

void ChainGaps::SnapBackGroup(int groupIndex) {
  if (!Session()->isMoving()) return;
  chain.UpdateGroup();
  const std::vector<BallGroup>& groups = chain.groups;
  const bool isGroupThere = groupIndex >= 0 && groupIndex < int(groups.size());
  if (!isGroupThere || push.IsRunning()) return;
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
  snapBack.Begin(path);
}

void ChainGaps::CheckSnapBackUpdateGroup(BallController* ball) {
  if (!ball->needUpdateGroupWhenSnapBack || !Session()->isMoving()) return;
  if (snapBack.IsGoingBack()) {
    const BallController* behind = chain.BallAt(ball->IndexOnPath + 1);
    const bool hasMet = behind && std::abs(ball->distance - behind->distance) <= Session()->ballSize;
    if (!hasMet) return;
    TakeAlongOnSnapBack(ball);
  }
  ball->needUpdateGroupWhenSnapBack = false;
}

void ChainGaps::TakeAlongOnSnapBack(const BallController* lastBouncing) {
  chain.UpdateGroup();  // Both groups are one now.
  const BallGroup& group = chain.groups[size_t(lastBouncing->groupId)];
  float target = lastBouncing->targetDistance;
  for (const Ref<BallController>& ball : group.ballHolders) {
    if (ball->IndexOnPath <= lastBouncing->IndexOnPath) continue;
    if (ball->targetDistance <= 0) break;  // The balls from here on wait at the start, and can't go farther back.
    target = std::max(0.0f, target - Session()->ballSize);
    ball->targetDistance = target;
    snapBack.Add(ball);
  }
  group.ballHolders.back()->needUpdateGroupWhenSnapBack = true;
}

void ChainGaps::KeepGroupsApart() {
  const std::vector<BallGroup>& groups = chain.groups;
  for (size_t i = 1; i < groups.size(); i++) {
    const std::vector<Ref<BallController>>& balls = groups[i].ballHolders;
    // A group that bounces back may run into the one behind it, so its last ball keeps away from nobody.
    const bool isBouncing = balls.back()->IsSnapBack;
    float behind = isBouncing ? 0 : groups[i - 1].ballHolders.front()->targetDistance;
    float room = Session()->ballSize;
    for (const Ref<BallController>& ball : balls | std::views::reverse) {
      // Balls that wait at the start, at 0, lie there together.
      if (behind > 0 && ball->targetDistance > 0) ball->targetDistance = std::max(ball->targetDistance, behind + room);
      behind = ball->targetDistance;
      room = ball->RoomAhead();
    }
  }
}
