/*
 * Draws a sprite at its object's place. A simple picture goes straight to the batch, while a
 * sliced or tiled one is first built as a mesh over `size`. Bounds follow the same choice and the
 * same flips, so that what SeenIn tests is what Draw shows.
 */
#include "engine/render/SpriteRenderer.h"

#include "engine/pictures/Sprite.h"
#include "engine/pictures/SpriteShapes.h"
#include "engine/render/Batch.h"

ENUM_NAMES(eDrawMode)
FIELDS_OF(SpriteRenderer, sprite, drawMode, size, flipX, flipY)

Rect SpriteRenderer::SizedRect() const { return {-sprite->pivot.x * size.x, -sprite->pivot.y * size.y, size.x, size.y}; }

Rect SpriteRenderer::LocalBounds() const {
  if (!sprite) return {};
  Rect bounds = drawMode == eDrawMode::Simple ? sprite->Bounds() : SizedRect();
  // Mirrored around the pivot: a picture from -1 to 3 then reaches from -3 to 1.
  if (flipX) bounds.x = -bounds.Right();
  if (flipY) bounds.y = -bounds.Top();
  return bounds;
}

Rect SpriteRenderer::Bounds() const { return object->World().ApplyRect(LocalBounds()); }
bool SpriteRenderer::SeenIn(const Rect& view) const { return sprite && color.a > 0 && Bounds().Overlaps(view); }

void SpriteRenderer::Draw() {
  if (!sprite || color.a <= 0) return;
  Affine place = object->World();
  // Turning the x axis of the matrix around mirrors the picture without touching its vertices.
  if (flipX) {
    place.a = -place.a;
    place.b = -place.b;
  }
  if (flipY) {
    place.c = -place.c;
    place.d = -place.d;
  }
  if (drawMode == eDrawMode::Simple) return Batch::Draw(*sprite, place, color, material.Get());

  Mesh& mesh = Batch::Scratch();
  const float unitsPerPixel = 1 / sprite->pixelsPerUnit;
  if (drawMode == eDrawMode::Sliced) AddSliced(mesh, *sprite, SizedRect(), color, unitsPerPixel);
  else AddTiled(mesh, *sprite, SizedRect(), color, unitsPerPixel);
  Batch::Draw(mesh, place, sprite->texture.Get(), material.Get());
}
