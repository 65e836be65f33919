/*
 * Rounds numbers, measures signed angles and computes the velocity of a throw; the throw in two
 * dimensions is passed on to the one in three.
 */
#include "framework/spare/Directions.h"

float Utility::NormalizeFloat(float value, int fractNum) {
  // 0.125 with 2 decimals becomes 12.5, then 12, then 0.12.
  float factor = std::pow(10.0f, float(fractNum));
  return float(std::nearbyint(double(value * factor))) / factor;
}

static float Dot3(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

float Utility::SignedAngleBetween(Vec3 a, Vec3 b, Vec3 n) {
  float lengths = std::sqrt(a.LengthSquared() * b.LengthSquared());
  if (lengths < 1e-15f) return 0;
  // Rounding errors can push the quotient just past 1, where acos would give NaN.
  float angle = std::acos(Clamp(Dot3(a, b) / lengths, -1.0f, 1.0f)) * RAD_TO_DEG;
  Vec3 cross = {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
  return Dot3(n, cross) < 0 ? -angle : angle;
}

Vec3 Utility::TrajectoryForce(Vec3 startPoint, Vec3 endPoint, float angle, float gravityMagnitude) {
  Vec3 way = endPoint - startPoint;
  float distance = std::hypot(way.x, way.z), slope = std::tan(angle * DEG_TO_RAD);
  float speed = std::sqrt((distance + way.y / slope) * gravityMagnitude / std::sin(2 * angle * DEG_TO_RAD));
  // Rises by the tangent of the angle over the horizontal distance, so only the angle decides how
  // steep the throw is.
  Vec3 direction = {way.x, distance * slope, way.z};
  float length = direction.Length();
  return length < 1e-5f ? Vec3() : direction * (speed / length);
}

Vec2 Utility::TrajectoryForce(Vec2 startPoint, Vec2 endPoint, float angle, float gravityMagnitude) {
  return TrajectoryForce(Vec3(startPoint), Vec3(endPoint), angle, gravityMagnitude);
}
