/*
 * Copies the fields into a new TextStyle before each drawing or measurement, so changed fields
 * take effect without a further call.
 */
#include "engine/text/TextRenderer.h"

FIELDS_OF(TextRenderer, text, font, fontSize, minFontSize, size, align, wrap, rich)

void TextRenderer::UpdateLayout() {
  TextStyle style;
  style.font = font;
  style.material = material;
  style.size = fontSize;
  style.minSize = minFontSize;
  style.align = align;
  style.wrap = wrap;
  style.rich = rich;
  layout.SetText(text, style);
}

void TextRenderer::Draw() {
  UpdateLayout();
  // A size of 4 by 1 reaches from -2 to 2 and from -0.5 to 0.5.
  layout.Arrange({-size.x / 2, -size.y / 2, size.x, size.y});
  layout.Draw(object->World(), color);
}

Vec2 TextRenderer::Preferred() {
  UpdateLayout();
  return layout.Preferred(size.x);
}
