// Spread.h: reads a list of values that are spread evenly from 0 to 1.
#pragma once
#include <vector>

#include "engine/core/Math.h"

template <class T>
T Spread(const std::vector<T>& values, float at, T none) {
  if (values.empty()) return none;
  float place = Clamp01(at) * float(values.size() - 1);
  size_t before = std::min(size_t(place), values.size() - 1), after = std::min(before + 1, values.size() - 1);
  return Lerp(values[before], values[after], place - float(before));
}
