// StaysAt.h: keeps an object of the interface where another object stands, even if that moves or the window changes its
// shape. (SetPosition places an object only once.) While the other object is switched off, this one stays where it is.
//
//   StaysAt::Set(bubble, chest->object);
//   StaysAt::Set(hand, ball->object->Position());    // at a place of the level
#pragma once
#include "engine/scene/Component.h"

class StaysAt : public Component {
  FIELDS(StaysAt)
  static void Set(Object* thing, const Object* target);
  static void Set(Object* thing, Vec3 place);
  // Keeps the distance that both have now.
  static void Beside(Object* thing, const Object* target);
  // From now on the object stays where it is put.
  static void Free(Object* thing);
  void LateUpdate() override;

 private:
  static void Begin(Object* thing, const Object* target, Vec3 place);
  void Place();
  Ref<Object> target;
  Vec3 place;            // within the target, or in the world if `isFixed`
  bool isFixed = false;  // There is no target.
};
