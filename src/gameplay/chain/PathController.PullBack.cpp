// PathController.PullBack.cpp: how a chain closes up again after balls have been taken out of it.
//
//   push back   A gap whose two ends have the same color closes: the group in front of it is pulled back to the group behind it.
//   snap back   When two groups have met, one of them bounces back a little, and returns.
//
// Lists of balls begin with the ball that is farthest along the path, but `groups` begins with the rearmost group: groups[i] is
// in front of groups[i - 1]. The functions here set a ball's `targetDistance`, the place where it should be. MoveBalls, in
// PathController.Motion.cpp, rolls the balls there.
#include "gameplay/chain/PathController.h"

#include <ranges>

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
  size_t index = size_t(side);
  return index < colors.size() ? BallStyle(colors[index]) : BallStyle::None;
}
}  // namespace

// ---- After a blow

void PathController::CloseUp(bool isBot, int index) {
  UpdateGroup();
  bool isPlaceKnown = index >= 0;
  bool isGapClosing = isPlaceKnown && (CheckPushBack(index, isBot) || isPushingBack);
  // The blow may have opened other gaps, too. They are looked at only if no gap closes yet: when one has closed, the match
  // check that follows looks at the next.
  if (!isGapClosing) CheckPushBackOnPath(isBot);
  CheckAceClear(isBot);
}

void PathController::Settle(bool isBot, int index) {
  CloseUp(isBot, index);
  session->CheckResult(isBot);
}

// ---- Push back: which gap closes

bool PathController::CheckPushBack(int holderIndex, bool isBot) {
  if (LevelStop::Any(eStop::Colours) || !IsIndexValid(holderIndex)) return false;
  UpdateGroup();
  const BallController* front = BallAt(holderIndex - 1);
  const BallController* back = BallAt(holderIndex);
  if (!front || !back || IsNear(front, back)) return false;  // there is no gap
  if (front->ball->ignoreCheckPushBack || back->ball->ignoreCheckPushBack) return false;
  if (IsCrystal(front) && IsCrystal(back)) return false;
  if (ColorToward(eBallSide::Tail, front) != ColorToward(eBallSide::Head, back)) return false;

  // A crystal draws the groups together, but doesn't burst with the balls that it meets.
  bool canMatch = !IsCrystal(front) && !IsCrystal(back);
  PushBack(front->groupId, isBot, canMatch);
  return true;
}

void PathController::CheckPushBackAround(int index, bool isBot) {
  bool isGapBehindClosing = CheckPushBack(index + 1, isBot);
  if (!isGapBehindClosing) CheckPushBack(index, isBot);
}

void PathController::CheckPushBackOnPath(bool isBot) {
  if (LevelStop::Any(eStop::Colours)) return;
  for (int group = int(groups.size()) - 1; group >= 1; group--) {
    if (group >= int(groups.size())) continue;  // the last check has formed the groups anew, and there are fewer now
    int firstBehindGap = groups[size_t(group)].ballHolders.back()->IndexOnPath + 1;
    if (CheckPushBack(firstBehindGap, isBot)) return;
  }
}

// ---- Push back: the group in front of the gap rolls back

void PathController::PushBack(int frontGroupID, bool isBot, bool checkMatch) {
  // While the level stands still, as under a popup, no gap begins to close. Update looks for it again when the level goes on.
  isGapCheckDue = !session->isMoving() && !session->IsEnd();
  if (!session->isMoving()) return;
  bool hasGroupBehind = frontGroupID >= 1 && frontGroupID < int(groups.size());
  if (!hasGroupBehind) return;
  const BallGroup& front = groups[size_t(frontGroupID)];
  const BallGroup& rear = groups[size_t(frontGroupID) - 1];

  // In a match against the computer, the side that opened the gap is also credited with what bursts when the groups meet.
  if (session->levelMode == LevelMode::Pvp) {
    for (const BallGroup* group : {&front, &rear})
      for (const Ref<BallController>& ball : group->ballHolders) ball->isDestroyByBot = isBot;
  }

  BallController* lastOfFront = front.ballHolders.back();
  float gap = lastOfFront->targetDistance - rear.ballHolders.front()->targetDistance - session->ballSize;
  SetPushBackValue(false);  // only one gap closes at a time
  for (const Ref<BallController>& ball : front.ballHolders) {
    ball->targetDistance -= gap;
    AddListPushBack(ball);
  }
  if (checkMatch) {
    constexpr float MATCH_DELAY = 0.01f;  // seconds between the meeting of the groups and the look for a match
    lastOfFront->needCheckMatchWhenPushBack = true;
    lastOfFront->delayCheck = MATCH_DELAY;
  }
  isPushingBack = true;
  pushBackCount++;
  bool isRearDriven = frontGroupID == 1;
  EasePushBackSpeed(isRearDriven);
  UpdateGroup();
}

void PathController::EasePushBackSpeed(bool isRearDriven) {
  pushBackTween.Kill();
  pushBackSpeed = pushBackEaseStart;
  pushBackTween = Tweens::Value(this, pushBackEaseStart, pushBackEaseEnd, pushBackEaseDuration,
                                [this](float value) { pushBackSpeed = value; });
  bool isFirstSinceShot = pushBackCount <= 1;
  const Curve& curve = isRearDriven && isFirstSinceShot ? PushBackEaseMovingGroup : PushBackEaseStoppingGroup;
  if (curve.Empty()) pushBackTween.SetEase(eEase::InQuad);
  else pushBackTween.SetEase(curve);
}

void PathController::CalculatePushBackPositions() {
  // A chain that runs backward is driven at its head, so the rear group stands still and so does the place of the meeting.
  if (speedMultiplier < 0) return;
  // Otherwise the rear group, number 0, is driven on meanwhile. So group 1 meets it that much farther along the path.
  for (const Ref<BallController>& ball : listPushBack)
    if (ball && ball->groupId == 1) ball->targetDistance = Clamp(ball->targetDistance + distanceDiff, 0.0f, ball->distance);
}

// PushBack has worked out where two groups will meet. A ball that enters one of them on the way takes some of that room, so the
// group in front is moved on by as much.
void PathController::KeepGroupsApart() {
  for (size_t i = 1; i < groups.size(); i++) {
    const std::vector<Ref<BallController>>& balls = groups[i].ballHolders;
    // A group that bounces back may run into the one behind it, so its last ball keeps away from nobody.
    bool isBouncing = balls.back()->IsSnapBack;
    float behind = isBouncing ? 0 : groups[i - 1].ballHolders.front()->targetDistance;
    float room = session->ballSize;
    for (const Ref<BallController>& ball : balls | std::views::reverse) {
      // Balls that wait at the start, at 0, lie there together.
      if (behind > 0 && ball->targetDistance > 0) ball->targetDistance = std::max(ball->targetDistance, behind + room);
      behind = ball->targetDistance;
      room = ball->RoomAhead();
    }
  }
}

void PathController::SetPushBackValue(bool on) {
  isPushingBack = on;
  if (on) return;
  pushBackSpeed = 1;
  for (const Ref<BallController>& ball : listPushBack)
    if (ball) ball->IsPushBack = false;
  listPushBack.clear();
}

void PathController::AddListPushBack(BallController* ball) {
  if (!ball->IsPushBack) listPushBack.push_back(ball);
  ball->IsPushBack = true;
}

void PathController::RevivePushBack() {
  constexpr float PART_OF_PATH = 0.5f;
  SetPushBackValue(false);
  SetSnapBackValue(false);
  for (const Ref<BallController>& ball : ballList) {
    ball->targetDistance = std::max(0.0f, ball->targetDistance - totalLength * PART_OF_PATH);
    ball->needCheckMatchWhenPushBack = false;  // the verdict on the level would wait for that check
    AddListPushBack(ball);
  }
  isPushingBack = true;
  isRevivedWithoutShot = true;
  EasePushBackSpeed(false);
  UpdateGroup();
  // The warnings near the hole look at `headDistance`. They end now, not when the balls have rolled back.
  if (const BallController* leading = LeadingBall()) headDistance = leading->targetDistance;
}

// ---- Snap back: a group bounces, and returns

void PathController::SnapBackGroup(int groupIndex) {
  if (!session->isMoving()) return;
  UpdateGroup();
  if (groupIndex < 0 || groupIndex >= int(groups.size()) || IsPushing()) return;
  SetSnapBackValue(false);
  const std::vector<Ref<BallController>>& balls = groups[size_t(groupIndex)].ballHolders;
  for (const Ref<BallController>& ball : balls) AddListSnapBack(ball);

  // If the next group in front is just being pulled toward this one, both bounce back together.
  bool isHeadGroup = groupIndex + 1 == int(groups.size());
  if (!isHeadGroup) {
    const std::vector<Ref<BallController>>& ahead = groups[size_t(groupIndex) + 1].ballHolders;
    if (ahead.back()->IsPushBack)
      for (const Ref<BallController>& ball : ahead) AddListSnapBack(ball);
  }

  balls.back()->needUpdateGroupWhenSnapBack = true;
  StartSnapBack();
}

// The way back begins after a short delay. It is fast at first.
void PathController::StartSnapBack() {
  snapBackTween.Kill();
  snapBackSpeed = 0;
  snapBackTime = 0;
  isSnappingBack = true;
  snapBackTween = Tweens::Value(this, ConfigSnapBackSpeed, 0.0f, ConfigSnapBackTime, [this](float value) { snapBackSpeed = value; })
                      .SetEase(SnapBackEase)
                      .SetDelay(DelaySnapBack)
                      .SetTarget(object);
}

// In each frame: once the way back has taken its time, the balls return. A negative speed leads them forward.
void PathController::EaseSnapBackSpeed() {
  if (!isSnappingBack) return;
  snapBackTime += CoreGameTime::deltaTime();
  if (snapBackTime < ConfigSnapBackTime + DelaySnapBack) return;
  snapBackTime = 0;
  isSnappingBack = false;
  snapBackTween.Kill();
  snapBackTween = Tweens::Value(this, 0.0f, -1.0f, SnapBackResetTime, [this](float value) { snapBackSpeed = value; })
                      .SetEase(SnapBackResetEase)
                      .SetTarget(object)
                      .OnComplete(Do(this, [this] { SetSnapBackValue(false); }));
}

void PathController::CalculateSnapBackPositions() {
  float step = pathSpeed * moveSpeed * snapBackSpeed * CoreGameTime::deltaTime();
  for (const Ref<BallController>& ball : listSnapBack) {
    if (!ball || ball->targetDistance <= 0) continue;  // a ball that waits at the start stays there
    ball->targetDistance = std::max(0.0f, ball->targetDistance - step);
  }
}

// In each frame, for the last ball of a bouncing group: if it runs into the group behind it, that one bounces back, too.
void PathController::CheckSnapBackUpdateGroup(BallController* ball) {
  if (!ball->needUpdateGroupWhenSnapBack || !session->isMoving()) return;
  if (isSnappingBack) {
    const BallController* behind = BallAt(ball->IndexOnPath + 1);
    bool hasMet = behind && std::abs(ball->distance - behind->distance) <= session->ballSize;
    if (!hasMet) return;
    TakeAlongOnSnapBack(ball);
  }
  ball->needUpdateGroupWhenSnapBack = false;
}

void PathController::TakeAlongOnSnapBack(const BallController* lastBouncing) {
  UpdateGroup();  // both groups are one now
  const BallGroup& group = groups[size_t(lastBouncing->groupId)];
  float target = lastBouncing->targetDistance;
  for (const Ref<BallController>& ball : group.ballHolders) {
    if (ball->IndexOnPath <= lastBouncing->IndexOnPath) continue;
    if (ball->targetDistance <= 0) break;  // the balls from here on wait at the start; no ball can go farther back
    target = std::max(0.0f, target - session->ballSize);
    ball->targetDistance = target;
    AddListSnapBack(ball);
  }
  group.ballHolders.back()->needUpdateGroupWhenSnapBack = true;
}

void PathController::SetSnapBackValue(bool on) {
  isSnappingBack = on;
  if (on) return;
  snapBackSpeed = 1;
  for (const Ref<BallController>& ball : listSnapBack)
    if (ball) ball->IsSnapBack = false;
  listSnapBack.clear();
}

void PathController::AddListSnapBack(BallController* ball) {
  if (!ball->IsSnapBack) listSnapBack.push_back(ball);
  ball->IsSnapBack = true;
}

// ---- A ball makes room in front of it

void PathController::PushUp(int index) {
  const BallController* pushing = BallAt(index);
  if (!pushing) return;
  float nearestPlace = pushing->targetDistance;
  float room = session->ballSize;
  for (int i = index - 1; i >= 0; i--) {
    BallController* ball = ballList[size_t(i)];
    nearestPlace += room;
    ball->targetDistance = std::max(ball->targetDistance, nearestPlace);
    room = ball->RoomAhead();
  }
}
