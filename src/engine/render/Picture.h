// Picture.h: picture files to pixels and back.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct Picture {
  int width = 0, height = 0;
  std::vector<uint8_t> rgba;  // highest row first, not multiplied by alpha

  bool Decode(std::string_view bytes);  // PNG or JPEG
  bool DecodeAstc(std::string_view blocks, int width, int height);
  static void PrepareAstc();  // else the first one takes 80 ms longer
  std::string EncodePng() const;
};
