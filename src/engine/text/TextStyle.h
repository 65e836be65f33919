// TextStyle.h: how a text looks, and how it stands in its box.
#pragma once
#include "engine/text/Font.h"
#include "engine/types/Fields.h"

class Material;

ENUM(eTextAlign, Left, Center, Right)
ENUM(eTextPlace, Top, Middle, Bottom)

struct TextStyle {
  Res<Font> font;  // none: "Text"
  Res<Material> material;
  float size = 40;    // the font size
  float minSize = 0;  // above 0: a text that is too large gets the largest size from here to `size` at which it fits
  float lineSpacing = 1;
  float letterSpacing = 0;  // in parts of the font size
  eTextAlign align = eTextAlign::Center;
  eTextPlace place = eTextPlace::Middle;
  bool wrap = true;      // Lines that are too long are broken.
  bool shorten = false;  // Where there is no more room, the text ends with "…".
  bool rich = true;      // It may hold tags.
  bool operator==(const TextStyle&) const = default;
};
