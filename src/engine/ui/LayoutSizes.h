// LayoutSizes.h: how large the parts of the interface would like to be.
#pragma once
#include "engine/scene/Component.h"

// Widths are along the horizontal axis, heights along the vertical one.
enum class eAxis : uint8_t { Horizontal, Vertical };

inline float AlongAxis(const Vec2& of, eAxis axis) { return axis == eAxis::Horizontal ? of.x : of.y; }
inline float& AlongAxis(Vec2& of, eAxis axis) { return axis == eAxis::Horizontal ? of.x : of.y; }

// What a component tells a layout about the size of its object. Below 0 it has nothing to say.
struct ILayoutSize {
  virtual float MinSize(eAxis axis) const { return -1; }
  virtual float PreferredSize(eAxis axis) const { return -1; }
  virtual float FlexibleSize(eAxis axis) const { return -1; }  // its share of the room that is left over
  virtual int LayoutPriority() const { return 0; }  // Of several answers, that of the highest priority counts.
};

// What an object asks for, as its components say.
struct LayoutSizes {
  float min = 0;
  float preferred = 0;  // at least `min`
  float flexible = 0;
  static LayoutSizes Of(const Object* object, eAxis axis);
};

// Nothing that objects ask for changes while one axis is arranged. So as long as there is a LayoutRound, each object is
// asked only once, and its answer is kept. If rounds nest, an inner one may change sizes: the outer one then asks anew.
class [[nodiscard]] LayoutRound {
 public:
  LayoutRound();
  ~LayoutRound();
  LayoutRound(const LayoutRound&) = delete;

 private:
  const bool isOutermost;
};
