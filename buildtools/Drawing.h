// Drawing.h: turns the text of an SVG file into pixels.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

using Bytes = std::vector<uint8_t>;

// A picture with four bytes for each pixel: red, green, blue and alpha. Colors are multiplied by alpha, and the lowest row
// comes first.
struct Pixels {
  int width = 0, height = 0;
  Bytes data;

  Pixels() = default;
  Pixels(int width, int height) : width(width), height(height), data(size_t(width) * height * 4) {}
  uint8_t* At(int x, int y) { return &data[(size_t(y) * width + x) * 4]; }
  const uint8_t* At(int x, int y) const { return &data[(size_t(y) * width + x) * 4]; }
};

// Draws the text of an SVG file. Throws if it can't be drawn, or if a side would be longer than `most` pixels.
Pixels Draw(const std::string& svg, float scale, int most);
