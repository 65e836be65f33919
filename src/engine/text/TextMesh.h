// TextMesh.h: draws a text that has been arranged.
#pragma once
#include "engine/text/ArrangedText.h"
#include "engine/text/GlyphQuad.h"

class Texture;

class TextMesh {
 public:
  // Makes what is seen of the text, unless it is up to date. Rare letters and colors of the material may come later, so ask
  // this before each drawing.
  void Update(const ArrangedText& arranged, const ShapedText& text, const TextStyle& style);
  // The text was arranged anew.
  void SetStale() { isStale = true; }
  // `fontSize` is that of the text, by which its material measures shadows.
  void Draw(const Affine& place, Color tint, const Material* material, float fontSize);

  // Replaces each corner of each letter and picture by the point that `move` gives for it, until the text is made anew.
  template <class F>
  void MoveCorners(F&& move) {
    for (LettersOfTexture& each : letters)
      for (GlyphQuad& quad : each.quads)
        for (Vec2& corner : quad.corners) corner = move(corner);
    for (PicturesOfTexture& each : pictures)
      for (Vertex& corner : each.mesh.vertices) corner.position = move(corner.position);
  }

 private:
  struct LettersOfTexture {
    const Texture* texture;
    std::vector<GlyphQuad> quads;
  };
  struct PicturesOfTexture {
    Res<Texture> texture;
    Mesh mesh;
  };

  std::vector<GlyphQuad>& QuadsFor(const Texture* texture);
  Mesh& MeshFor(const Res<Texture>& texture);
  void Build(const ArrangedText& arranged, const ShapedText& text, const TextStyle& style);
  void AddLetter(const PlacedLetter& letter, float middleOfLine, float fontSize, const RichText::Run& look, const Font& font);
  void AddPicture(const PlacedLetter& letter, float middleOfLine, float fontSize, const Sprite& picture);

  std::vector<LettersOfTexture> letters;
  std::vector<PicturesOfTexture> pictures;

  // What it was made with.
  bool isStale = true;
  int fontRevision = -1;
  Color topColor, bottomColor;
};
