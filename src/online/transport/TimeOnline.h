// TimeOnline.h: the clock of everything that is timed for the player. It follows the server once the server has told its
// time, so that a changed device clock moves nothing.
//
// Two more clocks tell the player's own time. They may be hours apart, so never compare a time of one with one of the other:
//   WallClock is for dates: which day it is, and when the next one begins. It shows what a clock in his home does, so in a night of
//     spring it leaps an hour ahead. His home is where the device first started the game, and a journey doesn't move it. Only a
//     device that tells no zone but UTC goes by his country.
//   Stopwatch is for lengths: until when something lasts that has begun. It goes by evenly, whatever summer time does.
#pragma once
#include "engine/core/DateTime.h"

namespace TimeOnline {
constexpr int64_t allSecondsInADay = 86400;

int64_t Now();  // seconds since 1970, UTC
int64_t WallClock(int64_t utc = Now());
int64_t UtcAt(int64_t wallClock);  // when it shows that
int64_t Stopwatch(int64_t utc = Now());
bool IsServerTimeReady();
DateTime DateUtcNow();
DateTime DateLocalNow();  // in the device's zone
DateTime DateTimeZoneNow();  // by the wall clock
DateTime DateTimeZoneToday();  // its midnight
int Today();  // the number of that day: for what comes once a day

// Without a look at zones; what is before 1970 is rounded towards it.
int64_t DateToSeconds(DateTime date);
int DateToDates(DateTime date);
DateTime FromTimeStamp(int64_t value, bool isLocal = false);
int64_t ToTimeStamp(DateTime local);

void UpdateServerTime(int64_t time);
void UpdateTimeZone(const std::string& countryCode);
// Each progress notes once how far its stopwatch is from UTC, and takes that to his other devices. It is as far as the clock of older
// games was, which had one for dates and lengths, by his country: what was begun with them ends when it should.
void BeginStopwatch(const std::string& countryCode);
void RegisterSaveData();
// Developers look into the future with it; OnlineManager keeps it.
void SetCheatHour(float addHour);
}  // namespace TimeOnline

// The device's own clock.
namespace TimeLocal {
inline int64_t Now() { return DateTime::UnixNow(); }
inline DateTime DateUtcNow() { return DateTime::UtcNow(); }
inline DateTime DateLocalNow() { return DateTime::Now(); }
}  // namespace TimeLocal
