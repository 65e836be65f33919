// Shapes.h: all running colliders as they lie in the world, for Physics.cpp and Contacts.cpp.
//
// A shape is known by its place in a list; 0 means none. To find shapes, ForEachNear first rules out most of them by a look
// at the circle around each one. The others are then measured exactly.
#pragma once
#include "engine/physics/CircleList.h"
#include "engine/physics/Physics.h"

namespace Shapes {
struct Shape {
  Collider* collider = nullptr;  // none at a place that is free
  uint64_t age = 0;              // counts up with each collider that is enabled
  uint32_t next = 0;             // the place of another shape on the same object
  ColliderOutline outline;       // in the world
  Circle around;                 // holds the whole outline; for a circle it is that circle
};
const Shape& At(uint32_t place);

// ---- For Collider.cpp

// Gives the place of the new shape.
uint32_t Add(Collider* collider);
void Remove(uint32_t place);
// The collider has another outline now, or lies elsewhere.
void Measure(uint32_t place);

// ---- Questions. UpdateMoved must be called before them.

// Brings the shapes of all objects up to date that have moved.
void UpdateMoved();
// Calls `visit(place)` for all shapes that a circle may meet on its way; some of them it will miss. The direction has the
// length 1, or is zero.
template <class F>
void ForEachNear(const Circle& moving, Vec2 direction, float distance, F&& visit);

// The point of a shape that is nearest to another point.
struct Nearest {
  Vec2 point;
  Vec2 normal;  // away from the shape
  float gap;  // the distance between both points; negative when the other one is inside the shape
};
Nearest FindNearest(uint32_t place, Vec2 point);
// How far a circle goes in a direction before it meets a shape that it doesn't touch yet; infinitely far if it never does.
// With radius 0 it is a point.
float DistanceUntilMeeting(uint32_t place, Vec2 from, Vec2 direction, float radius);
bool DoTouch(uint32_t a, uint32_t b);

// ---- Layers

inline size_t IndexOfLayer(int layer) { return size_t(layer & 31); }  // 32 counts as 0, and so on
inline uint32_t BitOfLayer(int layer) { return 1u << IndexOfLayer(layer); }

// Objects that are about to be destroyed are on no layer any more.
inline bool IsOnLayerOf(const Collider* collider, uint32_t mask) {
  const bool isInMask = (mask & BitOfLayer(collider->object->physicsLayer)) != 0;
  return isInMask && !collider->object->Ending();
}

// The circle around each shape, by its place. Only Shapes.cpp changes it.
extern CircleList circlesAround;
}  // namespace Shapes

template <class F>
void Shapes::ForEachNear(const Circle& moving, Vec2 direction, float distance, F&& visit) {
  circlesAround.ForEachNear(moving, direction, distance, visit);
}
