// ThunderTargets.h: which balls a bolt strikes. They burst together when the bolt has arrived.
//
// Other powers may be after a ball already: then its `destroyBy` says so. Thunder balls leave such balls out.
#pragma once
#include <vector>

class BallController;
class PathController;

namespace ThunderTargets {
using Balls = std::vector<BallController*>;

// For a thunder ball, which stood on this path. In so many percent of all cases it chooses another power ball, if there is
// one. Otherwise it looks for what the level's goal asks for, and without such a goal for the longest run of one color.
Balls ForBall(const PathController* path, int targetPowerRate);
// For a token: the longest run of one color. Of several it is the one nearest to the start of the last path.
Balls ForToken();
}  // namespace ThunderTargets
