// Font.h: letters, and how they follow each other in a line. "Title" is the heavy round font, "Text" the clear one. Letters
// that they lack come from other fonts.
//
// All measures are in parts of the font size. GlyphPages has the pictures of the letters.
#pragma once
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/types/Fields.h"

class FontFace;

// A letter as it stands in a line of text.
struct ShapedGlyph {
  FontFace* face;
  uint32_t number;  // in its font file
  uint32_t byte;    // where the characters that it stands for begin in the text
  float advance;    // to the next letter
  Vec2 offset;      // from where it would stand by itself, as signs above a letter need it
};

class Font : public Resource {
 public:
  static constexpr float LINE_HEIGHT = 1.2f;

  // None if there is no such font. Resources::Load finds fonts, too.
  static Res<Font> Find(std::string_view name);

  // The height of a capital letter. Lines are laid out around its middle, so that labels sit right in their buttons.
  float CapHeight() const { return capHeight; }
  // Adds the letters of a part of `text` to `to`, in the order in which they are read. The part has no line breaks.
  void Shape(std::string_view text, size_t start, size_t end, bool isFromRight, std::vector<ShapedGlyph>& to) const;
  // All characters that this font has itself, in order.
  std::vector<char32_t> Characters() const;

 private:
  friend struct FontList;
  FontFace* face = nullptr;
  float capHeight = 0;
};
