// Spread.h: reads a list whose values are spread evenly from 0 to 1, and blends between two of them.
#pragma once
#include <vector>

#include "engine/core/Math.h"

// An empty list gives `ifEmpty`.
template <class T>
T Spread(const std::vector<T>& values, float at, T ifEmpty) {
  if (values.empty()) return ifEmpty;
  const size_t last = values.size() - 1;
  const float place = Clamp01(at) * float(last);
  const size_t before = std::min(size_t(place), last), after = std::min(before + 1, last);
  return Lerp(values[before], values[after], place - float(before));
}
