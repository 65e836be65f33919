// GlyphPages.h: the textures on which the pictures of letters lie. Those of usual letters are made by the build. Rare ones
// are drawn by a worker when a text first needs them, and appear a moment later.
#pragma once
#include "engine/core/Math.h"

class FontFace;
class Texture;

// Where the picture of a letter lies, and where it belongs.
struct GlyphOnPage {
  const Texture* texture = nullptr;  // none: there is nothing to see, or not yet
  Rect uv;
  Rect place;  // from the letter's origin, in font sizes

  // `corner` is the lower left one of the picture, from the letter's origin. All measures are pixels.
  static GlyphOnPage Make(const Texture& texture, Int2 place, Int2 size, Int2 corner);
};

namespace GlyphPages {
// `glyph` is the letter's number in the font. Has it drawn if it is a new one.
GlyphOnPage Find(FontFace& font, uint32_t glyph);
// Changes when letters have been drawn: texts that lack some then look again.
int Revision();
// Waits for all letters that are being drawn.
void Finish();
}  // namespace GlyphPages
