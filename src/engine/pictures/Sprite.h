// Sprite.h: a picture: a part of a texture, with its measures. Atlas finds the game's own pictures by their names.
#pragma once
#include <string_view>

#include "engine/core/Math.h"
#include "engine/types/Fields.h"

class Texture;

class Sprite : public Resource {
 public:
  Res<Texture> texture;
  // In pixels. The texture leaves out a transparent margin of the picture.
  Rect rect;    // the part of the texture, from its lower left corner
  Vec2 size;    // the whole picture, with its margin
  Vec2 margin;  // what lies left of and below `rect` in the whole picture
  Vec4 border;  // left, bottom, right, top: what AddSliced never stretches

  Vec2 pivot = {0.5f, 0.5f};  // the point of the picture that lies at the object's place; from 0 to 1 of the whole picture
  float pixelsPerUnit = 100;
  bool repeats = false;  // It has the texture for itself, so the texture can repeat it endlessly.

  static Res<Sprite> Create(const Res<Texture>& texture, Rect rect, Vec2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100,
                            Vec4 border = {});
  // All of the texture.
  static Res<Sprite> Create(const Res<Texture>& texture, float pixelsPerUnit = 100);

  bool HasBorder() const { return border.x > 0 || border.y > 0 || border.z > 0 || border.w > 0; }
  // The whole picture in units of the world, around its pivot.
  Rect Bounds() const {
    const Vec2 units = size / pixelsPerUnit;
    return {-pivot.x * units.x, -pivot.y * units.y, units.x, units.y};
  }
  // The same without the margin.
  Rect Visible() const {
    const Rect all = Bounds();
    return {all.x + margin.x / pixelsPerUnit, all.y + margin.y / pixelsPerUnit, rect.width / pixelsPerUnit,
            rect.height / pixelsPerUnit};
  }
  // `rect` from 0 to 1 of the texture.
  Rect TextureRect() const;
  // The same for drawing the picture once. If the texture repeats, that leaves out its outermost pixels, which would mix
  // with those of the other side.
  Rect SingleRect() const;
};
