/*
 * Works out, for one layer of a letter, the corner colors and the edge threshold with its
 * softness, both scaled to bytes.
 */
#include "engine/render/GlyphQuad.h"

#include "engine/render/GlyphMaker.h"

Tint GlyphLayer::TintOf(const GlyphQuad& letter, int corner) const {
  // Alpha goes into all four channels, so color fades along with it.
  const Tint own = letter.tints[corner], onlyOwnAlpha(own.a, own.a, own.a, own.a);
  if (!showsColors) return tint * onlyOwnAlpha;
  const Tint onlyLayerAlpha(tint.a, tint.a, tint.a, tint.a);
  return (letter.hasOwnColor ? onlyLayerAlpha : tint) * own;
}

GlyphEdge GlyphEdge::Of(const GlyphQuad& letter, const GlyphLayer& layer, float textureHeight, float pixelsPerUnit) {
  constexpr float VALUE_AT_EDGE = 128.0f / 255;
  constexpr float VALUE_PER_TEXEL = VALUE_AT_EDGE / GLYPH_REACH;
  const float height = (letter.corners[3] - letter.corners[0]).Length();
  const float texels = (letter.uv.Top() - letter.uv.y) * textureHeight;
  const float texelsPerPixel = texels / std::max(1e-6f, height * pixelsPerUnit);
  const float softness = std::min(1.0f, std::max(texelsPerPixel, layer.softness * GLYPH_SIZE) * VALUE_PER_TEXEL);

  // A lower threshold makes letters fatter: growing by 0.05 moves the edge 2.4 texels, from 128 to
  // about 100 of 255.
  float value = VALUE_AT_EDGE - (layer.grow + letter.extraWeight) * GLYPH_SIZE * VALUE_PER_TEXEL;
  value = std::max(value, softness / 2);  // Distances end at the border of the letter's picture, which must not show.
  // The root gives small softness finer steps: 0.04 becomes 51, not 10.
  return {uint8_t(Clamp01(value) * 255 + 0.5f), uint8_t(std::max(1.0f, std::sqrt(softness) * 255 + 0.5f))};
}
