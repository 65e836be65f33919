// PathController.Gaps.cpp: what follows when balls have left the chain, and when a gap has closed. ChainGaps knows which gaps
// close, and how.
#include "gameplay/chain/PathController.h"

#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/RollixController.h"

// ---- After a blow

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
  gaps.PullAllBack(totalLength * PART_OF_PATH);
  isRevivedWithoutShot = true;
  // The warnings near the hole look at `headDistance`. They end now, not when the balls have rolled back.
  if (const BallController* leading = drive.LeadingBall(*this)) drive.headDistance = leading->targetDistance;
}

// ---- A group that was pulled back has met the one behind it

// To be called in each frame for the last ball of the group.
void PathController::CheckMatchOnPushBack(BallController* ball) {
  if (session->IsEnd() || !session->isMoving() || !ball->needCheckMatchWhenPushBack) return;
  constexpr float ARRIVED = 0.01f;
  if (std::abs(ball->targetDistance - ball->distance) >= ARRIVED) return;
  if (isPushingBack()) {
    CoreGameSound::FromAfar(isBotPath)->PlaySoundOne("hit1");
    OnMeet(ball);
  }
  gaps.pushBack.End();
  if (gaps.IsMatchDue(*ball)) MatchAfterMeeting(ball);
}

void PathController::MatchAfterMeeting(BallController* ball) {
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
  if (isLongGroupLeft && canBounce) gaps.SnapBackGroup(group - 1);
}

// The groups have met without a match. They bounce if at least two balls are in front of the one that has met the others.
void PathController::BounceAfterMeeting(const BallController* ball) {
  if (ball->groupId >= int(groups.size())) return;
  const int ballsInFront = ball->IndexOnPath - groups[size_t(ball->groupId)].ballHolders.front()->IndexOnPath;
  if (ballsInFront >= 2) gaps.SnapBackGroup(ball->groupId);
}
