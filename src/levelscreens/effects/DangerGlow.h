// DangerGlow.h: the edges of the screen glow and pulse while a chain is near its hole.
#pragma once
#include "engine/scene/Component.h"

class Image;

class DangerGlow : public Component {
  FIELDS(DangerGlow)
  Ref<Image> dangerFrame;  // lies at the edges of the screen

  void Hide();
  // To be called in each frame. `danger` goes from 0 to 1, where the chain reaches its hole; less than 0 means that there is
  // none.
  void Glow(float danger, float seconds);

 private:
  float phase = 0;  // of the pulse, in radians
};
