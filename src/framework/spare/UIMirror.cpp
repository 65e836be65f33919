/*
 * Builds the image's shape once and draws it twice, each time at half its width.
 */
#include "framework/spare/UIMirror.h"

#include "engine/pictures/Sprite.h"
#include "engine/render/Batch.h"

FIELDS_OF(UIMirror)

void UIMirror::Draw() {
  Mesh& mesh = Batch::Scratch();
  if (!AddShape(mesh)) return;
  const Rect rect = object->LocalRect();
  for (float scaleX : {0.5f, -0.5f}) {  // half as wide; below 0 it is mirrored
    // If the rectangle runs from -100 to 100, the offsets are -50 and 50, and the picture's right
    // edge lands on 0 in both halves.
    const Affine half{scaleX, 0, 0, 1, rect.Center().x * (1 - scaleX) - rect.width / 2 * scaleX, 0};
    Batch::Draw(mesh, object->World() * half, Shown() ? Shown()->texture.Get() : nullptr, material.Get());
  }
}
