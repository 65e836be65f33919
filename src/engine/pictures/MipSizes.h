// MipSizes.h: a texture also has smaller sizes of its picture, each half as wide and high as the one before. The driver
// draws with the one that fits best. Size 0 is the whole picture.
#pragma once
#include <algorithm>
#include <cstddef>

struct MipSizes {
  int width, height;  // of the whole picture
  int first, end;     // which sizes are wanted: from `first` on, without `end`

  int Width(int size) const { return std::max(1, width >> size); }
  int Height(int size) const { return std::max(1, height >> size); }
  size_t RowBytes(int size) const { return size_t(Width(size)) * 4; }
  size_t Bytes(int size) const { return RowBytes(size) * size_t(Height(size)); }
  // Of all wanted sizes.
  size_t Bytes() const {
    size_t sum = 0;
    for (int size = first; size < end; size++) sum += Bytes(size);
    return sum;
  }
};
