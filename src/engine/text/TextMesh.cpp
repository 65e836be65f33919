/*
 * Turns arranged letters into quads and picture meshes, in one list for each texture, and draws
 * them in layers. Update decides whether Build has to run. Build goes through the lines and hands
 * each placed letter to AddLetter or AddPicture, which fill the lists that Draw reads. Draw takes
 * these lists as they are, so Update has to come before it. The gradient is baked into the quads,
 * while weight, outline, glow and shadow are read from the material at each Draw.
 */
#include "engine/text/TextMesh.h"

#include "engine/pictures/Sprite.h"
#include "engine/pictures/SpriteShapes.h"
#include "engine/render/Batch.h"
#include "engine/text/GlyphPages.h"

void TextMesh::Update(const ArrangedText& arranged, const ShapedText& text, const TextStyle& style) {
  const Material* material = style.material.Get();
  const Color top = material ? material->topColor : Color(), bottom = material ? material->bottomColor : Color();
  const bool mayLetterHaveArrived = fontRevision != GlyphPages::Revision();
  // The colors are compared by value, so a changed gradient of the material is noticed without a
  // call of SetStale.
  if (!isStale && !mayLetterHaveArrived && top == topColor && bottom == bottomColor) return;
  isStale = false;
  fontRevision = GlyphPages::Revision();
  // AddLetter reads these members for the gradient, so they are set before Build.
  topColor = top;
  bottomColor = bottom;
  Build(arranged, text, style);
}

void TextMesh::Build(const ArrangedText& arranged, const ShapedText& text, const TextStyle& style) {
  // The entries stay with their textures and only their contents go, so a rebuild with the same
  // textures finds its lists again.
  for (LettersOfTexture& each : letters) each.quads.clear();
  for (PicturesOfTexture& each : pictures) each.mesh.Clear();
  for (const TextLine& line : arranged.Lines())
    for (size_t i = line.first; i < line.end; i++) {
      const PlacedLetter& letter = arranged.Letters()[i];
      const RichText::Run& look = text.LookOf(letter);
      const float fontSize = letter.scale * arranged.FontSize();
      if (letter.glyph.face) AddLetter(letter, line.middle, fontSize, look, *style.font);
      else if (look.sprite) AddPicture(letter, line.middle, fontSize, *look.sprite);
    }
}

std::vector<GlyphQuad>& TextMesh::QuadsFor(const Texture* texture) {
  for (LettersOfTexture& each : letters)
    if (each.texture == texture) return each.quads;
  // The reference holds only until the next new texture is added, since the vector may then move
  // its entries.
  return letters.emplace_back(LettersOfTexture{texture, {}}).quads;
}

Mesh& TextMesh::MeshFor(const Res<Texture>& texture) {
  for (PicturesOfTexture& each : pictures)
    if (each.texture == texture) return each.mesh;
  return pictures.emplace_back(PicturesOfTexture{texture, {}}).mesh;
}

void TextMesh::AddPicture(const PlacedLetter& letter, float middleOfLine, float fontSize, const Sprite& picture) {
  const float height = ShapedText::PICTURE_HEIGHT * fontSize;
  // The width follows the picture's proportions: one of 64 by 32 becomes twice as wide as it is
  // high.
  const float width = ShapedText::PICTURE_HEIGHT * picture.size.x / picture.size.y * fontSize;
  AddSprite(MeshFor(picture.texture), picture, {letter.x, middleOfLine - height / 2, width, height}, Color());
}

void TextMesh::AddLetter(const PlacedLetter& letter, float middleOfLine, float fontSize, const RichText::Run& look,
                         const Font& font) {
  const GlyphOnPage glyph = GlyphPages::Find(*letter.glyph.face, letter.glyph.number);
  // Without a texture the letter is left out for now. A new revision of GlyphPages makes Update
  // build again.
  if (!glyph.texture) return;
  const float capHeight = font.CapHeight() * fontSize;
  // Capital letters are centered on the line: with a cap height of 0.7, a font size of 40 and the
  // middle at 0, the baseline is at -14 and their heads reach 14.
  const float baseline = middleOfLine - font.CapHeight() * fontSize / 2;
  const Vec2 corner = letter.glyph.offset + glyph.place.Min();  // in font sizes, from the letter's origin
  const Rect place{letter.x + corner.x * fontSize, baseline + corner.y * fontSize, glyph.place.width * fontSize,
                   glyph.place.height * fontSize};
  const Color color = look.isColored ? look.color : Color();

  GlyphQuad& quad = QuadsFor(glyph.texture).emplace_back(place, glyph.uv, Tint(color));
  quad.hasOwnColor = look.isColored;
  quad.extraWeight = look.isBold ? ShapedText::BOLD : 0;
  const bool isShaded = topColor != Color() || bottomColor != Color();
  if (!isShaded) return;
  for (int i = 0; i < 4; i++) {
    // With the baseline at -14 and a cap height of 28, a corner at 0 gets 0.5, half of each color.
    // Corners below the baseline get 0, the pure bottom color.
    const float up = Clamp01((quad.corners[i].y - baseline) / capHeight);  // from the foot to the head of capital letters
    quad.tints[i] = Tint(color * Lerp(bottomColor, topColor, up));
  }
}

// Each layer draws all letters once: the shadow, the glow and the outline of a material, then the letters themselves.
void TextMesh::Draw(const Affine& place, Color tint, const Material* material, float fontSize) {
  // A layer goes through all textures before the next one begins, so the shadow of one letter
  // never covers its neighbor.
  auto drawLayer = [&](const GlyphLayer& layer) {
    for (const LettersOfTexture& each : letters) Batch::DrawGlyphs(each.quads, place, each.texture, layer, material);
  };
  // Shadow, glow and outline keep their own color and take only the alpha of the tint: 0.5 under a
  // tint of 0.5 gives 0.25.
  auto faded = [&tint](Color color) { return color.WithAlpha(color.a * tint.a); };

  if (material) {
    const Material& m = *material;
    const float outline = m.weight + m.outlineWidth;
    if (m.shadowColor.a > 0)
      drawLayer({.grow = outline, .softness = m.shadowSoftness, .offset = m.shadowOffset * fontSize, .tint = faded(m.shadowColor)});
    if (m.glowColor.a > 0) drawLayer({.grow = outline + m.glowWidth / 2, .softness = m.glowWidth, .tint = faded(m.glowColor)});
    if (m.outlineWidth > 0 && m.outlineColor.a > 0) drawLayer({.grow = outline, .tint = faded(m.outlineColor)});
  }
  drawLayer({.grow = material ? material->weight : 0, .tint = tint, .showsColors = true});

  for (PicturesOfTexture& each : pictures) {
    // The tint may change while the mesh stays the same, so it is written at each drawing.
    // Pictures fade with the text but are not colored by it.
    for (Vertex& vertex : each.mesh.vertices) vertex.tint = Color(1, 1, 1, tint.a);
    Batch::Draw(each.mesh, place, each.texture.Get(), material);
  }
}
