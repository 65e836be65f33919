/*
 * Stores circles in blocks of eight that are added on demand; an emptied place keeps its slot.
 */
#include "engine/physics/CircleList.h"

static constexpr Circle EMPTY = {{}, NAN};  // Nothing is near it: every comparison with this radius is false.

void CircleList::Set(uint32_t place, const Circle& circle) {
  // Place 17 needs three blocks. Clear calls Set again, but by then the block exists, so this loop
  // isn't re-entered.
  while (blocks.size() <= place / BLOCK) {
    blocks.emplace_back();
    const uint32_t first = uint32_t(blocks.size() - 1) * BLOCK;
    for (uint32_t i = 0; i < BLOCK; i++) Clear(first + i);
  }
  Block& block = blocks[place / BLOCK];
  const uint32_t i = place % BLOCK;
  block.x[i] = circle.center.x;
  block.y[i] = circle.center.y;
  block.radius[i] = circle.radius;
}

void CircleList::Clear(uint32_t place) { Set(place, EMPTY); }
