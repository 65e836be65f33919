// Drawing.h: SVG files as pixels.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

using Bytes = std::vector<uint8_t>;

// Four bytes a pixel, multiplied by alpha, lowest row first.
struct Pixels {
  int width = 0, height = 0;
  Bytes data;

  Pixels() = default;
  Pixels(int width, int height) : width(width), height(height), data(size_t(width) * height * 4) {}
  uint8_t* At(int x, int y) { return &data[(size_t(y) * width + x) * 4]; }
  const uint8_t* At(int x, int y) const { return &data[(size_t(y) * width + x) * 4]; }
};

// Throws when it can't be drawn, or when a side is longer than `most` pixels.
Pixels Draw(const std::string& svg, float scale, int most);
