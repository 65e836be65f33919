// Picture.h: turns picture files into pixels, and pixels into picture files.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Pixels have four bytes: red, green, blue and alpha.
struct Picture {
  int width = 0, height = 0;
  std::vector<uint8_t> rgba;  // highest row first, not multiplied by alpha

  // Reads a PNG or JPEG. False if the bytes are neither, or if the picture is broken or larger than any that the game needs.
  bool Decode(std::string_view bytes);
  // Reads ASTC blocks of 8 x 8 pixels, which come without a header. False if there are too few of them.
  bool DecodeAstc(std::string_view blocks, int width, int height);
  // The first ASTC picture takes 80 ms longer than others, unless this was called before. Any thread may do so.
  static void PrepareAstc();
  // Empty if it fails.
  std::string EncodePng() const;
  // The reverse of ConvertForDriver.
  static Picture FromDriver(const std::vector<uint8_t>& pixels, int width, int height);
};

// Writes a picture's pixels as the graphics driver takes them: lowest row first, and colors multiplied by alpha.
void ConvertForDriver(const uint8_t* rgba, int width, int height, uint8_t* to);
