// PointsAt.h: keeps the light or the finger of a lesson on the object that it shows, as StaysAt does. If that object
// disappears, the lesson closes: the player is never left in a dark screen with nothing to tap.
//
//   PointsAt::Set(hand, button->object);
#pragma once
#include "engine/scene/Component.h"

class PointsAt : public Component {
  FIELDS(PointsAt)
  static void Set(Object* pointer, Object* target);
  void LateUpdate() override;

 private:
  Ref<Object> target;
  float missingSeconds = 0;  // how long the target has been out of sight
};
