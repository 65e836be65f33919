/*
 * Places children in cells of one size. Cells decides how many columns and rows there are, and
 * both the size that is asked for and Arrange build on it. Arrange handles one axis at a time and
 * finds each child's column or row from its index alone. With Flexible the count depends on the
 * object's present size, so that must be set before.
 */
#include "engine/ui/GridLayout.h"

ENUM_NAMES(eGridConstraint)
ENUM_NAMES(eCorner)
FIELDS_OF(GridLayout, cellSize, spacing, startCorner, columnsFirst, constraint, constraintCount)

// How many cells have room beside each other.
int GridLayout::CountThatFits(eAxis axis) const {
  constexpr float ROUNDING = 0.001f;
  const float step = AlongAxis(cellSize + spacing, axis);
  // Cells cuts this down to the number of children, so a step of zero is never divided by.
  if (step <= 0) return INT32_MAX;
  // The last cell needs no spacing behind it, so one is added to the room: 320 units hold three
  // cells of 100 with spacing 10, as 330 / 110 = 3. ROUNDING keeps a tiny error from making that
  // 2.
  const float room = AlongAxis(object->Size(), axis) - Padding(axis) + AlongAxis(spacing, axis) + ROUNDING;
  return std::max(1, int(room / step));
}

Int2 GridLayout::Cells(int count) const {
  // Without children `given` would become 0 below, and the division would fail.
  count = std::max(count, 1);
  const bool isFlexible = constraint == eGridConstraint::Flexible;
  const bool areColumnsGiven = isFlexible ? !columnsFirst : constraint == eGridConstraint::FixedColumnCount;
  const eAxis givenAxis = areColumnsGiven ? eAxis::Horizontal : eAxis::Vertical;
  int given = isFlexible ? CountThatFits(givenAxis) : std::max(constraintCount, 1);
  given = std::min(given, count);
  // Rounds up: 7 children in 3 columns take (7 + 2) / 3 = 3 rows.
  const int others = (count + given - 1) / given;  // as many as it takes
  return areColumnsGiven ? Int2{given, others} : Int2{others, given};
}

float GridLayout::MinSize(eAxis axis) const {
  const bool canBeNarrow = constraint == eGridConstraint::Flexible && axis == eAxis::Horizontal;
  return canBeNarrow ? Padding(axis) + cellSize.x : PreferredSize(axis);
}

float GridLayout::PreferredSize(eAxis axis) const {
  const int count = MemberCount();
  if (count == 0) return Padding(axis);
  Int2 cells = Cells(count);
  const bool isWidthFree = constraint == eGridConstraint::Flexible && axis == eAxis::Horizontal;
  // The width isn't known yet when it is asked for, so it can't decide the count: 7 children ask
  // for 3 columns.
  if (isWidthFree) cells.x = int(std::ceil(std::sqrt(float(count))));  // as many columns as rows
  const int cellsOnAxis = axis == eAxis::Horizontal ? cells.x : cells.y;
  return Padding(axis) + float(cellsOnAxis) * AlongAxis(cellSize + spacing, axis) - AlongAxis(spacing, axis);
}

void GridLayout::Arrange(eAxis axis) {
  const std::vector<Object*> members = Members();
  const Int2 cells = Cells(int(members.size()));
  const int cellsOnAxis = axis == eAxis::Horizontal ? cells.x : cells.y;
  const float step = AlongAxis(cellSize + spacing, axis);
  const float start = StartOf(axis, float(cellsOnAxis) * step - AlongAxis(spacing, axis));

  // Children fill one line after the other: a column or a row.
  const int lineLength = columnsFirst ? cells.y : cells.x;
  const bool isHorizontal = axis == eAxis::Horizontal;
  // In rows of 3, child 4 gets column 4 % 3 = 1 and row 4 / 3 = 1.
  const bool countsLines = isHorizontal == columnsFirst;  // Along the other axis it counts the places in a line.
  // Relies on the order of eCorner: odd values are on the right, and 2 and 3 are the lower ones.
  const bool isFromFarEnd = isHorizontal ? int(startCorner) % 2 == 1 : int(startCorner) / 2 == 1;
  for (int i = 0; i < int(members.size()); i++) {
    int cell = countsLines ? i / lineLength : i % lineLength;
    if (isFromFarEnd) cell = cellsOnAxis - 1 - cell;
    Put(members[size_t(i)], axis, start + float(cell) * step, AlongAxis(cellSize, axis));
  }
}
