/*
 * Writes letters as quads whose vertices carry, besides position and tint, the texture value at
 * which the edge lies and how soft it is. SetEdge finds these two once for each letter, TintOf the
 * tint for each corner. `to` needs room for four vertices a letter.
 */
#include "engine/text/GlyphQuad.h"

#include "engine/pictures/Texture.h"
#include "engine/text/GlyphMaker.h"

static Tint TintOf(const GlyphQuad& letter, int corner, const GlyphLayer& layer) {
  const Tint own = letter.tints[corner], onlyOwnAlpha(own.a, own.a, own.a, own.a);
  // Scales all four channels by the letter's alpha, so that the layer's color fades along with it.
  if (!layer.showsColors) return layer.tint * onlyOwnAlpha;
  const Tint onlyLayerAlpha(layer.tint.a, layer.tint.a, layer.tint.a, layer.tint.a);
  return (letter.hasOwnColor ? onlyLayerAlpha : layer.tint) * own;
}

// Where the edge of a letter lies in its texture. `pixelsPerUnit` is for the units of the text.
static void SetEdge(Vertex& vertex, const GlyphQuad& letter, const GlyphLayer& layer, const Texture& texture, float pixelsPerUnit) {
  constexpr float VALUE_AT_EDGE = 128.0f / 255;
  constexpr float VALUE_PER_TEXEL = VALUE_AT_EDGE / GLYPH_REACH;
  const float height = (letter.corners[3] - letter.corners[0]).Length();
  const float texels = (letter.uv.Top() - letter.uv.y) * float(texture.Height());
  // A letter of 48 texels drawn 24 pixels high gives 2: its edge is then 2 texels wide, one pixel
  // on the screen, unless the layer is softer.
  const float texelsPerPixel = texels / std::max(1e-6f, height * pixelsPerUnit);
  const float softness = std::min(1.0f, std::max(texelsPerPixel, layer.softness * GLYPH_SIZE) * VALUE_PER_TEXEL);

  float value = VALUE_AT_EDGE - (layer.grow + letter.extraWeight) * GLYPH_SIZE * VALUE_PER_TEXEL;
  value = std::max(value, softness / 2);  // Distances end at the border of the letter's picture, which must not show.
  vertex.edge = uint8_t(Clamp01(value) * 255 + 0.5f);
  // The root leaves finer steps for small values: 0.01 is stored as 26 instead of 3.
  vertex.softness = uint8_t(std::max(1.0f, std::sqrt(softness) * 255 + 0.5f));
}

void WriteGlyphs(std::span<const GlyphQuad> letters, const GlyphLayer& layer, const Affine& place, const Texture& texture,
                 float pixelsPerUnit, const Vertex& like, Vertex* to) {
  // The determinant scales areas, so its root scales lengths: stretching by 2 and 8 gives 4.
  const float pixelsPerTextUnit = pixelsPerUnit * std::sqrt(std::abs(place.Determinant()));
  const Vec2 origin = place.Apply(layer.offset);
  const Affine moved{place.a, place.b, place.c, place.d, origin.x, origin.y};
  Vertex vertex = like;
  for (const GlyphQuad& letter : letters) {
    SetEdge(vertex, letter, layer, texture, pixelsPerTextUnit);
    const Rect& uv = letter.uv;
    const Vec2 uvs[] = {uv.Min(), {uv.Right(), uv.y}, uv.Max(), {uv.x, uv.Top()}};
    for (int corner = 0; corner < 4; corner++) {
      vertex.position = moved.Apply(letter.corners[corner]);
      vertex.uv = uvs[corner];
      vertex.tint = TintOf(letter, corner, layer);
      *to++ = vertex;
    }
  }
}
