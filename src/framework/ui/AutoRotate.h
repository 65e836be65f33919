// AutoRotate.h: turns its object clockwise, without end.
#pragma once
#include "engine/scene/Component.h"

class AutoRotate : public Component {
  FIELDS(AutoRotate)
  float Speed = 300;  // degrees per second
  bool UseUnScaledTime = false;
  void Update() override;
};
