// TextRenderer.h: a text in the world, which is drawn in its turn among the sprites. Labels show texts of the interface.
#pragma once
#include "engine/render/Renderer.h"
#include "engine/text/TextLayout.h"

class TextRenderer : public Renderer {
  FIELDS(TextRenderer)
  std::string text;
  Res<Font> font;         // none: "Text"
  float fontSize = 0.5f;  // in units of the world
  float minFontSize = 0;  // above 0: a text that is too large for `size` shrinks, down to this
  Vec2 size = {4, 1};     // of the box in which it stands, around the object's origin
  eTextAlign align = eTextAlign::Center;
  bool wrap = true;
  bool rich = true;       // It may hold tags: see TextLayout.

  void Draw() override;
  // How large the text is at its full font size.
  Vec2 Preferred();

 private:
  void UpdateLayout();
  TextLayout layout;
};
