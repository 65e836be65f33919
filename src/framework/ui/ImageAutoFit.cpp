/*
 * Multiplies the layout's scale by the mismatch between the picture's shape and the rectangle's,
 * again at each change of the rectangle.
 */
#include "framework/ui/ImageAutoFit.h"

#include "engine/pictures/Sprite.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(ImageAutoFit)

void ImageAutoFit::Start() {
  originScale = object->LocalScale();
  OnRectChange();
}

void ImageAutoFit::OnRectChange() {
  // The rectangle may change before Start has stored the scale.
  const bool hasStarted = originScale.x != 0;
  const Image* image = Get<Image>();
  const bool isPictureLoaded = bool(image->sprite);
  if (!hasStarted || !isPictureLoaded) return;
  const Vec2 picture = image->sprite->size, room = object->Size();
  const float shapeOfPicture = picture.x / picture.y, shapeOfRoom = room.x / room.y;
  // The larger of the two ratios is at least 1: a 200 x 100 picture in a 100 x 100 room gives
  // max(2, 0.5) = 2.
  const float factor = std::max(shapeOfPicture / shapeOfRoom, shapeOfRoom / shapeOfPicture);
  // Starts from originScale, not the current scale, so repeated calls don't add up.
  object->SetLocalScale(originScale * factor);
}
