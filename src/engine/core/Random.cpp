/*
 * Turns a seed into repeatable numbers. Three generators live in one static holder, which is
 * seeded by the clock at first use; SeedAll restarts them from three neighbouring seeds. Next
 * advances a generator's own two words of state, and Value and both Ranges draw from it.
 */
#include "engine/core/Random.h"

#include <chrono>

// The numbers come from the generator xoroshiro128++. SplitMix64 makes its first state from a seed.
namespace {
uint64_t SplitMix(uint64_t& seed) {
  seed += 0x9e3779b97f4a7c15u;
  uint64_t mixed = seed;
  mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9u;
  mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111ebu;
  return mixed ^ (mixed >> 31);
}

uint64_t RotateLeft(uint64_t x, int bits) { return (x << bits) | (x >> (64 - bits)); }

struct RandomSources {
  Random engine, game, session;

  RandomSources() { Seed(uint64_t(std::chrono::system_clock::now().time_since_epoch().count())); }
  void Seed(uint64_t seed) {
    engine.Seed(seed);
    game.Seed(seed + 1);
    session.Seed(seed + 2);
  }
};
RandomSources& Sources() {
  static RandomSources sources;
  return sources;
}
}  // namespace

// SplitMix advances the local seed, so the two words differ and can't both be zero, a state that
// Next could never leave.
void Random::Seed(uint64_t seed) {
  state[0] = SplitMix(seed);
  state[1] = SplitMix(seed);
}

uint32_t Random::Next() {
  uint64_t a = state[0], b = state[1];
  uint64_t result = RotateLeft(a + b, 17) + a;
  b ^= a;
  state[0] = RotateLeft(a, 49) ^ b ^ (b << 21);
  state[1] = RotateLeft(b, 28);
  return uint32_t(result >> 32);
}

// A float holds 24 bits exactly.
float Random::Value() { return float(Next() >> 8) / float((1u << 24) - 1); }

int Random::Range(int min, int max) {
  if (max < min) std::swap(min, max);
  // Widened first, since max - min may overflow an int.
  const uint64_t span = uint64_t(int64_t(max) - min);
  // Equal ends use up no number.
  if (span == 0) return min;
  // Scales the draw to less than span: 0x80000000 with a span of 6 gives 3.
  const uint64_t part = (uint64_t(Next()) * span) >> 32;
  return int(min + int64_t(part));
}

float Random::Range(float min, float max) {
  float value = min + (max - min) * (float(Next() >> 8) / float(1u << 24));
  return value == max ? min : value;  // the sum may round up to the excluded end
}

Random& Random::Engine() { return Sources().engine; }
Random& Random::Game() { return Sources().game; }
Random& Random::Session() { return Sources().session; }
void Random::SeedAll(uint64_t seed) { Sources().Seed(seed); }
