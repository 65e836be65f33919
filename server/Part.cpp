#include "Part.h"

#include "World.h"

namespace home {

Part::Part(World& world) : world(world), database(world.database) {}

int64_t Part::Now() const { return world.Now(); }

// The last steps of the SplitMix64 generator, which spread each bit over all others.
uint32_t Mix(int64_t first, int64_t second) {
  uint64_t mix = uint64_t(first) * 0x9e3779b97f4a7c15 + uint64_t(second) + 1;
  mix = (mix ^ mix >> 30) * 0xbf58476d1ce4e5b9;
  mix = (mix ^ mix >> 27) * 0x94d049bb133111eb;
  return uint32_t(mix >> 32);
}

}  // namespace home
