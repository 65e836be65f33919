// SpriteShapes.h: the ways in which a sprite can fill a rectangle: stretched, with borders that keep their size, repeated,
// or partly, as a bar that shows a progress.
#pragma once
#include "engine/render/Mesh.h"

class Sprite;

// `place` is the rectangle for the whole sprite, with its transparent margin. In the second and third function, `unit` is
// the size of a pixel of the sprite. Borders shrink if there is no room for them.
void AddSprite(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint);
enum class eCenter : uint8_t { Filled, Empty };
void AddSliced(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint, float unit, eCenter center = eCenter::Filled);
void AddTiled(Mesh& to, const Sprite& sprite, const Rect& place, Tint tint, float unit);

ENUM(eFill, Horizontal, Vertical, Radial90, Radial180, Radial360)

// Which part of a picture is seen.
struct Fill {
  eFill method = eFill::Radial360;
  float amount = 1;  // from 0 to 1
  // Where it starts. Horizontal: 0 left, 1 right. Vertical: 0 bottom, 1 top. Radial90: a corner, 0 at the lower left, then
  // clockwise. Radial180 and Radial360: a side, 0 at the bottom, then clockwise.
  int origin = 0;
  bool clockwise = true;
};

// Cuts off what the fill leaves out, of all triangles from `firstIndex` on (a place in Mesh::triangles). They may have any
// shape; `place` is the rectangle that a full one covers.
void CutFill(Mesh& mesh, size_t firstIndex, const Rect& place, const Fill& fill);
