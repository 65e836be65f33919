/*
 * Places the members along one axis per call, so a full layout needs a call for each axis.
 */
#include "framework/spare/CenterGridLayoutGroup.h"

FIELDS_OF(CenterGridLayoutGroup)

void CenterGridLayoutGroup::Arrange(eAxis axis) {
  const std::vector<Object*> members = Members();
  const int count = int(members.size());
  if (count == 0) return;
  const bool isHorizontal = axis == eAxis::Horizontal;
  const Int2 cells = Cells(count);  // columns and rows
  const float cell = isHorizontal ? cellSize.x : cellSize.y, gap = isHorizontal ? spacing.x : spacing.y;
  const auto startOf = [&](int cellCount) { return StartOf(axis, float(cellCount) * (cell + gap) - gap); };

  // A line is a column or a row, depending on what is filled first.
  const eAxis lineAxis = columnsFirst ? eAxis::Vertical : eAxis::Horizontal;
  const int lineLength = columnsFirst ? cells.y : cells.x;
  // 7 members in lines of 3 leave 6 % 3 + 1 = 1; 6 members give 5 % 3 + 1 = 3, so a full last line
  // isn't counted as empty.
  const int inLastLine = (count - 1) % lineLength + 1;
  const bool isAlongLine = axis == lineAxis;
  const bool isBackwards = isHorizontal ? int(startCorner) % 2 == 1 : int(startCorner) / 2 == 1;
  for (int i = 0; i < count; i++) {
    const bool isInLastLine = i >= count - inLastLine;
    int cellCount = isHorizontal ? cells.x : cells.y;
    // Only along the line does the shorter length count; across it, the last line keeps its place
    // among the others.
    if (isAlongLine && isInLastLine) cellCount = inLastLine;
    int place = isAlongLine ? i % lineLength : i / lineLength;
    if (isBackwards) place = cellCount - 1 - place;
    Put(members[size_t(i)], axis, startOf(cellCount) + float(place) * (cell + gap), cell);
  }
}
