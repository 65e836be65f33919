// GlyphMaker.h: draws letters as distances: each pixel says how far it is from the edge of the letter. So one picture serves
// every size, outline and shadow. Used by the art compiler and, for rare letters, by the running game.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

constexpr int GLYPH_SIZE = 48;   // pixels of a font size
constexpr int GLYPH_REACH = 11;  // how many pixels from the edge, on both sides, distances are known

struct GlyphPicture {
  int width = 0, height = 0;
  int left = 0, bottom = 0;     // of the picture's corner, from the letter's origin
  std::vector<uint8_t> pixels;  // lowest row first. 128 is the edge, more is inside.
};

class GlyphMaker {
 public:
  // Each letter becomes heavier by `weight`, in parts of the font size. Throws if the file can't be used.
  GlyphMaker(const std::string& file, float weight);
  ~GlyphMaker();
  // `glyph` is the letter's number in the font file. Empty if the letter has no picture, like a blank.
  GlyphPicture Make(uint32_t glyph);
  // The number of a letter; 0 if the font doesn't have it.
  uint32_t GlyphOf(char32_t letter) const;

 private:
  struct OpenFont;
  std::unique_ptr<OpenFont> font;
  float weight;
};
