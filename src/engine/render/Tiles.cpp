/*
 * Finds what changed in a picture by comparing two grids of numbers. Begin sizes and zeroes the
 * new grid, Add mixes a number into the tiles that an area touches, and End turns differing tiles
 * into rectangles. End also swaps the grids, so each picture needs its own Begin first.
 */
#include "engine/render/Tiles.h"

#include <algorithm>

static constexpr int SIDE = 32;
// So many pixels are drawn for nothing rather than that another rectangle is begun, which costs a pass over all that lies in it.
static constexpr int64_t RECTANGLE_COST = 20000;

Tiles::Area Tiles::Area::Both(const Area& other) const {
  return {std::max(left, other.left), std::max(bottom, other.bottom), std::min(right, other.right), std::min(top, other.top)};
}
Tiles::Area Tiles::Area::Around(const Area& other) const {
  return {std::min(left, other.left), std::min(bottom, other.bottom), std::max(right, other.right), std::max(top, other.top)};
}

void Tiles::Begin(int pictureWidth, int pictureHeight) {
  // The number of tiles alone would miss some changes: widths of 33 and 40 both give 2 columns.
  if (width != pictureWidth || height != pictureHeight) Forget();
  width = pictureWidth;
  height = pictureHeight;
  columns = (width + SIDE - 1) / SIDE;
  rows = (height + SIDE - 1) / SIDE;
  now.assign(size_t(columns) * size_t(rows), 0);
}

void Tiles::Add(const Area& area, uint64_t number) {
  Area seen = area.Both({0, 0, width, height});
  if (seen.Empty()) return;
  // The edges are exclusive: a right of 64 ends in column 63 / 32 = 1.
  int right = (seen.right - 1) / SIDE, top = (seen.top - 1) / SIDE;
  for (int row = seen.bottom / SIDE; row <= top; row++)
    for (int column = seen.left / SIDE; column <= right; column++) {
      uint64_t& tile = now[size_t(row) * size_t(columns) + size_t(column)];
      // Multiplying after each XOR makes the order count; with XOR alone, a number added twice
      // would vanish.
      tile = (tile ^ number) * 0x9e3779b97f4a7c15;
      tile ^= tile >> 32;
    }
}

// Joins a rectangle with one that is there, as long as that is cheaper than drawing both.
static void Join(std::vector<Tiles::Area>& areas, Tiles::Area area) {
  for (size_t i = 0; i < areas.size(); i++) {
    Tiles::Area both = areas[i].Around(area);
    if (both.Size() > areas[i].Size() + area.Size() + RECTANGLE_COST) continue;
    areas.erase(areas.begin() + ptrdiff_t(i));
    // The grown rectangle may now be worth joining with others, so the search starts over, with
    // one fewer in the list.
    return Join(areas, both);
  }
  areas.push_back(area);
}

const std::vector<Tiles::Area>& Tiles::End() {
  changed.clear();
  // After Forget `before` is empty, so the whole picture counts as changed.
  bool isNew = before.size() != now.size();
  if (isNew) changed.push_back({0, 0, width, height});
  for (int row = 0; row < rows && !isNew; row++)
    for (int column = 0; column < columns; column++) {
      auto differs = [&](int at) {
        size_t tile = size_t(row) * size_t(columns) + size_t(at);
        return now[tile] != before[tile];
      };
      if (!differs(column)) continue;
      int first = column;
      while (column < columns && differs(column)) column++;
      Join(changed, Area{first * SIDE, row * SIDE, column * SIDE, (row + 1) * SIDE}.Both({0, 0, width, height}));
    }
  std::swap(before, now);
  return changed;
}
