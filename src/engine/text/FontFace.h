// FontFace.h: one font file. Only files of the renderer need it; others use Font.
#pragma once
#include <hb.h>

#include <string>
#include <unordered_map>

#include "engine/text/Font.h"
#include "engine/text/GlyphPages.h"

class FontFace {
 public:
  // Its letters are drawn heavier than in the file by `weight`, in parts of the font size. The file is read when it is first
  // needed, since most games never need the large ones.
  FontFace(std::string file, float weight) : file(std::move(file)), weight(weight) {}

  const std::string& File() const { return file; }
  float Weight() const { return weight; }
  bool Has(char32_t letter);
  std::vector<char32_t> Characters();
  float CapHeight();
  // As Font::Shape, with this font only.
  void Shape(std::string_view text, size_t start, size_t end, bool isFromRight, std::vector<ShapedGlyph>& to);

  // The pictures of its letters, by their numbers in the file. GlyphPages adds those that are missing.
  std::unordered_map<uint32_t, GlyphOnPage> pictures;

 private:
  hb_font_t* Use();
  ShapedGlyph ToGlyph(const hb_glyph_info_t& info, const hb_glyph_position_t& position, std::string_view text);

  const std::string file;
  const float weight;
  hb_font_t* font = nullptr;  // none until it is used
};
