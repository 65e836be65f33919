// GridLayout.h: cells of the same size, row by row.
#pragma once
#include "engine/ui/Layout.h"

// Flexible: as many in a row or column as have room.
ENUM(eGridConstraint, Flexible, FixedColumnCount, FixedRowCount)

ENUM(eCorner, UpperLeft, UpperRight, LowerLeft, LowerRight)

class GridLayout : public LayoutGroup {
  FIELDS(GridLayout)
  Vec2 cellSize = {100, 100};
  Vec2 spacing;
  eCorner startCorner = eCorner::UpperLeft;  // where the first child stands
  bool columnsFirst = false;                 // fills a column before it begins the next one
  eGridConstraint constraint = eGridConstraint::Flexible;
  int constraintCount = 2;  // columns or rows, where their number is fixed

  void Arrange(eAxis axis) override;
  bool Controls(eAxis axis) const override { return true; }
  float MinSize(eAxis axis) const override;
  float PreferredSize(eAxis axis) const override;

 protected:
  // How many columns and rows it takes for so many children.
  Int2 Cells(int count) const;

 private:
  int CountThatFits(eAxis axis) const;
};
