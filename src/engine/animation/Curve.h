// Curve.h: a value that changes over time, as designers draw it: through keys, and smooth between them.
#pragma once
#include "engine/tweens/Ease.h"

struct CurveKey {
  FIELDS(CurveKey)
  float time = 0;
  float value = 0;
  float inTangent = 0;   // the slope with which the curve comes to this key
  float outTangent = 0;  // the slope with which it leaves. An endless one holds the value until the next key.
};

struct Curve {
  FIELDS(Curve)
  std::vector<CurveKey> keys;  // in order of their times

  Curve() = default;
  Curve(std::vector<CurveKey> keys) : keys(std::move(keys)) {}
  // Through these points, whose x is the time and whose y is the value: without corners, or in straight lines.
  static Curve Smooth(const std::vector<Vec2>& points);
  static Curve Linear(const std::vector<Vec2>& points);

  // Before the first key and after the last one it has their values. Without keys it is 0.
  float Evaluate(float time) const;
  bool Empty() const { return keys.empty(); }
  float Duration() const { return keys.empty() ? 0 : keys.back().time; }
};
