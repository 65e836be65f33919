// Layout.h: components that size and place interface objects by themselves.
//
// Once a frame, after everything has moved: first all widths, then all heights (a text's height follows from its width).
// Fitters take the size of their content, the innermost first; then groups arrange their children, the outermost first.
// Each acts only when something that it depends on has changed, so children may be moved by hand or by tweens meanwhile,
// and stay where they are when their group is switched off. LayoutNow does it at once.
#pragma once
#include "engine/scene/Component.h"

// What a component tells a layout of its object's size; axis 0 is the width, 1 the height. Below 0: it does not say.
struct ILayoutSize {
  virtual float MinSize(int axis) const { return -1; }
  virtual float PreferredSize(int axis) const { return -1; }
  virtual float FlexibleSize(int axis) const { return -1; }  // its share of what is left over
  virtual int LayoutPriority() const { return 0; }           // the highest that says anything wins
};

// Base of what sets sizes and places.
class LayoutController : public Component {
  FIELDS(LayoutController)
  virtual void Arrange(int axis) = 0;
  // A number that changes whenever Arrange would give another result.
  virtual uint64_t Signature(int axis) const = 0;
  // Fitters go before groups.
  virtual bool FitsContent() const { return false; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  friend struct LayoutPass;
  uint64_t done[2] = {0, 0};
  int depth = 0;  // in the tree
};

// Arranges an object and everything below it at once, also what is in place already. None means all that there is.
void LayoutNow(Object* top);

// What an object asks for.
struct LayoutSizes {
  float min = 0;
  float preferred = 0;  // at least `min`
  float flexible = 0;
  static LayoutSizes Of(const Object* object, int axis);
};

// LayoutElement: overrides what the other components say.
class LayoutElement : public Component, public ILayoutSize {
  FIELDS(LayoutElement)
  bool ignoreLayout = false;
  float minWidth = -1, minHeight = -1;
  float preferredWidth = -1, preferredHeight = -1;
  float flexibleWidth = -1, flexibleHeight = -1;
  int priority = 1;

  float MinSize(int axis) const override { return axis == 0 ? minWidth : minHeight; }
  float PreferredSize(int axis) const override { return axis == 0 ? preferredWidth : preferredHeight; }
  float FlexibleSize(int axis) const override { return axis == 0 ? flexibleWidth : flexibleHeight; }
  int LayoutPriority() const override { return priority; }
};

ENUM(eFit, Unconstrained, MinSize, PreferredSize)

// SizeFitter: gives its object the size that its content asks for. Where a group around it sets the size, that one wins.
class SizeFitter : public LayoutController {
  FIELDS(SizeFitter)
  eFit horizontal = eFit::Unconstrained;
  eFit vertical = eFit::Unconstrained;

  void Arrange(int axis) override;
  uint64_t Signature(int axis) const override;
  bool FitsContent() const override { return true; }

 private:
  eFit FitOf(int axis) const;
};

// Where children stand when there is room left; 0 left or top, 1 right or bottom, on each axis.
ENUM(eAlign, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight)

// LayoutGroup: base of what arranges children: all active ones but those that ignore it. A group of your own overrides
// Arrange; its plain fields are watched by themselves.
class LayoutGroup : public LayoutController, public ILayoutSize {
  FIELDS(LayoutGroup)
  Vec4 padding;  // left, bottom, right, top
  eAlign childAlignment = eAlign::UpperLeft;

  static bool IsMember(const Object* child);
  std::vector<Object*> Members() const;
  // Does it set the sizes of its children?
  virtual bool Controls(int axis) const { return false; }
  uint64_t Signature(int axis) const override;

 protected:
  float Padding(int axis) const { return axis == 0 ? padding.x + padding.z : padding.y + padding.w; }
  // Before the first child: from the left, or from the top.
  float PaddingBefore(int axis) const { return axis == 0 ? padding.x : padding.w; }
  float Alignment(int axis) const { return float(axis == 0 ? int(childAlignment) % 3 : int(childAlignment) / 3) / 2; }
  // The near edge of a content of this size.
  float StartOf(int axis, float contentSize) const;
  // Distance from the left or top edge; below 0 the size stays as it is.
  static void Put(Object* child, int axis, float distance, float size);
};

// LineLayout: children in a row or a column.
class LineLayout : public LayoutGroup {
  FIELDS(LineLayout)
  float spacing = 0;
  bool controlWidth = false;   // the group sizes its children, by what they ask for
  bool controlHeight = false;
  bool expandWidth = false;    // children share what is left over
  bool expandHeight = false;
  bool reverse = false;

  virtual int MainAxis() const = 0;
  void Arrange(int axis) override;
  bool Controls(int axis) const override { return axis == 0 ? controlWidth : controlHeight; }
  float MinSize(int axis) const override { return Total(axis).min; }
  float PreferredSize(int axis) const override { return Total(axis).preferred; }
  float FlexibleSize(int axis) const override { return Total(axis).flexible; }

 private:
  LayoutSizes SizesOf(const Object* child, int axis) const;
  // Of all children together, with spacing and padding.
  LayoutSizes Total(int axis) const;
};

class HorizontalLayout : public LineLayout {
  FIELDS(HorizontalLayout)
  int MainAxis() const override { return 0; }
};
class VerticalLayout : public LineLayout {
  FIELDS(VerticalLayout)
  int MainAxis() const override { return 1; }
};

ENUM(eGridConstraint, Flexible, FixedColumnCount, FixedRowCount)

ENUM(eCorner, UpperLeft, UpperRight, LowerLeft, LowerRight)

// GridLayout: cells of one size, row by row from the top.
class GridLayout : public LayoutGroup {
  FIELDS(GridLayout)
  Vec2 cellSize = {100, 100};
  Vec2 spacing;
  eCorner startCorner = eCorner::UpperLeft;
  bool columnsFirst = false;  // fills a column before it begins the next
  eGridConstraint constraint = eGridConstraint::Flexible;
  int constraintCount = 2;

  void Arrange(int axis) override;
  bool Controls(int axis) const override { return true; }
  float MinSize(int axis) const override;
  float PreferredSize(int axis) const override;

 protected:
  // Columns and rows for so many children.
  Int2 Cells(int count) const;
};
