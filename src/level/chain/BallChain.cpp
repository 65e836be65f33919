// BallChain.cpp: the order of the balls on a path, their groups, their runs of one color, and the room between them.
#include "level/chain/BallChain.h"

#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/balls/BaseObstacle.h"
#include "level/session/RollixController.h"

namespace {
// Keeps the balls sorted from head to rear and derives everything else from that order: indices,
// groups, and runs of one color. Insert and RemoveBall renumber the balls behind the change and
// then form the groups anew, since groups depend on distances between neighbors. The questions
// about matches walk from a ball to its neighbors by index, so they need indices that are up to
// date. PushUp changes only targets, never the order.
bool AllowsMatch(const BaseObstacle* cover) { return !cover || cover->canMatch; }
bool CanBeMatched(const BallController* ball) { return ball->ball->canMatch && AllowsMatch(ball->obstacle.Get()); }
}  // namespace

// ---- Order

void BallChain::Reindex(int from) {
  // Balls in front of `from` keep their numbers, as nothing has changed before them.
  for (int i = std::max(from, 0); i < int(ballList.size()); i++) ballList[size_t(i)]->IndexOnPath = i;
}

void BallChain::Append(BallController* ball) {
  ballList.push_back(ball);
  ball->IndexOnPath = int(ballList.size()) - 1;
}

void BallChain::Insert(BallController* ball, int index) {
  index = Clamp(index, 0, int(ballList.size()));
  ballList.insert(ballList.begin() + index, ball);
  Reindex(index);
  // The new ball may begin inside its neighbors. From now on they make room, step by step.
  for (int frontIndex : {index - 1, index}) {
    // The two pairs are the new ball with the one in front of it, and with the one behind it. With
    // a ball size of 0.5, a front ball at 3.2 and one behind at 3.0 begin with a room of 0.2. At
    // an end of the chain one of the pairs is missing.
    BallController* front = BallAt(frontIndex);
    const BallController* behind = BallAt(frontIndex + 1);
    if (front && behind) front->room = Clamp(front->distance - behind->distance, 0.0f, Session()->ballSize);
  }
  UpdateGroup();
}

void BallChain::RemoveBall(BallController* ball) {
  const int index = ball->IndexOnPath;
  ball->IndexOnPath = -1;
  // The ball's own index isn't enough: it may be -1, or belong to another chain. Only if this list
  // holds the very ball there is something erased.
  const bool isHere = IsIndexValid(index) && ballList[size_t(index)].Get() == ball;
  if (!isHere) return;
  ballList.erase(ballList.begin() + index);
  Reindex(index);
  UpdateGroup();
}

// ---- Groups

bool BallChain::IsNear(const BallController* a, const BallController* b) const {
  return std::abs(a->distance - b->distance) <= Session()->ballSizeNear;
}

void BallChain::UpdateGroup() {
  // This runs often, so the groups and their lists are used again instead of made anew.
  for (BallGroup& group : groups) group.ballHolders.clear();
  size_t count = 0;
  const float widestInGroup = Session()->ballSizeUpdateGroup;
  // Goes from the rear to the head, because group 0 must be the rearmost.
  for (size_t i = ballList.size(); i-- > 0;) {
    BallController* ball = ballList[i];
    const bool isLast = i + 1 == ballList.size();
    // Only the distance to the next ball behind counts, so a group may be of any length as long as
    // no single step in it is too wide.
    const bool isGapBehind = !isLast && ball->distance - ballList[i + 1]->distance > widestInGroup;
    if (isGapBehind) ball->hadGapBehind = true;
    if (isLast || isGapBehind) {
      count++;
      if (count > groups.size()) groups.emplace_back();
    }
    groups[count - 1].ballHolders.push_back(ball);
    ball->groupId = int(count) - 1;
  }
  // Drops groups left over from a longer chain. An empty chain ends up with no groups.
  groups.resize(count);
  for (BallGroup& group : groups) std::ranges::reverse(group.ballHolders);  // They were found from the rear.
}

// ---- Balls of one color in a row

std::vector<BallController*> BallChain::GetMatchList(BallController* ball) const {
  std::vector<BallController*> run;
  // The cover of this ball isn't tested here; GetBurst does that before it asks for the run.
  if (!ball->ball->canMatch) return run;
  run.push_back(ball);
  // Without this, a ball outside the chain, with index -1, would take the head at index 0 for its
  // neighbor to the rear.
  if (ball->IndexOnPath < 0) return run;
  constexpr int TO_HEAD = -1, TO_REAR = 1;
  for (int direction : {TO_HEAD, TO_REAR}) {
    const BallController* last = ball;
    while (BallController* next = BallAt(last->IndexOnPath + direction)) {
      const bool isWaiting = next->targetDistance <= 0;
      // The color is compared with the first ball, but nearness with the last one found, so the
      // run can reach farther than one ball's width.
      if (isWaiting || !CanBeMatched(next) || !HaveSameColor(next, ball) || !IsNear(next, last)) break;
      run.push_back(next);
      last = next;
    }
  }
  return run;
}

bool BallChain::IsInRun(const BallController* ball) const {
  if (!CanBeMatched(ball)) return false;
  for (const BallController* next : {BallAt(ball->IndexOnPath - 1), BallAt(ball->IndexOnPath + 1)})
    if (next && CanBeMatched(next) && HaveSameColor(next, ball) && IsNear(next, ball)) return true;
  return false;
}

std::vector<BallController*> BallChain::GetBurst(BallController* ball) const {
  if (!CanBeMatched(ball)) return {};
  std::vector<BallController*> run = GetMatchList(ball);
  // Three balls of a color that merely stand together don't burst; one of them must be a shot that
  // is still moving into its place.
  const bool isShotJoining = std::ranges::any_of(run, &BallController::isSnapping);
  if (run.size() < MATCH || !isShotJoining) return {};
  return run;
}

bool BallChain::CanMatchOnPushBack(const BallController* front) const {
  const BallController* behind = BallAt(front->IndexOnPath + 1);
  // With nothing behind there is nothing that could forbid a match.
  if (!behind) return true;
  if (behind->fixedBallInfo.style == BallStyle::Diamonds) return false;
  return AllowsMatch(behind->obstacle.Get()) && AllowsMatch(front->obstacle.Get());
}

// ---- Where the balls should be

void BallChain::PushUp(int index) {
  // Walks toward the head and adds up the places needed. If the pushing ball has target 5 and the
  // ball size is 1, the next ball must be at 6 or farther, so a target of 5.4 becomes 6. If that
  // ball reports a room of 0.3, the one after it needs at least 6.3. Targets that are already
  // farther stay.
  const BallController* pushing = BallAt(index);
  if (!pushing) return;
  float nearestPlace = pushing->targetDistance;
  float room = Session()->ballSize;
  for (int i = index - 1; i >= 0; i--) {
    BallController* ball = ballList[size_t(i)];
    nearestPlace += room;
    ball->targetDistance = std::max(ball->targetDistance, nearestPlace);
    room = ball->RoomAhead();
  }
}
