/*
 * Places the cells for one axis at a time: Arrange works out each cell's place in its line, or its
 * line's place among the lines, then hands start and size to Put. The last line gets a start of
 * its own, from the number of cells it really holds.
 */
#include "framework/ui/CenterGridLayoutGroup.h"

FIELDS_OF(CenterGridLayoutGroup)

void CenterGridLayoutGroup::Arrange(int axis) {
  std::vector<Object*> members = Members();
  int count = int(members.size());
  if (count == 0) return;
  Int2 cells = Cells(count);
  float cell = axis == 0 ? cellSize.x : cellSize.y, gap = axis == 0 ? spacing.x : spacing.y;
  // The length of a row of cells has one gap fewer than cells: 3 cells of 100 with gaps of 10 take
  // 3 * 110 - 10 = 320.
  auto startOf = [&](int number) { return StartOf(axis, float(number) * (cell + gap) - gap); };

  int lineAxis = columnsFirst ? 1 : 0, length = columnsFirst ? cells.y : cells.x;
  // Between 1 and length, never 0 for a full line: with length 3, 7 cells give 6 % 3 + 1 = 1, and
  // 6 cells give 5 % 3 + 1 = 3.
  int inLastLine = (count - 1) % length + 1;
  int number = axis == 0 ? cells.x : cells.y;
  bool backwards = axis == 0 ? int(startCorner) % 2 == 1 : int(startCorner) / 2 == 1;
  for (int i = 0; i < count; i++) {
    int place = axis == lineAxis ? i % length : i / length;
    int row = number;
    if (axis == lineAxis && i >= count - inLastLine) row = inLastLine;
    // Mirrors within the cells of this very line, so a short last line keeps its own start.
    if (backwards) place = row - 1 - place;
    Put(members[size_t(i)], axis, startOf(row) + float(place) * (cell + gap), cell);
  }
}
