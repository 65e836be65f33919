// TimeOnline.h: the clock of everything that is timed for the player. It follows the server once the server has told its
// time, so that a changed device clock moves nothing.
#pragma once
#include "engine/core/DateTime.h"

namespace TimeOnline {
int64_t Now();                // seconds since 1970, UTC
int64_t NowTimeZoneOffset();  // the same, read as a calendar: the player's own date and time
DateTime DateUtcNow();
DateTime DateLocalNow();      // in the device's zone
DateTime DateTimeZoneNow();   // in the player's zone

void UpdateServerTime(int64_t time);
}  // namespace TimeOnline
