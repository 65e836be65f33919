// FadingEdges: beside a RectMask and a ScrollView. Where content goes on beyond the lower or upper edge, it fades towards it.
#pragma once
#include "engine/scene/Component.h"

class FadingEdges : public Component {
  FIELDS(FadingEdges)
  float reach = 44;

  struct Fade {
    float below = 0, above = 0;  // units of the world
  };
  // The nearer the content's end, the shorter.
  Fade Now() const;
};
