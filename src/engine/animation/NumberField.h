// NumberField.h: a field of a component as up to four numbers, whatever its type is. Clips change fields in this way.
#pragma once
#include "engine/scene/Component.h"

class NumberField {
 public:
  NumberField() = default;
  explicit NumberField(const FieldInfo& field) : type(field.type), offset(field.offset) {}
  // The alpha of a color, which is its last number.
  static NumberField AlphaOf(const FieldInfo& color);

  // 0 for types without numbers, such as texts.
  static int CountIn(const ValueType& type);
  int Count() const { return CountIn(*type); }
  void Get(const Component* component, float* numbers) const;
  void Set(Component* component, const float* numbers) const;

 private:
  const ValueType* type = nullptr;
  uint32_t offset = 0;  // in the component
};
