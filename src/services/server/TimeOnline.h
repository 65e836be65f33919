// TimeOnline.h: the clock of everything that is timed for the player. It follows the server as soon as the server has told
// its time, so a change of the device's clock moves nothing.
//
// Two more clocks show the player's own time. They may be hours apart, so never compare a time of one with a time of the
// other:
//   WallClock  for dates: which day it is, and when the next one begins. It shows what a clock in the player's home does, so it
//              leaps an hour ahead in spring. The home is where this device first started the game, and a journey doesn't move it.
//              Only if the device tells no time zone but UTC, the player's country decides.
//   Stopwatch  for lengths: until when something lasts that has begun. It goes by evenly, without summer time.
#pragma once
#include "engine/core/DateTime.h"

// All times are in seconds since 1970, and in UTC if nothing else is said.
namespace TimeOnline {
int64_t Now();
int64_t WallClock(int64_t utc = Now());
int64_t UtcAt(int64_t wallClock);  // the moment at which the wall clock shows this
int64_t Stopwatch(int64_t utc = Now());
bool IsServerTimeReady();

// ---- The same as dates
DateTime DateUtcNow();
DateTime DateLocalNow();       // in the device's time zone
DateTime DateTimeZoneNow();    // by the wall clock
DateTime DateTimeZoneToday();  // the wall clock's last midnight
int Today();                   // the number of the wall clock's day, for what comes once a day

// ---- Conversions. They ignore time zones, except where a date is called local.
int64_t DateToSeconds(DateTime date);
int DateToDates(DateTime date);  // the number of the day; days before 1970 are rounded towards it
DateTime FromTimeStamp(int64_t value, bool isLocal = false);
int64_t ToTimeStamp(DateTime local);

// ---- Setting the clocks
void UpdateServerTime(int64_t time);  // 0: forgets it, as for a restart
void UpdateTimeZone(const std::string& countryCode);
// Notes how far this progress's stopwatch is from UTC. That happens once, and comes along to the player's other devices.
// Games from before 30 December 2026 had one clock for dates and lengths, which went by the country. The stopwatch begins as
// far from UTC as that one, so that all that was begun with it ends when it should.
void BeginStopwatch(const std::string& countryCode);
void RegisterSaveData();
void SetCheatHour(float addHour);  // Puts the clock ahead, for developers. OnlineManager saves it.
}  // namespace TimeOnline

// The device's own clock.
namespace TimeLocal {
inline int64_t Now() { return DateTime::UnixNow(); }
inline DateTime DateUtcNow() { return DateTime::UtcNow(); }
inline DateTime DateLocalNow() { return DateTime::Now(); }
}  // namespace TimeLocal
