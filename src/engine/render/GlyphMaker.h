// GlyphMaker.h: draws letters as distance fields: each pixel says how far it is from the letter's edge, so that one
// picture serves every size, outline and shadow. Used by the art compiler and, for rare letters, by the running game.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// Pixels per font size, and how far distances reach on either side of the edge.
constexpr int GLYPH_SIZE = 48;
constexpr int GLYPH_REACH = 11;

struct GlyphPicture {
  int width = 0, height = 0;
  int left = 0, bottom = 0;     // of the picture's corner, from the letter's origin
  std::vector<uint8_t> pixels;  // lowest row first; 128 is the edge, more is inside
};

class GlyphMaker {
 public:
  // `weight` makes every letter heavier, in parts of the font size. Throws when the file can't be used.
  GlyphMaker(const std::string& file, float weight);
  ~GlyphMaker();
  // Empty when the letter has no picture, like a space.
  GlyphPicture Make(uint32_t glyph);
  uint32_t GlyphOf(char32_t letter) const;  // 0: the font has none

 private:
  struct Face;
  std::unique_ptr<Face> face;
  float weight;
};
