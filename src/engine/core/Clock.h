// Clock.h: how much time has passed. All code that measures time asks here, so that tests can set and step it.
//
// There are three clocks, each in seconds since the game was started:
//
//   Time()         the game's time. It runs faster or slower by TimeScale, and stands still while that is 0.
//   RealTime()     time as the player feels it, for menus and for all that moves whatever the level does.
//   SinceStart()   also counts what the other two leave out: long stalls, time in the background, the device's sleep. It is for
//                  what must be right by the hour: the server's time, how long the player was away, the age of a cache.
//
// All three stay the same during a frame. After a stall the first two go on from where they were, so that nothing jumps.
#pragma once

namespace Clock {
double Time();
float DeltaTime();  // the length of this frame in Time
double RealTime();
float RealDeltaTime();  // the same in RealTime
double SinceStart();
// For how many seconds the device itself has slept since it was switched on.
double Slept();

// 1 is normal, 0 stops the game's time. Less than 0 counts as 0.
float TimeScale();
void SetTimeScale(float scale);
// Sums of frame times are wrong by less than this. A comparison with a planned length allows for it.
constexpr double TOLERANCE = 1e-6;

// Starts the next frame. Its length is measured, or given in seconds.
void Tick();
void Tick(float seconds);
// For replays: the next frame has this length, and doesn't begin earlier than that on the player's clock.
void SetNextFrame(float seconds);
// For tests and scripted runs: lets so much time pass in the background.
void Skip(double seconds);
}  // namespace Clock
