// Pack.cpp: finds places for rectangles on as few and as small pages as it can.
#include "Pack.h"

#include <algorithm>
#include <bit>
#include <climits>
#include <numeric>

namespace {
struct Space {
  int x, y, width, height;
  bool Holds(const Space& o) const { return o.x >= x && o.y >= y && o.x + o.width <= x + width && o.y + o.height <= y + height; }
};

// One page. It keeps a list of its free rectangles, each as large as possible, so they overlap. A new item goes into the free
// rectangle that it fits most tightly.
class Page {
 public:
  Page(int width, int height) : free{{0, 0, width, height}} {}

  bool Place(PackItem& item) {
    const Space* best = nullptr;
    int bestShort = INT_MAX, bestLong = INT_MAX;
    for (const Space& space : free) {
      int restX = space.width - item.width, restY = space.height - item.height;
      if (restX < 0 || restY < 0) continue;
      int shortRest = std::min(restX, restY), longRest = std::max(restX, restY);
      if (shortRest > bestShort || (shortRest == bestShort && longRest >= bestLong)) continue;
      best = &space;
      bestShort = shortRest;
      bestLong = longRest;
    }
    if (!best) return false;
    item.x = best->x;
    item.y = best->y;
    Cut({item.x, item.y, item.width, item.height});
    return true;
  }

 private:
  // Takes the used rectangle out of all free ones. What remains of a free rectangle are up to four smaller ones. Those that lie
  // inside another free rectangle are dropped.
  void Cut(const Space& used) {
    std::vector<Space> next;
    for (const Space& s : free) {
      int right = s.x + s.width, top = s.y + s.height, usedRight = used.x + used.width, usedTop = used.y + used.height;
      if (used.x >= right || usedRight <= s.x || used.y >= top || usedTop <= s.y) {
        next.push_back(s);
        continue;
      }
      if (used.x > s.x) next.push_back({s.x, s.y, used.x - s.x, s.height});
      if (usedRight < right) next.push_back({usedRight, s.y, right - usedRight, s.height});
      if (used.y > s.y) next.push_back({s.x, s.y, s.width, used.y - s.y});
      if (usedTop < top) next.push_back({s.x, usedTop, s.width, top - usedTop});
    }
    free.clear();
    for (size_t i = 0; i < next.size(); i++) {
      bool inside = false;
      for (size_t j = 0; j < next.size() && !inside; j++)
        inside = i != j && next[j].Holds(next[i]) && (j < i || !next[i].Holds(next[j]));
      if (!inside) free.push_back(next[i]);
    }
  }
  std::vector<Space> free;
};

// Places the items on a page of this size, in this order, and returns how many fit. With `all`, it gives up at the first one that
// doesn't fit. Otherwise it goes on, and those that don't fit get the page -1.
size_t Fill(std::vector<PackItem*>& items, PageSize size, bool all) {
  Page page(size.width, size.height);
  size_t placed = 0;
  for (PackItem* item : items) {
    if (page.Place(*item)) placed++;
    else if (all) return placed;
    else item->page = -1;
  }
  return placed;
}
}  // namespace

std::vector<PageSize> Pack(std::vector<PackItem>& items, int largest) {
  std::vector<PackItem*> left;
  for (PackItem& item : items) left.push_back(&item);
  std::stable_sort(left.begin(), left.end(), [](const PackItem* a, const PackItem* b) {
    return std::max(a->width, a->height) > std::max(b->width, b->height);
  });

  // No side is a power of two: drivers without a graphics card translate each kind of drawing anew for such textures.
  constexpr int STEP = 128, LESS = 8;
  if (items.size() == 1) {
    auto side = [](int size) { return std::has_single_bit(unsigned(size)) ? size + LESS : size; };
    return {{side(items[0].width), side(items[0].height)}};
  }
  std::vector<PageSize> pages;
  while (!left.empty()) {
    for (PackItem* item : left) item->page = int(pages.size());
    int64_t area = 0;
    for (const PackItem* item : left) area += int64_t(item->width) * item->height;

    // Try to fit everything on one page, beginning with the smallest.
    std::vector<PageSize> sizes;
    for (int width = STEP - LESS; width <= largest; width += STEP)
      for (int height = STEP - LESS; height <= largest; height += STEP)
        if (int64_t(width) * height >= area && width <= height * 4 && height <= width * 4) sizes.push_back({width, height});
    std::stable_sort(sizes.begin(), sizes.end(), [](PageSize a, PageSize b) { return a.width * a.height < b.width * b.height; });
    bool done = false;
    // Pages that are hardly larger than all items together seldom work. With many sizes, trying every fourth saves time and
    // costs little space.
    for (size_t i = 0; i < sizes.size() && !done; i += sizes.size() > 40 ? 4 : 1) {
      if (Fill(left, sizes[i], true) < left.size()) continue;
      pages.push_back(sizes[i]);
      done = true;
    }
    if (done) break;

    PageSize full{largest, largest};
    if (Fill(left, full, false) == 0) break;  // Happens only if an item is larger than a page.
    pages.push_back(full);
    std::erase_if(left, [](const PackItem* item) { return item->page >= 0; });
  }
  return pages;
}
