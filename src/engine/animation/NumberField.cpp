/*
 * Turns a component's field into floats and back, reaching it by adding a byte offset to the
 * component's address. The kind of the field's type picks the conversion, and Get and Set divide
 * the kinds alike, so numbers that were read can be blended and written back. CountIn tells how
 * much room the caller's array needs, which Get and Set do not check.
 */
#include "engine/animation/NumberField.h"

#include "engine/types/AnyInteger.h"

int NumberField::CountIn(const ValueType& type) {
  switch (type.kind) {
    case eKind::Bool:
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Float:
    case eKind::Enum: return 1;
    case eKind::Vec2: return 2;
    case eKind::Vec3: return 3;
    case eKind::Vec4:
    case eKind::Color:
    case eKind::Rect: return 4;
    default: return 0;
  }
}

// Poses as a float field inside the color, so Count gives 1 and Set leaves red, green and blue
// alone.
NumberField NumberField::AlphaOf(const FieldInfo& color) {
  NumberField alpha;
  alpha.type = &TypeOf<float>();
  alpha.offset = color.offset + uint32_t(offsetof(Color, a));
  return alpha;
}

void NumberField::Get(const Component* component, float* numbers) const {
  const void* value = reinterpret_cast<const char*>(component) + offset;
  switch (type->kind) {
    case eKind::Bool: *numbers = *static_cast<const bool*>(value) ? 1 : 0; break;
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Enum: *numbers = float(IntegerOf(*type, value)); break;
    case eKind::Float:
      if (type->size == sizeof(float)) *numbers = *static_cast<const float*>(value);
      else *numbers = float(*static_cast<const double*>(value));
      break;
    default: std::memcpy(numbers, value, type->size);  // These consist of floats.
  }
}

void NumberField::Set(Component* component, const float* numbers) const {
  void* value = reinterpret_cast<char*>(component) + offset;
  switch (type->kind) {
    // A blend from 0 to 1 switches past the middle; 0.5 itself still gives false.
    case eKind::Bool: *static_cast<bool*>(value) = *numbers > 0.5f; break;
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Enum:
      // Rounds before the cast, which alone would cut off the fraction: 2.6 becomes 3, and -2.5
      // becomes -3.
      WithInteger(*type, value,
                  [whole = std::llround(*numbers)](auto& number) { number = std::remove_reference_t<decltype(number)>(whole); });
      break;
    case eKind::Float:
      if (type->size == sizeof(float)) *static_cast<float*>(value) = *numbers;
      else *static_cast<double*>(value) = double(*numbers);
      break;
    default: std::memcpy(value, numbers, type->size);
  }
}
