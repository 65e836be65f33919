// Layout.h: components that size and place interface objects by themselves.
//
// That happens once a frame, after everything has moved: first all widths, then all heights, since the height of a text
// follows from its width. Fitters take the size of their content, the innermost first. Then groups arrange their children,
// the outermost first. Each does something only when what it depends on has changed. So children may be moved by hand or by
// tweens meanwhile, and they stay where they are when their group is switched off. LayoutNow does all of it at once.
#pragma once
#include "engine/ui/LayoutController.h"
#include "engine/ui/LayoutSizes.h"

// LayoutElement: says what its object asks for, in place of the other components.
class LayoutElement : public Component, public ILayoutSize {
  FIELDS(LayoutElement)
  bool ignoreLayout = false;  // Groups leave this object where it is.
  // Below 0: the other components decide.
  float minWidth = -1, minHeight = -1;
  float preferredWidth = -1, preferredHeight = -1;
  float flexibleWidth = -1, flexibleHeight = -1;
  int priority = 1;

  float MinSize(eAxis axis) const override { return AlongAxis({minWidth, minHeight}, axis); }
  float PreferredSize(eAxis axis) const override { return AlongAxis({preferredWidth, preferredHeight}, axis); }
  float FlexibleSize(eAxis axis) const override { return AlongAxis({flexibleWidth, flexibleHeight}, axis); }
  int LayoutPriority() const override { return priority; }
};

ENUM(eFit, Unconstrained, MinSize, PreferredSize)

// SizeFitter: gives its object the size that its content asks for. Where a group around it sets that size, the group wins.
class SizeFitter : public LayoutController {
  FIELDS(SizeFitter)
  eFit horizontal = eFit::Unconstrained;
  eFit vertical = eFit::Unconstrained;

  void Arrange(eAxis axis) override;
  uint64_t Signature(eAxis axis) const override;
  bool FitsContent() const override { return true; }

 private:
  eFit FitOf(eAxis axis) const;
  float WantedSize(eAxis axis, eFit fit) const;
};

// Where children stand if there is room left over.
ENUM(eAlign, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight)

// LayoutGroup: base of all that arranges children. To write a group of your own, override Arrange. It runs whenever a plain
// field of the group changes.
class LayoutGroup : public LayoutController, public ILayoutSize {
  FIELDS(LayoutGroup)
  Vec4 padding;  // left, bottom, right, top
  eAlign childAlignment = eAlign::UpperLeft;

  // True for active children that don't ignore layouts.
  static bool IsMember(const Object* child);
  std::vector<Object*> Members() const;
  int MemberCount() const;
  // True if it sets the sizes of its children.
  virtual bool Controls(eAxis axis) const { return false; }
  uint64_t Signature(eAxis axis) const override;

 protected:
  float Padding(eAxis axis) const { return AlongAxis({padding.x + padding.z, padding.y + padding.w}, axis); }
  // What lies before the first child: at the left, or at the top.
  float PaddingBefore(eAxis axis) const { return AlongAxis({padding.x, padding.w}, axis); }
  // 0 at the left or at the top, 0.5 in the middle, 1 at the right or at the bottom.
  float Alignment(eAxis axis) const {
    const int column = int(childAlignment) % 3, row = int(childAlignment) / 3;
    return float(axis == eAxis::Horizontal ? column : row) / 2;
  }
  // Where content of this size begins, from the left or from the top.
  float StartOf(eAxis axis, float contentSize) const;
  // Puts a child at a distance from the left or from the top.
  static constexpr float KEEPS_SIZE = -1;
  static void Put(Object* child, eAxis axis, float distance, float size);
};

// LineLayout: children in a row or a column.
class LineLayout : public LayoutGroup {
  FIELDS(LineLayout)
  float spacing = 0;
  bool controlWidth = false;  // It gives its children the sizes that they ask for.
  bool controlHeight = false;
  bool expandWidth = false;  // All children share the room that is left over, not only those that ask for it.
  bool expandHeight = false;
  bool reverse = false;  // The last child comes first.

  virtual eAxis MainAxis() const = 0;
  void Arrange(eAxis axis) override;
  bool Controls(eAxis axis) const override { return axis == eAxis::Horizontal ? controlWidth : controlHeight; }
  float MinSize(eAxis axis) const override { return Total(axis).min; }
  float PreferredSize(eAxis axis) const override { return Total(axis).preferred; }
  float FlexibleSize(eAxis axis) const override { return Total(axis).flexible; }

 private:
  void ArrangeAcross(eAxis axis, const std::vector<Object*>& members);
  void ArrangeAlong(eAxis axis, const std::vector<Object*>& members);
  LayoutSizes SizesOf(const Object* child, eAxis axis) const;
  // Of all children together, with spacing and padding.
  LayoutSizes Total(eAxis axis) const;
};

class HorizontalLayout : public LineLayout {
  FIELDS(HorizontalLayout)
  eAxis MainAxis() const override { return eAxis::Horizontal; }
};
class VerticalLayout : public LineLayout {
  FIELDS(VerticalLayout)
  eAxis MainAxis() const override { return eAxis::Vertical; }
};
