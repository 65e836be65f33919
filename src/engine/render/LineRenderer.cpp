#include "engine/render/LineRenderer.h"

#include "engine/render/Batch.h"
#include "engine/render/Spread.h"
#include "engine/render/Sprite.h"

FIELDS_OF(LineRenderer, points, worldSpace, startWidth, endWidth, widths, colors, sprite, textureMode, tileLength, offset,
          roundness, closed)

void LineRenderer::Draw() {
  if (points.size() < 2) return;
  static std::vector<LinePoint> line;  // keeps its memory, so that drawing allocates nothing
  line.clear();
  for (size_t i = 0; i < points.size(); i++) {
    const float along = float(i) / float(points.size() - 1);
    const float width = i < widths.size() ? widths[i] : Lerp(startWidth, endWidth, along);
    line.push_back({points[i], width, color * Spread(colors, along, Color())});
  }

  const Affine place = worldSpace ? Affine() : object->World();
  const float pixelsPerUnit = Batch::PixelsPerUnit() * std::sqrt(std::abs(place.Determinant()));
  LineStyle style{textureMode, tileLength, offset, roundness, closed};
  if (!sprite) style.pixel = 1 / std::max(1e-6f, pixelsPerUnit);

  Mesh& mesh = Batch::Scratch();
  AddLine(mesh, line, style, sprite ? sprite->TextureRect() : Rect{0, 0, 1, 1});
  Batch::Draw(mesh, place, sprite ? sprite->texture.Get() : nullptr, material.Get());
}
