// RollingStones.h: stones at the head of a chain leave it, and roll to the hole by themselves.
#pragma once
#include "level/session/LevelStop.h"

class BallController;
class PathController;

class RollingStones {
 public:
  // To be called in each frame.
  void Update(PathController& path);
  // The rearmost stone that rolls, or null.
  const BallController* Last() const { return stones.empty() ? nullptr : stones.back().Get(); }

 private:
  void TakeFromHead(PathController& path);
  void Roll(const PathController& path);
  void DropIntoHole(BallController* stone);

  std::vector<Ref<BallController>> stones;  // the front one first
  SpecialAction rolling;                    // The verdict on a shot waits for them.
};
