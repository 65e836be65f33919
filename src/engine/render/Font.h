// Font.h: letters. "Title" is the heavy round face, "Text" the clear one; others stand in for letters that these lack.
//
// Measures are in parts of the font size. Usual letters are on a page made by the build; rare ones are drawn by a worker
// when a text first needs them, and appear a moment later.
#pragma once
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"

class Texture;
struct FontFace;

// A letter as it stands in a line of text.
struct ShapedGlyph {
  FontFace* face;
  uint32_t number;     // in its font file
  uint32_t byte;       // in the text: the start of the letters that it stands for
  float advance;       // to the next letter
  Vec2 offset;
};

struct GlyphOnPage {
  const Texture* texture = nullptr;  // none: nothing to see, or not yet
  Rect uv;
  Rect place;  // from the letter's origin
};

class Font : public Resource {
 public:
  static constexpr float LINE_HEIGHT = 1.2f;

  static Res<Font> Find(std::string_view name);  // also by Resources::Load

  // Height of a capital letter; lines are laid out around its middle, so that labels sit right in their buttons.
  float CapHeight() const { return capHeight; }
  // Adds the letters of one stretch of text without line breaks, as they are read.
  void Shape(std::string_view text, size_t start, size_t end, bool fromRight, std::vector<ShapedGlyph>& to) const;
  static GlyphOnPage OnPage(const ShapedGlyph& glyph);
  // All that its file has letters for, in order; stand-ins don't count.
  std::vector<char32_t> Characters() const;

  // Changes when letters have arrived: texts that miss some then look again.
  static int Revision();
  // Waits for all letters that are under way.
  static void Finish();

 private:
  static bool Open(const std::string& folder);
  FontFace* face = nullptr;
  float capHeight = 0.7f;
};
