#include "engine/core/Random.h"

#include <chrono>

namespace {
// Spreads a small seed over all bits.
uint64_t Mix(uint64_t& seed) {
  seed += 0x9e3779b97f4a7c15u;
  uint64_t z = seed;
  z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9u;
  z = (z ^ (z >> 27)) * 0x94d049bb133111ebu;
  return z ^ (z >> 31);
}

uint64_t Turn(uint64_t x, int by) { return (x << by) | (x >> (64 - by)); }

struct Sources {
  Random engine, game, session;
  Sources() {
    auto now = uint64_t(std::chrono::system_clock::now().time_since_epoch().count());
    Seed(now);
  }
  void Seed(uint64_t seed) {
    engine.Seed(seed);
    game.Seed(seed + 1);
    session.Seed(seed + 2);
  }
};
Sources& All() {
  static Sources sources;
  return sources;
}
}  // namespace

void Random::Seed(uint64_t seed) {
  state[0] = Mix(seed);
  state[1] = Mix(seed);
}

uint32_t Random::Next() {
  uint64_t a = state[0], b = state[1];
  uint64_t result = Turn(a + b, 17) + a;
  b ^= a;
  state[0] = Turn(a, 49) ^ b ^ (b << 21);
  state[1] = Turn(b, 28);
  return uint32_t(result >> 32);
}

float Random::Value() { return float(Next() >> 8) / float((1u << 24) - 1); }

int Random::Range(int min, int max) {
  if (max < min) std::swap(min, max);
  uint64_t span = uint64_t(int64_t(max) - min);
  if (span == 0) return min;
  return int(min + int64_t((uint64_t(Next()) * span) >> 32));
}

float Random::Range(float min, float max) {
  float value = min + (max - min) * (float(Next() >> 8) / float(1u << 24));
  return value == max ? min : value;  // the sum may round up to the excluded end
}

Random& Random::Engine() { return All().engine; }
Random& Random::Game() { return All().game; }
Random& Random::Session() { return All().session; }
void Random::SeedAll(uint64_t seed) { All().Seed(seed); }
