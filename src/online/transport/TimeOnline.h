// TimeOnline.h: the clock of everything that is timed for the player. It follows the server once the server has told its
// time, so that a changed device clock moves nothing.
#pragma once
#include "engine/core/DateTime.h"

namespace TimeOnline {
constexpr int64_t allSecondsInADay = 86400;

int64_t Now();                // seconds since 1970, UTC
int64_t NowTimeZoneOffset();  // the same, read as a calendar: the player's own date and time
int UtcOffsetHour();          // of the player's country
int64_t UtcOffsetSecond();
bool IsServerTimeReady();
DateTime DateUtcNow();
DateTime DateLocalNow();  // in the device's zone
DateTime DateTimeZoneNow();  // in the player's zone
DateTime DateTimeZoneToday();  // its midnight
int Today();  // the number of that day: for what comes once a day

// Without a look at zones; what is before 1970 is rounded towards it.
int64_t DateToSeconds(DateTime date);
int DateToDates(DateTime date);
DateTime FromTimeStamp(int64_t value, bool isLocal = false);
int64_t ToTimeStamp(DateTime local);

void UpdateServerTime(int64_t time);
void UpdateTimeZone(const std::string& countryCode);
// Developers look into the future with it; OnlineManager keeps it.
void SetCheatHour(float addHour);
}  // namespace TimeOnline

// The device's own clock.
namespace TimeLocal {
inline int64_t Now() { return DateTime::UnixNow(); }
inline DateTime DateUtcNow() { return DateTime::UtcNow(); }
inline DateTime DateLocalNow() { return DateTime::Now(); }
}  // namespace TimeLocal
