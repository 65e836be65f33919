// PathRoom.h: whether something on the screen would cover the paths of a level.
//
//   const PathRoom room({.aroundBalls = 0.25f, .aroundHole = 0.55f, .step = 0.2f});
//   if (room.IsFree(bar->WorldBounds())) …
#pragma once
#include <vector>

#include "engine/core/Math.h"

class PathRoom {
 public:
  // How far to keep away, in units of the world.
  struct Margins {
    float aroundBalls = 0;
    float aroundGate = 0, aroundHole = 0;  // the start of a path, and its end
    float firstPart = 0;  // Only what comes after this part of each path has to stay free: 0.5 for its second half.
    float step = 0;  // from one place on a path to the next that is looked at
  };
  explicit PathRoom(const Margins& margins);  // looks at the paths as they are now
  bool IsFree(const Rect& place) const;

 private:
  struct KeptPlace {
    Vec2 middle;
    float radius;
  };
  std::vector<KeptPlace> kept;
};
