// TextRenderer.h: text in the world, ordered among the sprites.
#pragma once
#include "engine/render/Renderer.h"
#include "engine/render/TextLayout.h"

class TextRenderer : public Renderer {
  FIELDS(TextRenderer)
  std::string text;
  Res<Font> font;
  float fontSize = 0.5f;          // in units of the world
  float minFontSize = 0;          // above 0: shrinks down to this to fit `size`
  Vec2 size = {4, 1};             // of the box around the object's origin
  eTextAlign align = eTextAlign::Center;
  bool wrap = true;
  bool rich = true;

  void Draw() override;
  Vec2 Preferred();

 private:
  void Prepare();
  TextLayout layout;
};
