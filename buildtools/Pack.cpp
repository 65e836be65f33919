// Pack.cpp: finds places for rectangles on as few and as small pages as it can.
#include "Pack.h"

#include <algorithm>
#include <bit>
#include <climits>
#include <functional>
#include <optional>
#include <stdexcept>
#include <utility>

namespace {
struct Space {
  int x, y, width, height;
  int Right() const { return x + width; }
  int Top() const { return y + height; }
  bool Holds(const Space& other) const { return other.x >= x && other.y >= y && other.Right() <= Right() && other.Top() <= Top(); }
  bool Meets(const Space& other) const { return other.x < Right() && x < other.Right() && other.y < Top() && y < other.Top(); }
};

// One page. It keeps a list of its free rectangles, each as large as possible, so they overlap. A new item goes into the
// free rectangle that it fits most tightly.
class Page {
 public:
  Page(int width, int height) : free{{0, 0, width, height}} {}

  bool Place(PackItem& item) {
    const Space* best = nullptr;
    std::pair<int, int> leastRest(INT_MAX, INT_MAX);  // what stays free beside the item, the shorter side first
    for (const Space& space : free) {
      const int restX = space.width - item.width, restY = space.height - item.height;
      if (restX < 0 || restY < 0) continue;
      const std::pair<int, int> rest = std::minmax({restX, restY});
      if (rest >= leastRest) continue;
      best = &space;
      leastRest = rest;
    }
    if (!best) return false;
    item.x = best->x;
    item.y = best->y;
    Cut({item.x, item.y, item.width, item.height});
    return true;
  }

 private:
  // Takes the used rectangle out of all free ones. What remains of a free rectangle are up to four smaller ones. Those that
  // lie inside another free rectangle are dropped.
  void Cut(const Space& used) {
    std::vector<Space> next;
    for (const Space& each : free) {
      if (!each.Meets(used)) {
        next.push_back(each);
        continue;
      }
      if (used.x > each.x) next.push_back({each.x, each.y, used.x - each.x, each.height});
      if (used.Right() < each.Right()) next.push_back({used.Right(), each.y, each.Right() - used.Right(), each.height});
      if (used.y > each.y) next.push_back({each.x, each.y, each.width, used.y - each.y});
      if (used.Top() < each.Top()) next.push_back({each.x, used.Top(), each.width, each.Top() - used.Top()});
    }
    free.clear();
    for (size_t i = 0; i < next.size(); i++)
      if (!IsInside(i, next)) free.push_back(next[i]);
  }

  // Whether another space holds this one. Of two equal ones, the first stays.
  static bool IsInside(size_t number, const std::vector<Space>& spaces) {
    for (size_t i = 0; i < spaces.size(); i++) {
      if (i == number || !spaces[i].Holds(spaces[number])) continue;
      const bool areEqual = spaces[number].Holds(spaces[i]);
      if (!areEqual || i < number) return true;
    }
    return false;
  }

  std::vector<Space> free;
};

// Whether all items find a place on a page of this size.
bool FillAll(const std::vector<PackItem*>& items, PageSize size) {
  Page page(size.width, size.height);
  return std::ranges::all_of(items, [&](PackItem* item) { return page.Place(*item); });
}

// Places as many items as possible, and returns those that are left.
std::vector<PackItem*> FillSome(const std::vector<PackItem*>& items, PageSize size) {
  Page page(size.width, size.height);
  std::vector<PackItem*> left;
  for (PackItem* item : items)
    if (!page.Place(*item)) left.push_back(item);
  return left;
}

// No side of a page is a power of two: drivers without a graphics card translate each kind of drawing anew for such
// textures. So the sides are a little less than each multiple of this step.
constexpr int STEP = 128, LESS = 8;

int WithoutPowersOfTwo(int side) { return std::has_single_bit(unsigned(side)) ? side + LESS : side; }

// The pages to try, the smallest first. They are at least as large as all items together, and none is very narrow.
std::vector<PageSize> SizesFor(const std::vector<PackItem*>& items, int largest) {
  int64_t area = 0;
  for (const PackItem* item : items) area += int64_t(item->width) * item->height;
  std::vector<PageSize> sizes;
  for (int width = STEP - LESS; width <= largest; width += STEP)
    for (int height = STEP - LESS; height <= largest; height += STEP) {
      const bool isNarrow = width > height * 4 || height > width * 4;
      if (int64_t(width) * height >= area && !isNarrow) sizes.push_back({width, height});
    }
  std::ranges::stable_sort(sizes, {}, [](PageSize size) { return size.width * size.height; });
  return sizes;
}

// The smallest page that holds all items; none if they need several.
std::optional<PageSize> SinglePageFor(const std::vector<PackItem*>& items, int largest) {
  const std::vector<PageSize> sizes = SizesFor(items, largest);
  // Pages that are hardly larger than all items together seldom work. With many sizes, trying every fourth saves time and
  // costs little space.
  const size_t step = sizes.size() > 40 ? 4 : 1;
  for (size_t i = 0; i < sizes.size(); i += step)
    if (FillAll(items, sizes[i])) return sizes[i];
  return {};
}
}  // namespace

std::vector<PageSize> Pack(std::vector<PackItem>& items, int largest) {
  if (items.size() == 1) return {{WithoutPowersOfTwo(items[0].width), WithoutPowersOfTwo(items[0].height)}};
  std::vector<PackItem*> left;
  for (PackItem& item : items) left.push_back(&item);
  std::ranges::stable_sort(left, std::greater(), [](const PackItem* item) { return std::max(item->width, item->height); });

  std::vector<PageSize> pages;
  while (!left.empty()) {
    for (PackItem* item : left) item->page = int(pages.size());
    if (const std::optional<PageSize> last = SinglePageFor(left, largest)) {
      pages.push_back(*last);
      return pages;
    }
    const PageSize full{largest, largest};
    const std::vector<PackItem*> rest = FillSome(left, full);
    if (rest.size() == left.size()) throw std::runtime_error("a picture is larger than a page");
    pages.push_back(full);
    left = rest;
  }
  return pages;
}
