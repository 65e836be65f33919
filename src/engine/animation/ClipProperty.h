// ClipProperty.h: what clips and skins change, found by its name on an object.
#pragma once
#include "engine/scene/Component.h"

class Sprite;

// Field: a number of a component.
ENUM(eClipProperty, pos, x, y, z, angle, angleX, angleY, scale, scaleX, scaleY, size, width, height, active, color, alpha, sprite,
     Field)

class ClipProperty {
 public:
  ClipProperty() = default;
  // Nothing when the object has no such thing.
  ClipProperty(Object* object, std::string_view name);
  explicit operator bool() const { return RefTable::Find(owner) != nullptr; }

  // How many numbers it has. All of these are for living owners only.
  int Count() const { return count; }
  void Get(float* values) const;
  void Set(const float* values) const;
  bool IsSprite() const { return kind == eClipProperty::sprite; }
  void SetSprite(const Res<Sprite>& sprite) const;
  Res<Sprite> GetSprite() const;
  Handle Owner() const { return owner; }

  // Whether any object could have it; asked when a file is read.
  static bool Exists(std::string_view name);

 private:
  Handle owner;  // the object, or the component whose field it is
  eClipProperty kind = eClipProperty::pos;
  uint8_t count = 0;
  uint32_t offset = 0;  // of the field in the component
  const ValueType* type = nullptr;
};
