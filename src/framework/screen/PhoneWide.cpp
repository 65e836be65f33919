#include "framework/screen/PhoneWide.h"

#include "engine/render/Batch.h"
#include "engine/render/Camera.h"

FIELDS_OF(PhoneWide)

void PhoneWide::Draw() {
  constexpr float PHONE_SHAPE = 0.5625f;  // width divided by height
  constexpr float FADE = 0.05f;  // width of the fade, by the height of the screen. Half of it lies beyond the phone's edge.
  const Camera* camera = Camera::Drawing() ? Camera::Drawing() : Camera::Main();
  const Vec3 middle = camera->object->Position();
  const float height = camera->WorldSize().y, width = height * (PHONE_SHAPE + FADE);
  const Batch::Clip clip({middle.x - width / 2, middle.y - height, width, height * 2}, {.beside = height * FADE});
  SortingGroup::Draw();
}
