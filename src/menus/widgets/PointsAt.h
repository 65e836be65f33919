// PointsAt.h: keeps a lesson's light or finger on what it shows, as StaysAt does. When that is gone, so is the lesson: nobody is left in
// the dark with nothing to tap.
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
  float missing = 0;  // seconds
};
