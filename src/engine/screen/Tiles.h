// Tiles.h: finds out which parts of a picture differ from the picture before, without a look at the pixels. The picture is
// divided into square tiles. Each has a number made of all that was drawn there, in its order: where the number is the same
// as in the last picture, nothing needs to be drawn again.
//
//   tiles.Begin(width, height);
//   tiles.Add(area, number);       // once for each thing
//   for (Tiles::Area changed : tiles.End()) …
#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

class Tiles {
 public:
  // A rectangle of pixels, without the column `right` and the row `top`.
  struct Area {
    int left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const Area&) const = default;
    bool Empty() const { return left >= right || bottom >= top; }
    int64_t Size() const { return Empty() ? 0 : int64_t(right - left) * (top - bottom); }
    // What lies in both areas. May be empty.
    Area Both(const Area& other) const;
    // The smallest area that holds both.
    Area Around(const Area& other) const;
  };

  void Begin(int width, int height);
  // `number` stands for all that decides about the thing's pixels: see Fingerprint.
  void Add(const Area& area, uint64_t number);
  // What differs from the last picture, in a few rectangles, which may overlap.
  const std::vector<Area>& End();
  // Forgets the last picture: the next one differs from it everywhere.
  void Forget() { before.clear(); }

 private:
  uint64_t& TileAt(int column, int row) { return now[size_t(row) * size_t(columns) + size_t(column)]; }
  bool HasChanged(int column, int row) const;

  int width = 0, height = 0;
  int columns = 0, rows = 0;
  std::vector<uint64_t> now, before;  // a number for each tile, row by row
  std::vector<Area> changed;
};
