#include "engine/core/Clock.h"

#include <time.h>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {
constexpr float LONGEST_FRAME = 0.1f;  // after a stall the game goes on, it does not jump

double Read(clockid_t clock) {
  timespec now{};
  ::clock_gettime(clock, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

// Goes on while the device sleeps.
double WallClock() { return Read(CLOCK_BOOTTIME); }

float scale = 1;
float delta = 0, realDelta = 0;
double passed = 0, realPassed = 0, sinceStart = 0;
double last = WallClock();
float given = -1;  // of the next frame; none below 0

void WaitUntil(double time) {
  double left = time - WallClock();
  if (left <= 0) return;
  timespec pause{time_t(left), long((left - std::floor(left)) * 1e9)};
  ::nanosleep(&pause, nullptr);
}
}  // namespace

float Clock::DeltaTime() { return delta; }
double Clock::Time() { return passed; }
float Clock::RealDeltaTime() { return realDelta; }
double Clock::RealTime() { return realPassed; }
double Clock::SinceStart() { return sinceStart; }
double Clock::Slept() { return Read(CLOCK_BOOTTIME) - Read(CLOCK_MONOTONIC); }
float Clock::TimeScale() { return scale; }
void Clock::SetTimeScale(float newScale) { scale = std::max(newScale, 0.0f); }

void Clock::SetNextFrame(float seconds) { given = seconds; }

void Clock::Tick() {
  if (given >= 0) WaitUntil(last + given);
  double now = WallClock(), seconds = now - last;
  last = now;
  float frame = given >= 0 ? given : std::min(float(seconds), LONGEST_FRAME);
  Skip(seconds - double(frame));
  Tick(frame);
}

void Clock::Tick(float seconds) {
  if (given >= 0) seconds = std::exchange(given, -1.0f);
  realDelta = seconds;
  delta = seconds * scale;
  realPassed += seconds;
  sinceStart += seconds;
  passed += delta;
}

void Clock::Skip(double seconds) { sinceStart += seconds; }
