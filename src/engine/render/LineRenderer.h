// LineRenderer.h: a line through points, with a picture along it or in plain color.
#pragma once
#include "engine/render/LineShape.h"
#include "engine/render/Renderer.h"

class Sprite;

class LineRenderer : public Renderer {
  FIELDS(LineRenderer)
  std::vector<Vec2> points;
  bool worldSpace = false;    // The points are places in the world; else they count from the object.
  float startWidth = 0.1f;
  float endWidth = 0.1f;
  std::vector<float> widths;  // one for each point, in place of those two
  std::vector<Color> colors;  // evenly spread along the line, and multiplied by `color`
  Res<Sprite> sprite;

  // As in LineStyle.
  eLineTexture textureMode = eLineTexture::Stretch;
  float tileLength = 1;       // A picture that repeats needs a texture for itself.
  float offset = 0;
  int roundness = 12;
  bool closed = false;

  void SetPosition(size_t index, Vec2 point) { points.at(index) = point; }
  void Draw() override;
};

// Draws a line at once, with the picture along it. Without a picture it has its plain colors. `place` takes its points to
// the world.
void DrawLine(std::span<const LinePoint> points, const LineStyle& style, const Affine& place, const Sprite* picture,
              const Material* material);
