#include "engine/ui/Graphic.h"

#include "engine/render/Batch.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"

ENUM_NAMES(eImageType)
FIELDS_OF(Graphic, catchesTouches)
FIELDS_OF(Image, Optional(sprite), type, preserveAspect, borderScale, fillMethod, fillAmount, fillOrigin, fillClockwise)
FIELDS_OF(RawImage, Optional(texture), part)

namespace {
// The largest rectangle of this shape inside another, in its middle.
Rect Fitted(const Rect& box, Vec2 shape) {
  float scale = std::min(box.width / shape.x, box.height / shape.y);
  Vec2 size = shape * scale;
  return {box.x + (box.width - size.x) / 2, box.y + (box.height - size.y) / 2, size.x, size.y};
}
}  // namespace

void Image::Draw() {
  Mesh& mesh = Batch::Scratch();
  if (AddShape(mesh)) Batch::Draw(mesh, object->World(), Shown() ? Shown()->texture.Get() : nullptr, material.Get());
}

bool Image::AddShape(Mesh& mesh) const {
  Rect rect = object->LocalRect();
  if (color.a <= 0 || rect.width <= 0 || rect.height <= 0) return false;
  const Sprite* picture = Shown().Get();
  Fill fill{fillMethod, fillAmount, fillOrigin, fillClockwise};
  if (!picture) {
    mesh.Quad(rect, {0, 0, 1, 1}, color);
    if (type == eImageType::Filled) CutFill(mesh, 0, rect, fill);
    return true;
  }
  if (preserveAspect && (type == eImageType::Simple || type == eImageType::Filled || !picture->HasBorder()))
    rect = Fitted(rect, picture->size);
  float unit = 100 / picture->pixelsPerUnit * borderScale;
  bool sliced = picture->HasBorder() && (type == eImageType::Sliced || type == eImageType::Filled);
  if (type == eImageType::Tiled) AddTiled(mesh, *picture, rect, color, unit);
  else if (sliced) AddSliced(mesh, *picture, rect, color, unit);
  else if (type == eImageType::Filled) AddFilled(mesh, *picture, rect, color, fill);
  else AddSprite(mesh, *picture, rect, color);
  if (sliced && type == eImageType::Filled) CutFill(mesh, 0, rect, fill);
  return true;
}

float Image::PreferredSize(int axis) const {
  if (!sprite) return 0;
  float unit = 100 / sprite->pixelsPerUnit;
  if (type == eImageType::Sliced && sprite->HasBorder())
    return (axis == 0 ? sprite->border.x + sprite->border.z : sprite->border.y + sprite->border.w) * unit * borderScale;
  return (axis == 0 ? sprite->size.x : sprite->size.y) * unit;
}

void Image::SetNativeSize() {
  if (sprite) object->SetSize(sprite->size * (100 / sprite->pixelsPerUnit));
}

void RawImage::Draw() {
  if (color.a <= 0) return;
  Mesh& mesh = Batch::Scratch();
  mesh.Quad(object->LocalRect(), part, color);
  Batch::Draw(mesh, object->World(), texture.Get(), material.Get());
}
