#include "engine/core/Clock.h"

#include <algorithm>
#include <chrono>

namespace {
constexpr float LONGEST_FRAME = 0.1f;  // after a stall the game goes on, it does not jump

float scale = 1;
float delta = 0, realDelta = 0;
double passed = 0, realPassed = 0;
std::chrono::steady_clock::time_point last = std::chrono::steady_clock::now();
}  // namespace

float Clock::DeltaTime() { return delta; }
double Clock::Time() { return passed; }
float Clock::RealDeltaTime() { return realDelta; }
double Clock::RealTime() { return realPassed; }
float Clock::TimeScale() { return scale; }
void Clock::SetTimeScale(float newScale) { scale = std::max(newScale, 0.0f); }

void Clock::Tick() {
  auto now = std::chrono::steady_clock::now();
  float seconds = std::chrono::duration<float>(now - last).count();
  last = now;
  Tick(std::min(seconds, LONGEST_FRAME));
}

void Clock::Tick(float seconds) {
  realDelta = seconds;
  delta = seconds * scale;
  realPassed += seconds;
  passed += delta;
}
