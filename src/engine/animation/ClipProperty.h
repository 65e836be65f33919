// ClipProperty.h: what clips and skins change: a property of an object, or of one of its components, found by its name.
//
//   ClipProperty alpha(object, "alpha");
//   if (alpha) alpha.Set(&half);
#pragma once
#include "engine/scene/Component.h"

class Sprite;

// The names as clips write them: see Clip.h. Field is any other one, written as Component.field.
ENUM(eClipProperty, pos, x, y, z, angle, angleX, angleY, scale, scaleX, scaleY, size, width, height, active, color, alpha, sprite,
     Field)

class ClipProperty {
 public:
  ClipProperty() = default;
  // Finds nothing if the object has no such property.
  ClipProperty(Object* object, std::string_view name);
  // True if something was found, and its owner still lives. Everything below needs that.
  explicit operator bool() const { return RefTable::Find(owner) != nullptr; }

  // Sprites are no numbers, and have functions of their own.
  int Count() const { return count; }
  void Get(float* numbers) const;
  void Set(const float* numbers) const;
  bool IsSprite() const { return kind == eClipProperty::sprite; }
  void SetSprite(const Res<Sprite>& sprite) const;
  Res<Sprite> GetSprite() const;

  // True if some object could have it. Asked when a file is read.
  static bool Exists(std::string_view name);

 private:
  bool IsOfObject() const { return kind < eClipProperty::color; }  // else it is a field of a component
  void FindOnObject(Object* object);
  void FindField(const Object* object, std::string_view name);
  void UseField(Component* component, const FieldInfo& field);
  void* FieldOfOwner() const;

  Handle owner;  // the object, or the component whose field it is
  eClipProperty kind = eClipProperty::pos;
  uint8_t count = 0;

  // ---- Of a field
  uint32_t offset = 0;  // in the component
  const ValueType* type = nullptr;
};
