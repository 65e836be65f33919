#include "framework/ui/PhoneWide.h"

#include "engine/render/Batch.h"
#include "engine/render/Camera.h"

FIELDS_OF(PhoneWide)

void PhoneWide::Draw() {
  constexpr float SHAPE = 0.5625f,
                  SOFT = 0.05f;  // of the height that is seen; it fades in over this, half of it beyond the phone's edge
  const Camera* camera = Camera::Drawing() ? Camera::Drawing() : Camera::Main();
  Vec3 middle = camera->object->Position();
  float height = camera->WorldSize().y, width = height * (SHAPE + SOFT);
  Batch::PushClip({middle.x - width / 2, middle.y - height, width, height * 2}, {.beside = height * SOFT});
  SortingGroup::Draw();
  Batch::PopClip();
}
