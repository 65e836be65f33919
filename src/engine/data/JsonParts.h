// JsonParts.h: the members of small values in JSON, such as {"x":1,"y":2} for a Vec2. Json.Write.cpp and Json.Read.cpp share it.
#pragma once
#include "engine/types/ValueType.h"

struct JsonParts {
  const char* names[4];
  int count;
};

// The parts lie behind each other in the value. Those of an Int2 are ints, all others are floats. The count is 0 for other kinds.
inline JsonParts PartsOf(eKind kind) {
  switch (kind) {
    case eKind::Vec2:
    case eKind::Int2: return {{"x", "y"}, 2};
    case eKind::Vec3: return {{"x", "y", "z"}, 3};
    case eKind::Vec4: return {{"x", "y", "z", "w"}, 4};
    case eKind::Rect: return {{"x", "y", "width", "height"}, 4};
    case eKind::Color: return {{"r", "g", "b", "a"}, 4};
    default: return {{}, 0};
  }
}
