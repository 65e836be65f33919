/*
 * Sets up a sprite for a part of a texture or for all of it, and turns its rectangle from pixels
 * into texture coordinates.
 */
#include "engine/pictures/Sprite.h"

#include "engine/pictures/Texture.h"

Res<Sprite> Sprite::Create(const Res<Texture>& texture, Rect rect, Vec2 pivot, float pixelsPerUnit, Vec4 border) {
  auto sprite = std::make_shared<Sprite>();
  sprite->texture = texture;
  sprite->rect = rect;
  sprite->size = rect.Size();
  sprite->pivot = pivot;
  sprite->pixelsPerUnit = pixelsPerUnit;
  sprite->border = border;
  // A smaller part must not repeat, since its neighbors on the texture would show.
  sprite->repeats = rect == Rect{0, 0, float(texture->Width()), float(texture->Height())};
  return sprite;
}

Res<Sprite> Sprite::Create(const Res<Texture>& texture, float pixelsPerUnit) {
  return Create(texture, {0, 0, float(texture->Width()), float(texture->Height())}, {0.5f, 0.5f}, pixelsPerUnit);
}

Rect Sprite::TextureRect() const {
  const Vec2 texel = texture->TexelSize();
  return {rect.x * texel.x, rect.y * texel.y, rect.width * texel.x, rect.height * texel.y};
}

Rect Sprite::SingleRect() const {
  const Rect all = TextureRect();
  const bool isTextureRepeated = repeats && texture->Wrap() != eWrap::Clamp;
  if (!isTextureRepeated) return all;
  // On a repeating texture 64 pixels wide, the result spans 1/64 to 63/64: the start moves by one
  // pixel, so the width loses two.
  const Vec2 texel = texture->TexelSize();
  return {all.x + texel.x, all.y + texel.y, all.width - 2 * texel.x, all.height - 2 * texel.y};
}
