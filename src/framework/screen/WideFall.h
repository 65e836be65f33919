// WideFall.h: fits falling particles, such as snow or confetti, to the window: in a wide window they fall everywhere, and as
// densely as on a phone.
#pragma once
#include "engine/scene/Component.h"

class WideFall : public Component {
  FIELDS(WideFall)
  void Update() override;

 private:
  float fittedWidth = 1;  // the width to which the particles are fitted, in widths of a phone
};
