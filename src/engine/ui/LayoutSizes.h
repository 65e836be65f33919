// LayoutSizes.h: how large the parts of the interface would like to be. Wherever an axis is asked for, 0 is the width and 1
// the height.
#pragma once
#include "engine/scene/Component.h"

inline float AlongAxis(Vec2 size, int axis) { return axis == 0 ? size.x : size.y; }

// What a component tells a layout about the size of its object. Below 0 it has nothing to say.
struct ILayoutSize {
  virtual float MinSize(int axis) const { return -1; }
  virtual float PreferredSize(int axis) const { return -1; }
  virtual float FlexibleSize(int axis) const { return -1; }  // its share of the room that is left over
  virtual int LayoutPriority() const { return 0; }  // Of several answers, that of the highest priority counts.
};

// What an object asks for, as its components say.
struct LayoutSizes {
  float min = 0;
  float preferred = 0;  // at least `min`
  float flexible = 0;
  static LayoutSizes Of(const Object* object, int axis);
};

// Nothing that objects ask for changes while one axis is arranged. So as long as there is a LayoutRound, each object is
// asked only once, and its answer is kept. If rounds nest, an inner one may change sizes: the outer one then asks anew.
class LayoutRound {
 public:
  LayoutRound();
  ~LayoutRound();
  LayoutRound(const LayoutRound&) = delete;

 private:
  const bool isOutermost;
};
