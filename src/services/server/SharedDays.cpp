// SharedDays.cpp: days begin at midnight of the clock that the caller names.
#include "services/server/SharedDays.h"

#include "services/server/TimeOnline.h"

namespace SharedHelper {

bool CheckPassedDays(int64_t& lastTime, int& outputCounter, int valueDayPassed, bool isOnline, const Action<>& callback) {
  const int64_t now = isOnline ? TimeOnline::WallClock() : DateTime::UnixNow();
  // With this the day count is 0, so a first call returns false if one day or more is asked for.
  if (lastTime == -1) lastTime = now;
  // Midnights count, not spans of 24 hours: from 23:59 to 00:01 is one day. The seconds are the
  // wall clock's or UTC, so a saved `lastTime` must come with the same `isOnline` each time.
  auto dayOf = [](int64_t seconds) { return DateTime(seconds * DateTime::SECOND).DayNumber(); };
  const int64_t days = dayOf(now) - dayOf(lastTime);
  if (days < 0) lastTime = now;  // It was noted while a clock was ahead.
  const bool hasPassed = days >= valueDayPassed;
  outputCounter = hasPassed ? int(days) : 0;
  if (!hasPassed) return false;
  callback();
  lastTime = now;
  return true;
}
bool CheckPassedDays(int64_t& lastTime, int valueDayPassed, bool isOnline, const Action<>& callback) {
  int days = 0;
  return CheckPassedDays(lastTime, days, valueDayPassed, isOnline, callback);
}

int64_t TimeToday(bool isLocal, bool isAllDay) {
  DateTime midnight = (isLocal ? TimeOnline::DateLocalNow() : TimeOnline::DateTimeZoneNow()).Date().AddDays(1);
  if (isAllDay && !isLocal) return midnight.Seconds();
  // Example: at 20:00 UTC, with a home two hours ahead, the wall clock's midnight is 22:00 UTC,
  // and 7200 seconds are left.
  int64_t utc = isLocal ? TimeOnline::ToTimeStamp(midnight) : TimeOnline::UtcAt(midnight.Seconds());
  return isAllDay ? utc : utc - TimeOnline::Now();
}

void StartCountDownTimer(DateTime& nextDayStartTime, bool useTimeZone, bool isLocal) {
  DateTime now;
  if (useTimeZone) now = isLocal ? TimeOnline::DateUtcNow() : TimeOnline::DateTimeZoneNow();
  else now = isLocal ? DateTime::Now() : DateTime::UtcNow();
  nextDayStartTime = now.Date().AddDays(1);
}
void StartCountDownTimer(int64_t& nextDayStartTime, bool useTimeZone, bool isLocal) {
  DateTime midnight;
  StartCountDownTimer(midnight, useTimeZone, isLocal);
  nextDayStartTime = (isLocal ? midnight.ToUtc() : midnight).Seconds();
}

void UpdateTimer(DateTime& nextDayStartTime, const Action<double>& onTick, const Action<>& onDayEnd) {
  const double remainingSeconds = double(TimeOnline::UtcAt(nextDayStartTime.Seconds()) - TimeOnline::Now());
  onTick(remainingSeconds);
  // At 0 the day still runs. It ends at the first call after that, so `onTick` has just got a
  // negative number.
  if (remainingSeconds >= 0) return;
  // Counted from now, so after several missed days `onDayEnd` comes only once.
  StartCountDownTimer(nextDayStartTime, true, false);
  onDayEnd();
}

}  // namespace SharedHelper
