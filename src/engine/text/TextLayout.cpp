/*
 * Takes a text through shaping, arranging and drawing, and keeps the results of each step. SetText
 * shapes anew only for another text or style and makes the later results stale; Drawn arranges
 * again if needed before it updates the mesh.
 */
#include "engine/text/TextLayout.h"

ENUM_NAMES(eTextAlign)
ENUM_NAMES(eTextPlace)

void TextLayout::SetText(std::string_view newText, const TextStyle& newStyle) {
  // Compares with the style that was asked for, since `style` may have been given a font.
  if (isShaped && text == newText && askedStyle == newStyle) return;
  text = newText;
  askedStyle = newStyle;
  style = newStyle;
  if (!style.font) style.font = Font::Find("Text");
  shaped.Read(text, style);
  isShaped = bool(style.font);  // Without one, the next call looks for it again.
  isArranged = false;
  for (Measure& measure : measures) measure.maxWidth = -1;
}

Vec2 TextLayout::Preferred(float maxWidth) const {
  static std::vector<TextLine> lines;  // keeps its memory
  if (!style.wrap) maxWidth = 0;
  // One place is for no limit and one for the latest width, so asking for both in turn doesn't
  // measure again.
  Measure& measure = measures[maxWidth > 0 ? 1 : 0];
  if (measure.maxWidth != maxWidth) {
    // LineBreaker counts in font sizes: 300 at size 20 goes in as 15, and the result is scaled
    // back.
    measure.size = LineBreaker(shaped.Letters(), style).Break(maxWidth / style.size, lines) * style.size;
    measure.maxWidth = maxWidth;
  }
  return measure.size;
}

void TextLayout::Arrange(const Rect& newBox) {
  if (isArranged && box == newBox) return;
  box = newBox;
  arranged.Arrange(shaped, style, box);
  isArranged = true;
  mesh.SetStale();
}

TextMesh& TextLayout::Drawn() {
  Arrange(box);  // The text may have changed since then.
  mesh.Update(arranged, shaped, style);
  return mesh;
}

void TextLayout::Draw(const Affine& place, Color tint) {
  if (shaped.Letters().empty() || tint.a <= 0) return;
  Drawn().Draw(place, tint, style.material.Get(), arranged.FontSize());
}

std::string_view TextLayout::LinkAt(Vec2 point) const {
  // After SetText, `arranged` still belongs to the former text, whose links may be gone.
  const int link = isArranged ? arranged.LinkAt(point, shaped) : -1;
  return link >= 0 ? std::string_view(shaped.Rich().links[size_t(link)]) : std::string_view();
}
