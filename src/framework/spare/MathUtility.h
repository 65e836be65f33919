// MathUtility.h: angles, circles, lines and curves.
#pragma once
#include "engine/core/Math.h"
#include "engine/render/Camera.h"

namespace MathUtility {
// The angle from vec1 to vec2 in degrees. Counter-clockwise it is above 0. It is 0 if one of them has no length.
inline float AngleBetweenVector(Vec2 vec1, Vec2 vec2) {
  float lengths = vec1.Length() * vec2.Length();
  if (lengths < 1e-15f) return 0;
  float angle = std::acos(Clamp(Dot(vec1, vec2) / lengths, -1.0f, 1.0f)) * RAD_TO_DEG;
  return Cross(vec1, vec2) < 0 ? -angle : angle;
}

// Finds the two points at which the line through p1 and p2 meets a circle. `first` is the one that lies farther in the
// direction from p1 to p2. Returns false if the line misses the circle.
inline bool IntersectionPoint(Vec2 p1, Vec2 p2, Vec2 center, float radius, Vec2& first, Vec2& second) {
  Vec2 way = p2 - p1, from = p1 - center;
  float a = way.LengthSquared(), b = 2 * Dot(way, from), c = from.LengthSquared() - radius * radius;
  float d = b * b - 4 * a * c;
  first = second = {};
  if (a == 0 || d < 0) return false;
  first = p1 + way * ((-b + std::sqrt(d)) / (2 * a));
  second = p1 + way * ((-b - std::sqrt(d)) / (2 * a));
  return true;
}

// The point of a line that is nearest to this one.
inline Vec2 NearestPointOnLine(Vec2 lineDirection, Vec2 point, Vec2 pointOnLine = {}) {
  Vec2 direction = lineDirection.Normalized();
  return pointOnLine + direction * Dot(point - pointOnLine, direction);
}
}  // namespace MathUtility

// Points on a curve from the first to the last position, which is pulled towards those between. `t`: 0 is the beginning of
// the curve, 1 its end.
namespace BezierMove {
inline Vec2 CalculateQuadraticBezier03Point(float t, Vec2 pos0, Vec2 pos1, Vec2 pos2) {
  float u = 1 - t;
  return pos0 * (u * u) + pos1 * (2 * u * t) + pos2 * (t * t);
}
inline Vec2 CalculateQuadraticBezier04Point(float t, Vec2 pos0, Vec2 pos1, Vec2 pos2, Vec2 pos3) {
  float u = 1 - t;
  return pos0 * (u * u * u) + pos1 * (3 * u * u * t) + pos2 * (3 * u * t * t) + pos3 * (t * t * t);
}
}  // namespace BezierMove

namespace CameraHandle {
constexpr float DEFAULT_RATIO = 1.7777778f, DEFAULT_CAMERA_SIZE = 5;
// On screens that are longer than 9:16 the camera sees more above and below, so that the width stays the same.
inline void DoScaleCamera(Camera* camera) {
  camera->orthographicSize = std::max(1 / camera->Aspect() / DEFAULT_RATIO, 1.0f) * DEFAULT_CAMERA_SIZE;
}
}  // namespace CameraHandle
