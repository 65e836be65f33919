// LineRenderer.h: a line through points, with a picture along it or in plain colour.
#pragma once
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

class LineRenderer : public Renderer {
  FIELDS(LineRenderer)
  std::vector<Vec2> points;
  bool worldSpace = false;        // or relative to the object
  float startWidth = 0.1f;
  float endWidth = 0.1f;
  std::vector<float> widths;      // one for each point, instead of those two
  std::vector<Color> colors;      // evenly spread along the line; multiplied by `color`
  Res<Sprite> sprite;
  eLineTexture textureMode = eLineTexture::Stretch;
  float tileLength = 1;           // units that one picture covers when it repeats; needs a sprite with its own texture
  float offset = 0;               // moves the picture along the line, in its own lengths
  int roundness = 12;             // steps of round corners and ends; 0: sharp
  bool closed = false;

  void SetPosition(size_t index, Vec2 point) { points.at(index) = point; }
  void Draw() override;
};
