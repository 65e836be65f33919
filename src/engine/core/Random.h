// Random.h: seedable sources of chance that give the same numbers on every machine. The order of draws decides a seeded
// level, so the session, the game and the engine each have a source of their own. And two draws never stand among the arguments of one
// call, nor on both sides of an operator: there each compiler has an order of its own.
#pragma once
#include <cstdint>
#include <stdexcept>
#include <utility>
#include <vector>

class Random {
 public:
  explicit Random(uint64_t seed = 1) { Seed(seed); }
  void Seed(uint64_t seed);
  uint32_t Next();

  float Value();  // 0 to 1, both included
  // From min up to but not including max; reversed bounds are swapped, equal ones give min.
  int Range(int min, int max);
  float Range(float min, float max);  // bounds are not swapped

  template <class List>
  auto& Pick(List&& list) {
    if (list.empty()) throw std::out_of_range("nothing to pick from");
    return list[size_t(Range(0, int(list.size())))];
  }
  template <class List>
  void Shuffle(List& list) {
    for (int i = int(list.size()) - 1; i > 0; i--) std::swap(list[size_t(i)], list[size_t(Range(0, i + 1))]);
  }

  static Random& Engine();  // helpers of lists, effects
  static Random& Game();  // menus, events, rewards
  static Random& Session();  // everything inside a level
  // All three, as tests and scripted runs do; else they start from the clock.
  static void SeedAll(uint64_t seed);

 private:
  uint64_t state[2];
};
