// SharedDays.h: rules about days that many managers share.
#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

namespace SharedHelper {
// Days turn at midnight of the player's wall clock, or else at midnight UTC by the device's.
// True once so many days have begun since `lastTime`, which then moves to now; -1 starts it now.
bool CheckPassedDays(int64_t& lastTime, int valueDayPassed, bool isOnline, const Action<>& callback = {});
bool CheckPassedDays(int64_t& lastTime, int& outputCounter, int valueDayPassed, bool isOnline, const Action<>& callback = {});
// Seconds until the next midnight, or its time: of the device's zone as UTC, of the player's by his wall clock.
int64_t TimeToday(bool isLocal, bool isAllDay);
// The next midnight; `useTimeZone` by the online clock, `isLocal` in the device's zone (or UTC with the online clock).
void StartCountDownTimer(DateTime& nextDayStartTime, bool useTimeZone, bool isLocal);
void StartCountDownTimer(int64_t& nextDayStartTime, bool useTimeZone, bool isLocal);
// One tick of a count-down to the player's midnight, with the seconds that are left. The next day follows by itself.
void UpdateTimer(DateTime& nextDayStartTime, const Action<double>& onTick, const Action<>& onDayEnd = {});
}  // namespace SharedHelper
