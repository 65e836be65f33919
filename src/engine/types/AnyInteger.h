// AnyInteger.h: works with a whole number whose size is known only while the game runs.
//
//   WithInteger(type, value, [](auto& number) { number++; });      // `number` is what the field really is, such as a uint8_t&
#pragma once
#include "engine/types/ValueType.h"

// For values of the kinds Int, Unsigned and Enum. Gives what `use` returns.
template <class F>
auto WithInteger(const ValueType& type, void* value, F&& use) {
  switch (type.size) {
    case 1: return type.isSigned ? use(*static_cast<int8_t*>(value)) : use(*static_cast<uint8_t*>(value));
    case 2: return type.isSigned ? use(*static_cast<int16_t*>(value)) : use(*static_cast<uint16_t*>(value));
    case 4: return type.isSigned ? use(*static_cast<int32_t*>(value)) : use(*static_cast<uint32_t*>(value));
    default: return type.isSigned ? use(*static_cast<int64_t*>(value)) : use(*static_cast<uint64_t*>(value));
  }
}

// An unsigned number beyond the largest int64_t comes out negative.
inline int64_t IntegerOf(const ValueType& type, const void* value) {
  return WithInteger(type, const_cast<void*>(value), [](auto number) { return int64_t(number); });
}
