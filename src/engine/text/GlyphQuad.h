// GlyphQuad.h: letters as Batch draws them. Their textures hold distances from the letter's edge (GlyphMaker.h), so one quad
// can be drawn as the letter itself, as its outline and as its shadow. Each of these is a layer.
#pragma once
#include <span>

#include "engine/render/Mesh.h"

class Texture;

struct GlyphQuad {
  Vec2 corners[4];  // These two begin at the lower left and go counter-clockwise.
  Tint tints[4];
  Rect uv;
  float extraWeight = 0;     // how much heavier it is than the font, in parts of the font size
  bool hasOwnColor = false;  // Its tints say the color themselves, as by <color=…>. Otherwise they are multiplied with the layer's.

  GlyphQuad(const Rect& place, const Rect& uv, Tint tint)
      : corners{place.Min(), {place.Right(), place.y}, place.Max(), {place.x, place.Top()}},
        tints{tint, tint, tint, tint},
        uv(uv) {}
};

struct GlyphLayer {
  float grow = 0;  // moves the edge outward, in parts of the font size
  float softness = 0;  // width of the edge, likewise; 0: sharp to the pixel
  Vec2 offset;  // in the text's own units
  Tint tint;
  bool showsColors = false;  // Letters are seen in their tints; else only the alpha of those counts, as in a shadow.
};

// Writes the four vertices of each letter, as one layer shows it. `place` takes the text to the world, where a unit has so
// many pixels. All else, such as the number of the texture, is copied from `like`.
void WriteGlyphs(std::span<const GlyphQuad> letters, const GlyphLayer& layer, const Affine& place, const Texture& texture,
                 float pixelsPerUnit, const Vertex& like, Vertex* to);
