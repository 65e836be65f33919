// SpriteRenderer.h: a picture in the world.
#pragma once
#include "engine/render/Renderer.h"

class Sprite;

// Sliced: the picture fills `size`, and its borders keep theirs. Tiled: it repeats over `size`.
ENUM(eDrawMode, Simple, Sliced, Tiled)

class SpriteRenderer : public Renderer {
  FIELDS(SpriteRenderer)
  Res<Sprite> sprite;
  eDrawMode drawMode = eDrawMode::Simple;
  Vec2 size = {1, 1};  // in units; only for sliced and tiled pictures
  bool flipX = false;
  bool flipY = false;

  void Draw() override;
  bool SeenIn(const Rect& view) const override;
  // The picture's rectangle in the object's own space, around its origin; empty without a sprite.
  Rect LocalBounds() const;
  // The upright rectangle around the picture in the world.
  Rect Bounds() const;

 private:
  // `size`, placed around the sprite's pivot.
  Rect SizedRect() const;
};
