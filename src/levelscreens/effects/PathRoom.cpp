// PathRoom.cpp: notes places along the paths, and keeps off them.
#include "levelscreens/effects/PathRoom.h"

#include "level/chain/PathController.h"
#include "level/session/RollixController.h"

// Samples each path into square zones once, when built, and IsFree then only compares a rectangle
// with them. Paths that change later need a new PathRoom.
PathRoom::PathRoom(const Margins& margins) {
  for (const PathController* path : Session()->curveControllers) {
    const auto keep = [this, path](float distance, float radius) {
      kept.push_back({path->CalcPositionByDistance(distance), radius});
    };
    if (margins.aroundGate > 0) keep(0, margins.aroundGate);
    // The step must be above 0, or this never ends. With a length of 10, a firstPart of 0.5 and a
    // step of 2 it notes 5, 7 and 9.
    for (float distance = path->totalLength * margins.firstPart; distance < path->totalLength; distance += margins.step)
      keep(distance, margins.aroundBalls);
    keep(path->totalLength, margins.aroundHole);
  }
}

bool PathRoom::IsFree(const Rect& place) const {
  return std::ranges::none_of(kept, [&place](const KeptPlace& keep) {
    // Touching counts as free.
    const bool isBeside = keep.middle.x <= place.x - keep.radius || keep.middle.x >= place.Right() + keep.radius;
    const bool isAboveOrBelow = keep.middle.y <= place.y - keep.radius || keep.middle.y >= place.Top() + keep.radius;
    return !isBeside && !isAboveOrBelow;
  });
}
