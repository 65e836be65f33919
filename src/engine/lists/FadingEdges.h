// FadingEdges.h: stands on an object with a RectMask and a ScrollView. Where the content goes on beyond the lower or upper
// edge, it fades towards that edge, so that the player sees that there is more.
#pragma once
#include "engine/scene/Component.h"

class FadingEdges : public Component {
  FIELDS(FadingEdges)
  float reach = 44;  // how far from the edge it begins to fade, in units

  // How far from the edges things fade now, in units of the world.
  struct Fade {
    float below = 0, above = 0;
  };
  // Near the content's end the fade gets shorter, and at the end there is none.
  Fade Now() const;
};
