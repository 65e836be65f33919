// BallChain.h: the balls on one path, and which of them touch.
//
// Each ball has two distances from the path's start: `distance` is where it is, `targetDistance` where it should be. A ball
// that still waits at the start has 0 for both.
#pragma once
#include <cassert>

#include "level/balls/BallController.h"

// Balls in a row without a gap.
struct BallGroup {
  std::vector<Ref<BallController>> ballHolders;  // the front one first
};

class BallChain {
 public:
  // Begins with the head, the ball that is farthest along the path. A ball knows its place here: `IndexOnPath`.
  std::vector<Ref<BallController>> ballList;
  // Begins with the rearmost group, which alone is driven forward: groups[i] is in front of groups[i - 1].
  std::vector<BallGroup> groups;
  // Only for a chain that has groups.
  const BallGroup& RearGroup() const {
    assert(!groups.empty());
    return groups.front();
  }
  const BallGroup& HeadGroup() const {
    assert(!groups.empty());
    return groups.back();
  }

  // Null beyond the ends of the chain, so callers may ask for the neighbors of any ball.
  BallController* BallAt(int index) const { return IsIndexValid(index) ? ballList[size_t(index)].Get() : nullptr; }
  bool IsNear(const BallController* a, const BallController* b) const;  // They touch.
  bool IsNearlyGone() const { return ballList.size() <= 3; }
  void RemoveBall(BallController* ball);
  // Forms `groups` anew from the distances of the balls, and gives each ball its `groupId`. Insert and RemoveBall call it.
  // After Append, or if balls were moved so that others touch now, the caller does.
  void UpdateGroup();

  // ---- Balls of one color in a row
  static bool HaveSameColor(const BallController* a, const BallController* b) {
    return a->fixedBallInfo.clearStyle == b->fixedBallInfo.clearStyle;
  }
  static constexpr size_t MATCH = 3;  // Fewer don't burst.
  // The ball and those of its color that touch it in a row. Empty if the ball takes part in no match.
  std::vector<BallController*> GetMatchList(BallController* ball) const;
  // A neighbor has the same color. Balls that have still to roll in count, too.
  bool IsInRun(const BallController* ball) const;
  // The run around this ball, if a shot is just completing it. It bursts when the shot is in its place. Otherwise empty.
  std::vector<BallController*> GetBurst(BallController* ball) const;
  // When a gap has closed: nothing at its two sides keeps the ball in front of it from a match with the one behind it.
  bool CanMatchOnPushBack(const BallController* front) const;

  // ---- Where the balls should be
  // The balls in front of this one move forward as far as it needs room.
  void PushUp(int index);

 protected:
  // An index beyond the ends puts the ball at that end.
  void Insert(BallController* ball, int index);
  // To be followed by UpdateGroup when all balls have been added.
  void Append(BallController* ball);

 private:
  bool IsIndexValid(int index) const { return index >= 0 && index < int(ballList.size()); }
  void Reindex(int from);
};
