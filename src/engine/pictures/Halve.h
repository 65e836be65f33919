// Halve.h: a picture at half its size. Each pixel of the small one is the average of what it covers.
#pragma once
#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <vector>

// How many sizes a texture has, each half of the one before (MipSizes.h): down to a quarter where it is large enough.
inline int MipCount(int width, int height) {
  const int side = std::max(width, height);
  if (side >= 4) return 3;
  return side >= 2 ? 2 : 1;
}

// The pixels that a pixel of the small picture covers along one side: two, or a little more if the side is odd.
struct HalveCover {
  static constexpr int MOST = 3;
  int first;
  float parts[MOST];  // how much of the small pixel each of them makes up
};

inline std::vector<HalveCover> HalveCovers(int side, int halfSide) {
  std::vector<HalveCover> covers(static_cast<size_t>(halfSide));
  const float length = float(side) / float(halfSide);
  for (int i = 0; i < halfSide; i++) {
    const float start = float(i) * length, end = start + length;
    HalveCover& cover = covers[size_t(i)];
    cover.first = std::min(int(start), std::max(0, side - HalveCover::MOST));
    for (int k = 0; k < HalveCover::MOST; k++) {
      const float from = std::max(start, float(cover.first + k)), to = std::min(end, float(cover.first + k + 1));
      cover.parts[k] = std::max(0.0f, to - from) / length;
    }
  }
  return covers;
}

// Pixels have four bytes and are multiplied by alpha. Odd sides are rounded down, but not below 1.
inline std::vector<uint8_t> Halve(const uint8_t* from, int width, int height) {
  const int halfWidth = std::max(1, width / 2), halfHeight = std::max(1, height / 2);
  const std::vector<HalveCover> columns = HalveCovers(width, halfWidth), rows = HalveCovers(height, halfHeight);
  std::vector<uint8_t> half(size_t(halfWidth) * size_t(halfHeight) * 4);
  uint8_t* to = half.data();
  for (const HalveCover& row : rows)
    for (const HalveCover& column : columns) {
      float sum[4] = {0.5f, 0.5f, 0.5f, 0.5f};  // rounds
      for (int y = 0; y < HalveCover::MOST; y++)
        for (int x = 0; x < HalveCover::MOST; x++) {
          const float part = row.parts[y] * column.parts[x];
          if (part <= 0) continue;
          const uint8_t* pixel = from + (size_t(row.first + y) * size_t(width) + size_t(column.first + x)) * 4;
          for (int i = 0; i < 4; i++) sum[i] += part * float(pixel[i]);
        }
      for (float channel : sum) *to++ = uint8_t(channel);
    }
  return half;
}
