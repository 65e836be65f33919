// Clock.h: frame time. Everything that measures time asks here, so that tests can set and step it.
#pragma once

namespace Clock {
// Length of this frame and time since the start, at the pace of TimeScale. Time stands still at scale 0.
float DeltaTime();
double Time();
// The same by the wall clock.
float RealDeltaTime();
double RealTime();

float TimeScale();
void SetTimeScale(float scale);

// Starts the next frame: by the wall clock, or with a given length.
void Tick();
void Tick(float seconds);
}  // namespace Clock
