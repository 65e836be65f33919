#include "framework/ui/ImageAutoFit.h"

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(ImageAutoFit)

void ImageAutoFit::Start() {
  originScale = object->LocalScale();
  OnRectChange();
}

void ImageAutoFit::OnRectChange() {
  if (originScale.x == 0) return;
  const Image* image = Get<Image>();
  if (!image->sprite) return;  // still on its way
  Vec2 picture = image->sprite->size, room = object->Size();
  float shape = picture.x / picture.y, wanted = room.x / room.y, factor = std::max(shape / wanted, wanted / shape);
  object->SetLocalScale(originScale * factor);
}
