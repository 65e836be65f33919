// Halve.h: a picture at half its size. Every pixel of the small one is the average of what it covers.
#pragma once
#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <vector>

// How many mip levels a texture has, each half of the one before: down to a quarter where it is large enough.
inline int MipCount(int width, int height) {
  int side = std::max(width, height);
  return side >= 4 ? 3 : side >= 2 ? 2 : 1;
}

// Four bytes a pixel, multiplied by alpha. Odd sides are rounded down, but not below 1.
inline std::vector<uint8_t> Halve(const uint8_t* from, int width, int height) {
  int halfWidth = std::max(1, width / 2), halfHeight = std::max(1, height / 2);
  std::vector<uint8_t> half(size_t(halfWidth) * size_t(halfHeight) * 4);
  // What each new pixel covers of the old ones along one side: two, or a little more of three when the side is odd.
  struct Cover {
    int first;
    float parts[3];
  };
  auto covers = [](int size, int halfSize) {
    std::vector<Cover> list(static_cast<size_t>(halfSize));
    float length = float(size) / float(halfSize);
    for (int i = 0; i < halfSize; i++) {
      float start = float(i) * length, end = start + length;
      Cover& cover = list[size_t(i)];
      cover.first = std::min(int(start), std::max(0, size - 3));
      for (int k = 0; k < 3; k++)
        cover.parts[k] = std::max(0.0f, std::min(end, float(cover.first + k + 1)) - std::max(start, float(cover.first + k))) /
                         length;
    }
    return list;
  };
  std::vector<Cover> columns = covers(width, halfWidth), rows = covers(height, halfHeight);
  uint8_t* to = half.data();
  for (const Cover& row : rows)
    for (const Cover& column : columns) {
      float sum[4] = {0.5f, 0.5f, 0.5f, 0.5f};
      for (int y = 0; y < 3; y++)
        for (int x = 0; x < 3; x++) {
          float part = row.parts[y] * column.parts[x];
          if (part <= 0) continue;
          const uint8_t* pixel = from + (size_t(row.first + y) * size_t(width) + size_t(column.first + x)) * 4;
          for (int i = 0; i < 4; i++) sum[i] += part * float(pixel[i]);
        }
      for (float channel : sum) *to++ = uint8_t(channel);
    }
  return half;
}
