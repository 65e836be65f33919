// LayoutAttributes.h: the attributes of a layout that set the object itself, such as pos="0,-20". Layouts.h explains them.
#pragma once
#include "engine/scene/Object.h"

namespace LayoutAttributes {
// True for tag, physicsLayer, active, angle, scale, pos, at, size and pivot.
bool Has(std::string_view name);
// Gives false, and leaves the object as it is, when the value doesn't fit.
bool Set(Object* object, std::string_view name, std::string_view value);
}  // namespace LayoutAttributes
