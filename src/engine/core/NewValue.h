// NewValue.h: makes a value of a type that is known only while the game runs.
#pragma once
#include "engine/core/ValueType.h"

// Calls `use` with a pointer to a new value of the type. The value is destroyed afterwards, so what is needed of it must be copied.
template <class F>
void WithNewValue(const ValueType& type, F&& use) {
  // ValueType holds plain functions, which can't capture anything, so `use` travels as a pointer.
  type.withNew([](void* made, void* context) { (*static_cast<std::remove_reference_t<F>*>(context))(made); }, &use);
}
