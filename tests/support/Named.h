// Named.h: reads the values of enumerations that scripts and tests name.
#pragma once
#include "engine/types/Enum.h"
#include "support/Bed.h"

// The value with this name, in capital or small letters. Throws if there is none.
template <class E>
E Named(const std::string& name) {
  if (std::optional<E> value = Parse<E>(name, true)) return *value;
  throw BedError("there is no " + NamesOf(E()).name + " \"" + name + "\"");
}
