/*
 * Keeps a number for each tile of the current picture and of the last one, and compares them.
 * Begin sets the current numbers to zero, Add mixes a thing's number into the tiles that it
 * touches, and End gathers the tiles that differ into rectangles, then makes the current numbers
 * the former ones. So each picture needs Begin before its things and one End after them.
 */
#include "engine/screen/Tiles.h"

#include <algorithm>

#include "engine/screen/Fingerprint.h"

static constexpr int TILE_SIDE = 32;

Tiles::Area Tiles::Area::Both(const Area& other) const {
  return {std::max(left, other.left), std::max(bottom, other.bottom), std::min(right, other.right), std::min(top, other.top)};
}

Tiles::Area Tiles::Area::Around(const Area& other) const {
  return {std::min(left, other.left), std::min(bottom, other.bottom), std::max(right, other.right), std::max(top, other.top)};
}

void Tiles::Begin(int pictureWidth, int pictureHeight) {
  // End compares only the count of tiles, which another shape may share: 64 by 32 and 32 by 64
  // pixels both have two.
  if (width != pictureWidth || height != pictureHeight) Forget();
  width = pictureWidth;
  height = pictureHeight;
  columns = (width + TILE_SIDE - 1) / TILE_SIDE;
  rows = (height + TILE_SIDE - 1) / TILE_SIDE;
  now.assign(size_t(columns) * size_t(rows), 0);
}

void Tiles::Add(const Area& area, uint64_t number) {
  const Area seen = area.Both({0, 0, width, height});
  if (seen.Empty()) return;
  const int lastColumn = (seen.right - 1) / TILE_SIDE, lastRow = (seen.top - 1) / TILE_SIDE;
  for (int row = seen.bottom / TILE_SIDE; row <= lastRow; row++)
    for (int column = seen.left / TILE_SIDE; column <= lastColumn; column++) {
      uint64_t& tile = TileAt(column, row);
      tile = Fingerprint::Add(tile, number);
    }
}

// Adds a rectangle to the list. Each one costs a pass over all that lies in it, so two that are near each other are joined,
// even if some unchanged pixels between them are then drawn for nothing.
static void AddChangedArea(std::vector<Tiles::Area>& areas, const Tiles::Area& area) {
  constexpr int64_t COST_OF_RECTANGLE = 20000;  // in pixels
  for (size_t i = 0; i < areas.size(); i++) {
    const Tiles::Area joined = areas[i].Around(area);
    // Two single tiles in one row, at 0 and 320, would make 352 * 32 = 11264 pixels, less than
    // 1024 + 1024 + 20000, so they are joined.
    const bool isCheaperJoined = joined.Size() <= areas[i].Size() + area.Size() + COST_OF_RECTANGLE;
    if (!isCheaperJoined) continue;
    // The list gets shorter before each further call, so the joining comes to an end.
    areas.erase(areas.begin() + ptrdiff_t(i));
    return AddChangedArea(areas, joined);  // It may now be near another one.
  }
  areas.push_back(area);
}

bool Tiles::HasChanged(int column, int row) const {
  const size_t tile = size_t(row) * size_t(columns) + size_t(column);
  return now[tile] != before[tile];
}

const std::vector<Tiles::Area>& Tiles::End() {
  changed.clear();
  const Area whole = {0, 0, width, height};
  const bool hasFormerPicture = before.size() == now.size();
  if (!hasFormerPicture) changed.push_back(whole);

  for (int row = 0; row < rows && hasFormerPicture; row++)
    for (int column = 0; column < columns; column++) {
      if (!HasChanged(column, row)) continue;
      // The inner loop stops at an unchanged tile or the row's end, which the outer loop may then
      // skip: with 2 and 3 changed it stops at 4 and goes on at 5.
      const int first = column;
      while (column < columns && HasChanged(column, row)) column++;
      const Area stretch = {first * TILE_SIDE, row * TILE_SIDE, column * TILE_SIDE, (row + 1) * TILE_SIDE};
      AddChangedArea(changed, stretch.Both(whole));
    }
  std::swap(before, now);
  return changed;
}
