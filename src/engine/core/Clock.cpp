#include "engine/core/Clock.h"

#include <time.h>

#include <algorithm>
#include <cmath>
#include <optional>

namespace {
// After a stall the game goes on from where it was: no frame is longer than this, in seconds.
constexpr float LONGEST_FRAME = 0.1f;

double ReadSystemClock(clockid_t clock) {
  timespec now{};
  ::clock_gettime(clock, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

// Seconds since the device was switched on, including those in which it slept.
double SecondsSinceBoot() { return ReadSystemClock(CLOCK_BOOTTIME); }

void WaitUntil(double secondsSinceBoot) {
  const double wait = secondsSinceBoot - SecondsSinceBoot();
  if (wait <= 0) return;
  const timespec pause{time_t(wait), long((wait - std::floor(wait)) * 1e9)};
  ::nanosleep(&pause, nullptr);
}

float timeScale = 1;
float deltaTime = 0, realDeltaTime = 0;
double gameTime = 0, realTime = 0, sinceStart = 0;
double lastTick = SecondsSinceBoot();
std::optional<float> nextFrame;  // its length, if a replay has set it
}  // namespace

double Clock::Time() { return gameTime; }
float Clock::DeltaTime() { return deltaTime; }
double Clock::RealTime() { return realTime; }
float Clock::RealDeltaTime() { return realDeltaTime; }
double Clock::SinceStart() { return sinceStart; }
double Clock::Slept() { return SecondsSinceBoot() - ReadSystemClock(CLOCK_MONOTONIC); }

float Clock::TimeScale() { return timeScale; }
void Clock::SetTimeScale(float scale) { timeScale = std::max(scale, 0.0f); }

void Clock::Tick() {
  if (nextFrame) WaitUntil(lastTick + *nextFrame);
  const double now = SecondsSinceBoot();
  const double passed = now - lastTick;
  lastTick = now;
  const float frame = nextFrame ? *nextFrame : std::min(float(passed), LONGEST_FRAME);
  Skip(passed - double(frame));  // what the frame leaves out counts for SinceStart all the same
  Tick(frame);
}

void Clock::Tick(float seconds) {
  const float frame = nextFrame.value_or(seconds);
  nextFrame.reset();
  realDeltaTime = frame;
  deltaTime = frame * timeScale;
  realTime += frame;
  sinceStart += frame;
  gameTime += deltaTime;
}

void Clock::SetNextFrame(float seconds) { nextFrame = seconds; }
void Clock::Skip(double seconds) { sinceStart += seconds; }
