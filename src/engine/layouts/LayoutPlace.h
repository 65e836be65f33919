// LayoutPlace.h: the attributes `at` and `pos` of layouts, on the rectangle of an object.
//
// A layout says how far a point of the object is from the same point of its parent: at="top" pos="0,-20" puts the middle of the
// upper edge 20 below that of the parent. Unlike the position in LayoutRect, this way doesn't depend on the pivot.
#pragma once
#include "engine/scene/Object.h"

// Reads "topLeft", "fillX" and the other words of Layouts.h, or two or four numbers. Gives false for other texts.
bool ReadAnchors(std::string_view text, Vec2& min, Vec2& max);

Vec2 WayFromParent(const Object* object);
void SetWayFromParent(Object* object, Vec2 way);

// Changes anchors, size or pivot of an object without changing its way from the parent.
template <class F>
void ChangeInPlace(Object* object, F&& change) {
  const Vec2 way = WayFromParent(object);
  change();
  SetWayFromParent(object, way);
}
