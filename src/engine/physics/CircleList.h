// CircleList.h: many circles, among which those are found quickly that a moving circle may meet.
//
// Each has a place, counted from 0. A place can also be empty.
#pragma once
#include <vector>

#include "engine/core/Math.h"

struct Circle {
  Vec2 center;
  float radius = 0;
};

class CircleList {
 public:
  void Set(uint32_t place, const Circle& circle);
  void Clear(uint32_t place);

  // Calls `visit(place)` for all that a circle may meet on its way; some of them it will miss. The direction has the length
  // 1, or is zero.
  template <class F>
  void ForEachNear(const Circle& moving, Vec2 direction, float distance, F&& visit) const;

 private:
  // Eight circles lie in a block, so that the processor can test them at the same time.
  static constexpr uint32_t BLOCK = 8;
  struct Block {
    float x[BLOCK], y[BLOCK], radius[BLOCK];
  };
  std::vector<Block> blocks;
};

template <class F>
void CircleList::ForEachNear(const Circle& moving, Vec2 direction, float distance, F&& visit) const {
  constexpr float ROUNDING = 1.0001f;  // rather one circle too many than one missed
  const Vec2 from = moving.center;
  for (uint32_t first = 0; first < blocks.size(); first++) {
    const Block& block = blocks[first];
    int isNear[BLOCK];  // an int each, and no branches: so the compiler can treat all eight at once
    for (uint32_t i = 0; i < BLOCK; i++) {
      float x = block.x[i] - from.x, y = block.y[i] - from.y;
      // The point of the way that is nearest to the circle's middle.
      float along = x * direction.x + y * direction.y;
      along = along < 0 ? 0 : along;
      along = along > distance ? distance : along;
      x -= direction.x * along;
      y -= direction.y * along;
      const float reach = block.radius[i] + moving.radius;
      isNear[i] = x * x + y * y <= reach * reach * ROUNDING;
    }
    int isAnyNear = 0;
    for (uint32_t i = 0; i < BLOCK; i++) isAnyNear |= isNear[i];
    if (!isAnyNear) continue;
    for (uint32_t i = 0; i < BLOCK; i++)
      if (isNear[i]) visit(first * BLOCK + i);
  }
}
