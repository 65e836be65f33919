// LevelPaths.h: the shape of a level's path, as it is written.
#pragma once
#include <vector>

#include "engine/tweens/Spline.h"

struct PathInfo;

namespace LevelPaths {
// One, or more that portals join; in units of the world.
std::vector<Spline> CurvesOf(const PathInfo& path);
float LengthOf(const PathInfo& path);
}  // namespace LevelPaths
