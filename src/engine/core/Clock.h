// Clock.h: frame time. Everything that measures time asks here, so that tests can set and step it.
#pragma once

namespace Clock {
// Length of this frame and time since the start, at the pace of TimeScale. Time stands still at scale 0.
float DeltaTime();
double Time();
// The same by the wall clock. After a stall both go on from where they were: movements must not jump.
float RealDeltaTime();
double RealTime();
// Seconds since the start with every stall and all time in the background, whatever happens to the device's clock. For
// whatever must be right by the hour: the server's time, how long the player was away, the age of a cache.
double SinceStart();
double Slept();  // for so many seconds the device itself has been asleep since it was started

float TimeScale();
void SetTimeScale(float scale);
constexpr double TOLERANCE = 1e-6;  // of sums of frame times

// Starts the next frame: by the wall clock, or with a given length.
void Tick();
void Tick(float seconds);
// For replays: the next frame lasts so long, and doesn't begin earlier by the wall clock.
void SetNextFrame(float seconds);
// For tests and scripted runs: so much time passes in the background.
void Skip(double seconds);
}  // namespace Clock
