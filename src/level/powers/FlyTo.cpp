// FlyTo.cpp: one step of a straight flight.
#include "level/powers/FlyTo.h"

#include "engine/scene/Object.h"
#include "level/session/CoreGame.h"

// Moves the object one frame's step toward the goal, keeps its z, and reports arrival from within
// 0.1 units, so it may stop just short.
bool FlyTo(Object* what, Vec2 to, float speed) {
  constexpr float ARRIVED = 0.1f;
  const Vec2 start = what->Position();
  const Vec2 way = to - start;
  const float step = speed * CoreGameTime::deltaTime();
  const float length = way.Length();
  const Vec2 end = length <= step ? to : start + way / length * step;
  what->SetPosition({end.x, end.y, what->Position().z});
  return (to - end).Length() < ARRIVED;
}
