// Directions.h: rounding, angles between directions in space, and throws. MathUtility.h has the same for two dimensions.
#pragma once
#include "engine/core/Math.h"

namespace Utility {
// Rounds to so many decimals. Halves are rounded to the even neighbour.
float NormalizeFloat(float value, int fractNum);
// The angle from a to b in degrees. It is below 0 if the turn is clockwise, for somebody who looks against the direction n.
float SignedAngleBetween(Vec3 a, Vec3 b, Vec3 n);
// The velocity with which something must be thrown, at this angle above the ground in degrees, to come down at the end point.
Vec2 TrajectoryForce(Vec2 startPoint, Vec2 endPoint, float angle, float gravityMagnitude);
Vec3 TrajectoryForce(Vec3 startPoint, Vec3 endPoint, float angle, float gravityMagnitude);
}  // namespace Utility
