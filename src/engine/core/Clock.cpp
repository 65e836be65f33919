#include "engine/core/Clock.h"

#include <time.h>

#include <algorithm>

namespace {
constexpr float LONGEST_FRAME = 0.1f;  // after a stall the game goes on, it does not jump

// Goes on while the device sleeps.
double WallClock() {
  timespec now{};
  ::clock_gettime(CLOCK_BOOTTIME, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

float scale = 1;
float delta = 0, realDelta = 0;
double passed = 0, realPassed = 0, sinceStart = 0;
double last = WallClock();
}  // namespace

float Clock::DeltaTime() { return delta; }
double Clock::Time() { return passed; }
float Clock::RealDeltaTime() { return realDelta; }
double Clock::RealTime() { return realPassed; }
double Clock::SinceStart() { return sinceStart; }
float Clock::TimeScale() { return scale; }
void Clock::SetTimeScale(float newScale) { scale = std::max(newScale, 0.0f); }

void Clock::Tick() {
  double now = WallClock(), seconds = now - last;
  last = now;
  float frame = std::min(float(seconds), LONGEST_FRAME);
  Skip(seconds - double(frame));
  Tick(frame);
}

void Clock::Tick(float seconds) {
  realDelta = seconds;
  delta = seconds * scale;
  realPassed += seconds;
  sinceStart += seconds;
  passed += delta;
}

void Clock::Skip(double seconds) { sinceStart += seconds; }
