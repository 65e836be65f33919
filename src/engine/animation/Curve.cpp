#include "engine/animation/Curve.h"

#include "engine/scene/Component.h"

FIELDS_OF(CurveKey, time, value, inTangent, outTangent)
FIELDS_OF(Curve, keys)

Curve Curve::Smooth(const std::vector<Vec2>& points) {
  Curve curve = Linear(points);
  // The slope of a key is that between its neighbours.
  for (size_t i = 1; i + 1 < points.size(); i++) {
    Vec2 across = points[i + 1] - points[i - 1];
    float slope = across.x > 0 ? across.y / across.x : 0;
    curve.keys[i].inTangent = curve.keys[i].outTangent = slope;
  }
  return curve;
}

Curve Curve::Linear(const std::vector<Vec2>& points) {
  Curve curve;
  for (Vec2 point : points) curve.keys.push_back({point.x, point.y, 0, 0});
  for (size_t i = 0; i + 1 < points.size(); i++) {
    Vec2 across = points[i + 1] - points[i];
    float slope = across.x > 0 ? across.y / across.x : 0;
    curve.keys[i].outTangent = curve.keys[i + 1].inTangent = slope;
  }
  return curve;
}

float Curve::Evaluate(float time) const {
  if (keys.empty()) return 0;
  if (time <= keys.front().time) return keys.front().value;
  if (time >= keys.back().time) return keys.back().value;
  auto after = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const CurveKey& key) { return t < key.time; });
  const CurveKey &a = after[-1], &b = *after;
  float span = b.time - a.time, t = (time - a.time) / span;
  // An endless slope holds the value until the next key.
  if (std::isinf(a.outTangent) || std::isinf(b.inTangent)) return a.value;
  float t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * a.outTangent * span + (3 * t2 - 2 * t3) * b.value +
         (t3 - t2) * b.inTangent * span;
}
