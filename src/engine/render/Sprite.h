// Sprite.h: a picture: part of a texture, with its measures.
#pragma once
#include <string_view>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"

class Texture;

class Sprite : public Resource {
 public:
  Res<Texture> texture;
  Rect rect;                   // in pixels of the texture, from its lower left corner
  Vec2 size;                   // of the whole picture in pixels, with a transparent margin that the texture leaves out
  Vec2 margin;                 // that part of it which lies left of and below `rect`
  Vec4 border;                 // left, bottom, right, top: what nine-slice drawing never stretches, in pixels
  Vec2 pivot = {0.5f, 0.5f};   // 0 to 1 of the whole picture
  float pixelsPerUnit = 100;
  bool repeats = false;        // alone on its texture, which can repeat

  static Res<Sprite> Create(const Res<Texture>& texture, Rect rect, Vec2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100,
                            Vec4 border = {});
  // All of the texture.
  static Res<Sprite> Create(const Res<Texture>& texture, float pixelsPerUnit = 100);

  bool HasBorder() const { return border.x > 0 || border.y > 0 || border.z > 0 || border.w > 0; }
  // The whole picture in units, around the pivot.
  Rect Bounds() const {
    Vec2 units = size / pixelsPerUnit;
    return {-pivot.x * units.x, -pivot.y * units.y, units.x, units.y};
  }
  // The part that has pixels, likewise.
  Rect Visible() const {
    Rect all = Bounds();
    return {all.x + margin.x / pixelsPerUnit, all.y + margin.y / pixelsPerUnit, rect.width / pixelsPerUnit,
            rect.height / pixelsPerUnit};
  }
  // `rect` in parts of the texture.
  Rect TextureRect() const;
  // The same for drawing it just once: the outermost pixels of a texture that repeats would mix with its other side.
  Rect SingleRect() const;
};

// The pictures that the art compiler has made. Found by name ("UI/Panel"), each made once; also by Resources::Load.
namespace Atlas {
// Reads another index than that of the built assets. Sprites that are in use change in place.
bool Open(const std::string& folder);
Res<Sprite> Find(std::string_view name);
// All names that begin so, in order.
std::vector<std::string> Names(std::string_view start = {});
}  // namespace Atlas
