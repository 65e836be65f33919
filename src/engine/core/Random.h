// Random.h: random numbers that can be repeated. The same seed gives the same numbers on every machine.
//
//   if (Random::Session().Value() < 0.3f) …
//   const Color& color = Random::Game().Pick(colors);
//
// A replay or a seeded level plays alike only if all numbers are drawn in the same order. Two rules keep it:
// - The level, the game around it and the engine each have a source of their own, so none of them disturbs the others.
// - Two draws never stand in the arguments of one call, or on both sides of an operator. Compilers differ in the order in which
//   they work these out.
#pragma once
#include <cstdint>
#include <stdexcept>
#include <utility>
#include <vector>

class Random {
 public:
  static Random& Session();  // for all that happens inside a level
  static Random& Game();     // for menus, events and rewards
  static Random& Engine();   // for effects and other things that decide nothing
  // Tests and scripted runs set all three. Otherwise they are seeded by the clock.
  static void SeedAll(uint64_t seed);

  explicit Random(uint64_t seed = 1) { Seed(seed); }
  void Seed(uint64_t seed);

  // Any number of 32 bits.
  uint32_t Next();
  // From 0 to 1, both included.
  float Value();
  // From min up to, but not including, max. If they are equal, this is min. Whole numbers may be given in either order.
  int Range(int min, int max);
  float Range(float min, float max);

  // Throws when the list is empty.
  template <class List>
  auto& Pick(List&& list) {
    if (list.empty()) throw std::out_of_range("nothing to pick from");
    return list[size_t(Range(0, int(list.size())))];
  }
  template <class List>
  void Shuffle(List& list) {
    for (int i = int(list.size()) - 1; i > 0; i--) std::swap(list[size_t(i)], list[size_t(Range(0, i + 1))]);
  }

 private:
  uint64_t state[2];
};
