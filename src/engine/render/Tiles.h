// Tiles.h: remembers what each tile of a picture shows, as a number made of all that was drawn there, in its order. Where the
// number is the same in the next frame, nothing needs to be drawn again.
//
//   tiles.Begin(width, height);
//   tiles.Add(area, number);       // once for each thing
//   for (Tiles::Area changed : tiles.End()) …
#pragma once
#include <cstdint>
#include <vector>

class Tiles {
 public:
  // Pixels, without the right and upper edge.
  struct Area {
    int left = 0, bottom = 0, right = 0, top = 0;
    bool Empty() const { return left >= right || bottom >= top; }
    int64_t Size() const { return Empty() ? 0 : int64_t(right - left) * (top - bottom); }
    Area Both(const Area& other) const;
    Area Around(const Area& other) const;
  };

  void Begin(int width, int height);
  void Add(const Area& area, uint64_t number);
  // What differs from the last picture, in a few rectangles; they may overlap.
  const std::vector<Area>& End();
  // The next picture is new everywhere.
  void Forget() { before.clear(); }

 private:
  int width = 0, height = 0, columns = 0, rows = 0;
  std::vector<uint64_t> now, before;
  std::vector<Area> changed;
};
