// FontFace.h: one font file, with the pictures of its letters. Only files of the renderer need it; others use Font.
#pragma once
#include <string>
#include <unordered_map>

#include "engine/render/Font.h"

struct hb_font_t;

struct FontFace {
  static constexpr int SCALE = 1 << 16;  // what HarfBuzz, which shapes the texts, takes for one font size

  std::string file;
  float weight = 0;  // how much heavier than in the file its letters are drawn, in parts of the font size
  std::unordered_map<uint32_t, GlyphOnPage> glyphs;  // by their numbers in the file

  // Reads the file with the first call: most games never need the large ones.
  hb_font_t* Use();
  bool Has(char32_t letter);

 private:
  hb_font_t* font = nullptr;
};
