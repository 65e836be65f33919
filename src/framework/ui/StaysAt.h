// StaysAt.h: keeps a thing of the interface where something else stands, also when that moves, and when the window changes its shape:
// what `SetPosition` has placed once stays behind. While the target is switched off it waits where that stood at the start.
//
//   StaysAt::Set(bubble, chest->object);
//   StaysAt::Set(hand, ball->object->Position());    on a place of the level
#pragma once
#include "engine/scene/Component.h"

class StaysAt : public Component {
  FIELDS(StaysAt)
  static void Set(Object* thing, const Object* target);
  static void Set(Object* thing, Vec3 place);
  static void Beside(Object* thing, const Object* target);  // as far from it as it is now
  static void Free(Object* thing);  // somebody else places it from now on
  void LateUpdate() override;

 private:
  static void Begin(Object* thing, const Object* target, Vec3 place);
  void Place();
  Ref<Object> target;
  Vec3 place;  // in the target, or else in the world
  bool isFixed = false;
};
