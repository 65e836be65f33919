// LineShape.h: builds the triangles of a line that runs through points, with round corners and ends.
#pragma once
#include <span>

#include "engine/render/Mesh.h"

struct LinePoint {
  Vec2 position;
  float width;
  Color color;
};

ENUM(eLineTexture, Stretch, Tile)  // The picture is seen once along the line, or repeats.

struct LineStyle {
  eLineTexture texture = eLineTexture::Stretch;
  float tileLength = 1;  // how much of the line one picture covers where it repeats
  float offset = 0;      // moves the picture along the line, in its own lengths
  int roundness = 0;     // of corners and ends: how many steps half a turn has. 0: they are sharp.
  bool closed = false;   // The last point is joined with the first one.
};

// `uv` is the part of the texture that the line shows: x runs along it, and y across.
void AddPictureLine(Mesh& to, std::span<const LinePoint> points, const LineStyle& style, const Rect& uv);
// A line in its plain colors, to be drawn without a texture. Its sides fade over a pixel, which is so large in the units of
// the points.
void AddPlainLine(Mesh& to, std::span<const LinePoint> points, const LineStyle& style, float pixel);
