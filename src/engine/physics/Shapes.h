// Shapes.h: all running colliders as they lie in the world, for Physics.cpp and Contacts.cpp.
//
// A shape is known by its place in a list; 0 means none. To find shapes, ForEachNear first rules out most of them by a look at
// the circle around each one. The others are then measured exactly.
#pragma once
#include "engine/physics/Physics.h"

namespace Shapes {
struct Shape {
  Collider* collider = nullptr;  // none at a place that is free
  uint64_t age = 0;              // counts up with each collider that is enabled
  uint32_t next = 0;             // the place of another shape on the same object
  bool isCircle = false;         // SurroundingCircle tells its middle and radius
  bool isClosed = false;         // the last point is joined to the first one, and there is an inside
  std::vector<Vec2> points;      // in the world; none for a circle
};
const Shape& At(uint32_t place);

// Brings the shapes of all objects up to date that have moved. To be called before the questions below.
void UpdateMoved();

// ---- Questions about one shape

// The point of a shape that is nearest to another point.
struct Nearest {
  Vec2 point;
  Vec2 normal;  // away from the shape
  float gap;    // the distance between both points; negative when the other one is inside the shape
};
Nearest FindNearest(uint32_t place, Vec2 point);
// How far a circle goes in a direction before it meets a shape that it doesn't touch yet; infinitely far if it never does. With
// radius 0 it is a point.
float DistanceUntilMeeting(uint32_t place, Vec2 from, Vec2 direction, float radius);
bool DoTouch(uint32_t a, uint32_t b);

// ---- The circles around all shapes

struct Circle {
  Vec2 center;
  float radius;
};
Circle SurroundingCircle(uint32_t place);

// Eight circles lie in a block, so that the processor can test them at the same time.
constexpr uint32_t BLOCK = 8;
struct CircleBlock {
  float x[BLOCK], y[BLOCK], radius[BLOCK];
};
extern std::vector<CircleBlock> surroundingCircles;

// Visits all shapes that a circle may meet on its way; some of them it will miss. The direction has the length 1, or is zero.
template <class F>
void ForEachNear(Vec2 from, float radius, Vec2 direction, float distance, F&& visit) {
  constexpr float ROUNDING = 1.0001f;  // rather one shape too many than one missed
  for (uint32_t first = 0; first < surroundingCircles.size(); first++) {
    const CircleBlock& block = surroundingCircles[first];
    int isNear[BLOCK];  // an int each, and no branches: so the compiler can treat all eight at once
    for (uint32_t i = 0; i < BLOCK; i++) {
      float x = block.x[i] - from.x, y = block.y[i] - from.y;
      // The point of the way that is nearest to the circle's middle.
      float along = x * direction.x + y * direction.y;
      along = along < 0 ? 0 : along;
      along = along > distance ? distance : along;
      x -= direction.x * along;
      y -= direction.y * along;
      const float reach = block.radius[i] + radius;
      isNear[i] = x * x + y * y <= reach * reach * ROUNDING;
    }
    int isAnyNear = 0;
    for (uint32_t i = 0; i < BLOCK; i++) isAnyNear |= isNear[i];
    if (!isAnyNear) continue;
    for (uint32_t i = 0; i < BLOCK; i++)
      if (isNear[i]) visit(first * BLOCK + i);
  }
}

// ---- Layers

inline size_t IndexOfLayer(int layer) { return size_t(layer & 31); }  // 32 counts as 0, and so on
inline uint32_t BitOfLayer(int layer) { return 1u << IndexOfLayer(layer); }

// Objects that are about to be destroyed are on no layer any more.
inline bool IsOnLayerOf(const Collider* collider, uint32_t mask) {
  const bool isInMask = (mask & BitOfLayer(collider->object->physicsLayer)) != 0;
  return isInMask && !collider->object->Ending();
}
}  // namespace Shapes
