// WideFall.h: snow and confetti fall as thick in a wide window as on a phone, and all over it.
#pragma once
#include "engine/scene/Component.h"

class WideFall : public Component {
  FIELDS(WideFall)
  void Update() override;

 private:
  float phones = 1;  // so many lie side by side in the window
};
