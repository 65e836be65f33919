// GlyphQuad.h: letters as Batch draws them. Their textures hold distances from the letter's edge (GlyphMaker.h), so one quad can
// be drawn as the letter itself, as its outline and as its shadow. Each of these is a layer.
#pragma once
#include "engine/render/Mesh.h"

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

  Tint TintOf(const GlyphQuad& letter, int corner) const;
};

// Where the edge of a letter lies in its texture, as in Vertex.
struct GlyphEdge {
  uint8_t value, softness;
  static GlyphEdge Of(const GlyphQuad& letter, const GlyphLayer& layer, float textureHeight, float pixelsPerUnit);
};
