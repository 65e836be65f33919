// Fingerprint.h: a number that stands for a series of values, so that two series can be compared without keeping them.
// Series that differ have different numbers, but for a chance in billions.
//
//   uint64_t number = Fingerprint::Add(0, width);
//   number = Fingerprint::Add(number, &color, sizeof color);
#pragma once
#include <algorithm>
#include <cstdint>
#include <cstring>

namespace Fingerprint {
// The number of a series, from the number of all values before the last one.
inline uint64_t Add(uint64_t before, uint64_t value) {
  const uint64_t mixed = (before ^ value) * 0x9e3779b97f4a7c15;  // an odd number whose bits are well spread
  return mixed ^ mixed >> 32;
}

inline uint64_t Add(uint64_t before, const void* data, size_t size) {
  uint64_t number = before;
  for (size_t at = 0; at < size; at += sizeof(uint64_t)) {
    uint64_t value = 0;
    std::memcpy(&value, static_cast<const char*>(data) + at, std::min(sizeof value, size - at));
    number = Add(number, value);
  }
  return number;
}
}  // namespace Fingerprint
