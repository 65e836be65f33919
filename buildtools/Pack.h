// Pack.h: places rectangles on pages without overlap, wasting little.
#pragma once
#include <cstdint>
#include <vector>

struct PackItem {
  int width = 0, height = 0;  // at most those of a page
  int page = 0, x = 0, y = 0;
};

struct PageSize {
  int width, height;
};

// Fills in page and place of every item. A page is at most `largest` on a side, and no larger than it has to be.
std::vector<PageSize> Pack(std::vector<PackItem>& items, int largest);
