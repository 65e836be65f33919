/*
 * Gives each point of a line its width and color, then builds a mesh in the batch's scratch memory
 * and draws it, with a picture or plain.
 */
#include "engine/render/LineRenderer.h"

#include "engine/pictures/Sprite.h"
#include "engine/render/Batch.h"
#include "engine/render/Spread.h"

FIELDS_OF(LineRenderer, points, worldSpace, startWidth, endWidth, widths, colors, sprite, textureMode, tileLength, offset,
          roundness, closed)

void LineRenderer::Draw() {
  if (points.size() < 2) return;
  static std::vector<LinePoint> line;  // keeps its memory, so that drawing allocates nothing
  line.clear();
  for (size_t i = 0; i < points.size(); i++) {
    // Goes by index, not by length: the middle one of three points gets 0.5 wherever it lies. Two
    // points at least keep the divisor above zero.
    const float along = float(i) / float(points.size() - 1);
    const float width = i < widths.size() ? widths[i] : Lerp(startWidth, endWidth, along);
    line.push_back({points[i], width, color * Spread(colors, along, Color())});
  }

  const LineStyle style{textureMode, tileLength, offset, roundness, closed};
  DrawLine(line, style, worldSpace ? Affine() : object->World(), sprite.Get(), material.Get());
}

void DrawLine(std::span<const LinePoint> points, const LineStyle& style, const Affine& place, const Sprite* picture,
              const Material* material) {
  Mesh& mesh = Batch::Scratch();
  if (picture) {
    AddPictureLine(mesh, points, style, picture->TextureRect());
    return Batch::Draw(mesh, place, picture->texture.Get(), material);
  }
  // The determinant's root is the mean scale: 2 by 8 gives 4. Mirroring makes it negative, hence
  // the absolute value.
  const float pixelsPerUnit = Batch::PixelsPerUnit() * std::sqrt(std::abs(place.Determinant()));
  AddPlainLine(mesh, points, style, 1 / std::max(1e-6f, pixelsPerUnit));
  Batch::Draw(mesh, place, nullptr, material);
}
