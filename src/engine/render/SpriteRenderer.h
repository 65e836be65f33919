// SpriteRenderer.h: a picture in the world.
#pragma once
#include "engine/render/Renderer.h"

class Sprite;

ENUM(eDrawMode, Simple, Sliced, Tiled)

class SpriteRenderer : public Renderer {
  FIELDS(SpriteRenderer)
  Res<Sprite> sprite;
  eDrawMode drawMode = eDrawMode::Simple;
  Vec2 size = {1, 1};  // in units, for sliced and tiled ones
  bool flipX = false;
  bool flipY = false;

  void Draw() override;
  bool SeenIn(const Rect& view) const override;
  // Around the object's own origin, in its space; empty without a sprite.
  Rect LocalBounds() const;
  // The upright rectangle that holds it in the world.
  Rect Bounds() const;
};
