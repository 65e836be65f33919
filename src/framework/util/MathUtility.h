// MathUtility.h: shapes and curves in numbers.
#pragma once
#include "engine/core/Math.h"
#include "engine/render/Camera.h"

namespace MathUtility {
// Degrees from the one direction to the other, counter-clockwise positive; 0 when one has no length.
inline float AngleBetweenVector(Vec2 vec1, Vec2 vec2) {
  float lengths = vec1.Length() * vec2.Length();
  if (lengths < 1e-15f) return 0;
  float angle = std::acos(Clamp(Dot(vec1, vec2) / lengths, -1.0f, 1.0f)) * RAD_TO_DEG;
  return Cross(vec1, vec2) < 0 ? -angle : angle;
}

// Where the line through two points meets a circle, the farther one along the line first; false when it misses.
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

// Curves from the first to the last point, pulled towards those between; `t` runs from 0 to 1 and beyond.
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
// Screens that are longer than 9:16 see more above and below, but never less in width.
inline void DoScaleCamera(Camera* camera) {
  camera->orthographicSize = std::max(1 / camera->Aspect() / DEFAULT_RATIO, 1.0f) * DEFAULT_CAMERA_SIZE;
}
}  // namespace CameraHandle
