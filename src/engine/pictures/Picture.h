// Picture.h: turns picture files into pixels, and pixels into picture files.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Pixels have four bytes: red, green, blue and alpha.
struct Picture {
  static constexpr int LARGEST_SIDE = 8192;  // in pixels. Pictures also come from outside, and must not fill the memory.

  int width = 0, height = 0;
  std::vector<uint8_t> rgba;  // highest row first, not multiplied by alpha

  // Reads a PNG or JPEG. Throws a std::runtime_error with the reason if the bytes are neither, or if the picture is broken or too
  // large.
  static Picture Decode(std::string_view bytes);
  // Empty if it fails.
  std::string EncodePng() const;
};

// The graphics driver takes pixels with the lowest row first, and with colors multiplied by alpha.
void ConvertForDriver(const uint8_t* rgba, int width, int height, uint8_t* to);
Picture ConvertFromDriver(const std::vector<uint8_t>& pixels, int width, int height);
