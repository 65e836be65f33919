// ClipProperty.h: what clips and skins change: a property of an object, or a field of one of its components, found by its
// name.
//
//   ClipProperty alpha(object, "alpha");
//   if (alpha) alpha.Set(&half);
//
// Clip.h lists the names.
#pragma once
#include "engine/animation/NumberField.h"

class Sprite;
struct TweenProperty;

class ClipProperty {
 public:
  ClipProperty() = default;
  // Finds nothing if the object has no such property.
  ClipProperty(Object* object, std::string_view name);
  // True if something was found, and its owner still lives. Everything below needs that.
  explicit operator bool() const { return RefTable::Find(owner) != nullptr; }

  // How many numbers it has. Sprites are no numbers, and have functions of their own.
  int Count() const { return count; }
  void Get(float* numbers) const;
  void Set(const float* numbers) const;
  bool IsSprite() const { return sprite != nullptr; }
  void SetSprite(const Res<Sprite>& newSprite) const;
  Res<Sprite> GetSprite() const;

  // For reading files: whether some object could have it, and the number of its numbers.
  static bool Exists(std::string_view name);
  static int CountOf(std::string_view name);

 private:
  void UseObject(Object* object, const TweenProperty& property);
  void UseField(const Component* component, const NumberField& found);

  Handle owner;  // the object, or the component whose field it is
  int count = 0;
  // One of these three:
  const TweenProperty* ofObject = nullptr;
  NumberField field;
  const FieldInfo* sprite = nullptr;
};
