// Masks.h: components that cut off what lies below them in the tree. FadingEdges adds soft edges.
#pragma once
#include "engine/scene/Component.h"

// RectMask: what lies below it in the tree is seen and touched only inside its own rectangle.
class RectMask : public Component {
  FIELDS(RectMask)
  Vec4 padding;          // left, bottom, right, top: how far inside the rectangle it cuts
  float fadeBeside = 0;  // Over so many units things fade towards the left and the right edge.
  Rect WorldRect() const;
};

// Mask: what lies below it in the tree is seen only where the graphic of this object has pixels, and touched only inside its
// rectangle.
class Mask : public Component {
  FIELDS(Mask)
  bool showGraphic = true;  // The graphic itself is seen, too.
  bool outside = false;     // It is a hole: things are seen and touched only around it.
};
