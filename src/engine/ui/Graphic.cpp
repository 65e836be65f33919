/*
 * Turns pictures into meshes in the space of their object and hands them to Batch. An Image first
 * decides in AddShape whether anything is seen, then AddPicture chooses the shape by type and
 * border. The sizes that layouts ask for use the same units for each pixel as the drawing.
 */
#include "engine/ui/Graphic.h"

#include "engine/pictures/Sprite.h"
#include "engine/pictures/SpriteShapes.h"
#include "engine/pictures/Texture.h"
#include "engine/render/Batch.h"

ENUM_NAMES(eImageType)
FIELDS_OF(Graphic, catchesTouches)
FIELDS_OF(Image, Optional(sprite), type, preserveAspect, borderScale, fillMethod, fillAmount, fillOrigin, fillClockwise)
FIELDS_OF(RawImage, Optional(texture), part)

namespace {
// Of the interface. Ordinary sprites, which have 100 pixels for each unit of the world, get one unit of the interface for
// each pixel.
float UnitsPerPixel(const Sprite& sprite) { return 100 / sprite.pixelsPerUnit; }

// The largest rectangle with the shape of `size` in the middle of `box`.
Rect Fitted(const Rect& box, Vec2 size) {
  // The smaller scale wins: a size of 50 x 50 in a box of 200 x 100 is scaled by 2, not 4, and
  // gets 50 free units on the left and right.
  const float scale = std::min(box.width / size.x, box.height / size.y);
  const Vec2 fitted = size * scale;
  return {box.x + (box.width - fitted.x) / 2, box.y + (box.height - fitted.y) / 2, fitted.x, fitted.y};
}
}  // namespace

// ---- Image

void Image::Draw() {
  Mesh& mesh = Batch::Scratch();
  if (AddShape(mesh)) Batch::Draw(mesh, object->World(), Shown() ? Shown()->texture.Get() : nullptr, material.Get());
}

bool Image::AddShape(Mesh& mesh) const {
  const Rect rect = object->LocalRect();
  if (color.a <= 0 || rect.width <= 0 || rect.height <= 0) return false;
  const Fill fill{fillMethod, fillAmount, fillOrigin, fillClockwise};
  if (Shown()) {
    AddPicture(mesh, *Shown(), rect, fill);
  } else {
    mesh.Quad(rect, {0, 0, 1, 1}, color);
    if (type == eImageType::Filled) CutFill(mesh, 0, rect, fill);
  }
  return true;
}

void Image::AddPicture(Mesh& mesh, const Sprite& picture, const Rect& rect, const Fill& fill) const {
  const bool canKeepShape = type == eImageType::Simple || type == eImageType::Filled || !picture.HasBorder();
  // Sliced and Tiled pictures with a border fill the whole rectangle even if `preserveAspect` is
  // set.
  const Rect place = preserveAspect && canKeepShape ? Fitted(rect, picture.size) : rect;
  const float unit = UnitsPerPixel(picture) * borderScale;
  const bool keepsBorder = picture.HasBorder() && (type == eImageType::Sliced || type == eImageType::Filled);
  if (type == eImageType::Tiled) AddTiled(mesh, picture, place, color, unit);
  else if (keepsBorder) AddSliced(mesh, picture, place, color, unit);
  else AddSprite(mesh, picture, place, color);
  // Cuts at `place` rather than `rect`, so that the amount is a share of the picture itself and
  // not of the empty room beside it.
  if (type == eImageType::Filled) CutFill(mesh, 0, place, fill);
}

// The least size at which a border has room, or the size of the sprite.
float Image::PreferredSize(eAxis axis) const {
  // Asks `sprite` and not Shown(), so a picture for a pressed button doesn't change the layout.
  if (!sprite) return 0;
  const float unit = UnitsPerPixel(*sprite);
  const bool isStretched = type == eImageType::Sliced && sprite->HasBorder();
  if (!isStretched) return AlongAxis(sprite->size, axis) * unit;
  const Vec4& border = sprite->border;
  // Borders of 10 and 10 pixels at 100 pixels per unit need 20 units, or 40 with a `borderScale`
  // of 2.
  return AlongAxis({border.x + border.z, border.y + border.w}, axis) * unit * borderScale;
}

void Image::SetNativeSize() {
  if (sprite) object->SetSize(sprite->size * UnitsPerPixel(*sprite));
}

// ---- RawImage

void RawImage::Draw() {
  if (color.a <= 0) return;
  Mesh& mesh = Batch::Scratch();
  mesh.Quad(object->LocalRect(), part, color);
  Batch::Draw(mesh, object->World(), texture.Get(), material.Get());
}
