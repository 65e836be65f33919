/*
 * Builds curves by giving slopes to their keys, and evaluates them. Linear gives both ends of each
 * stretch the slope between them; Smooth starts from that and replaces the slopes of the inner
 * keys, so the outer ones stay straight.
 */
#include "engine/animation/Curve.h"

#include "engine/scene/Component.h"

FIELDS_OF(CurveKey, time, value, inTangent, outTangent)
FIELDS_OF(Curve, keys)

static float SlopeBetween(Vec2 a, Vec2 b) { return b.x > a.x ? (b.y - a.y) / (b.x - a.x) : 0; }

Curve Curve::Linear(const std::vector<Vec2>& points) {
  Curve curve;
  for (Vec2 point : points) curve.keys.push_back({point.x, point.y, 0, 0});
  for (size_t i = 0; i + 1 < points.size(); i++) {
    const float slope = SlopeBetween(points[i], points[i + 1]);
    curve.keys[i].outTangent = slope;
    curve.keys[i + 1].inTangent = slope;
  }
  return curve;
}

Curve Curve::Smooth(const std::vector<Vec2>& points) {
  Curve curve = Linear(points);
  for (size_t i = 1; i + 1 < points.size(); i++) {
    // For (0,0), (1,3), (2,2) the middle key gets (2 - 0) / (2 - 0) = 1 on both sides.
    const float slope = SlopeBetween(points[i - 1], points[i + 1]);  // between the neighbors of the key
    curve.keys[i].inTangent = slope;
    curve.keys[i].outTangent = slope;
  }
  return curve;
}

float Curve::Evaluate(float time) const {
  if (keys.empty()) return 0;
  if (time <= keys.front().time) return keys.front().value;
  if (time >= keys.back().time) return keys.back().value;
  // The first key later than the time. The checks above make sure that it exists and has one
  // before it.
  const auto next = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const CurveKey& key) { return t < key.time; });
  const CurveKey &from = *(next - 1), &to = *next;
  // An endless slope can't go into the sum below, so it is caught first.
  const bool isStep = std::isinf(from.outTangent) || std::isinf(to.inTangent);
  if (isStep) return from.value;

  // A cubic Hermite spline: it meets the values and slopes of both keys.
  const float seconds = to.time - from.time, t = (time - from.time) / seconds;
  const float t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * from.outTangent * seconds + (3 * t2 - 2 * t3) * to.value +
         (t3 - t2) * to.inTangent * seconds;
}
