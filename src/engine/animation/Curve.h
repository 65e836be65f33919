// Curve.h: an authored curve of keys, smooth between them.
#pragma once
#include "engine/animation/Ease.h"

struct CurveKey {
  FIELDS(CurveKey)
  float time = 0;
  float value = 0;
  float inTangent = 0;   // slope on the way to this key
  float outTangent = 0;  // and on the way from it
};

struct Curve {
  FIELDS(Curve)
  std::vector<CurveKey> keys;  // by time

  Curve() = default;
  Curve(std::vector<CurveKey> keys) : keys(std::move(keys)) {}
  // Through these points (time, value), with even slopes.
  static Curve Smooth(const std::vector<Vec2>& points);
  static Curve Linear(const std::vector<Vec2>& points);

  // Before the first key its value, after the last one likewise; 0 without keys.
  float Evaluate(float time) const;
  bool Empty() const { return keys.empty(); }
  float Duration() const { return keys.empty() ? 0 : keys.back().time; }
};
