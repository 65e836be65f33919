// Pack.h: places rectangles on pages, without overlap and with little space between them.
#pragma once
#include <cstdint>
#include <vector>

constexpr int LARGEST_PAGE = 2040;  // The longest side of a page in pixels, which all phones support.

struct PackItem {
  int width = 0, height = 0;  // No larger than a page.
  int page = 0, x = 0, y = 0;
};

struct PageSize {
  int width, height;
};

// Sets `page`, `x` and `y` of each item, and returns the sizes of the pages. Pages are as small as possible, and no side is
// longer than `largest`. Throws if an item is larger than a page. But a single item always gets a page that holds it,
// however large it is.
std::vector<PageSize> Pack(std::vector<PackItem>& items, int largest = LARGEST_PAGE);
