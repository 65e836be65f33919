/*
 * Builds the image's mesh once and draws it twice, each time at half its width.
 */
#include "framework/ui/UIMirror.h"

#include "engine/render/Batch.h"
#include "engine/render/Sprite.h"

FIELDS_OF(UIMirror)

void UIMirror::Draw() {
  Mesh& mesh = Batch::Scratch();
  if (!AddShape(mesh)) return;
  Rect rect = object->LocalRect();
  for (float side : {0.5f, -0.5f}) {
    // With a width of 100 around 0, x = -50 goes to -50 and then to 50, while x = 50 goes to 0
    // both times.
    Affine half{side, 0, 0, 1, rect.Center().x * (1 - side) - rect.width / 2 * side, 0};
    Batch::Draw(mesh, object->World() * half, Shown() ? Shown()->texture.Get() : nullptr, material.Get());
  }
}
