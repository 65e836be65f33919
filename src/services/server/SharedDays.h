// SharedDays.h: counts the days that have passed, and how long it is until the next one.
#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

namespace SharedHelper {
// True if at least `valueDayPassed` days have begun since `lastTime`. Then it calls `callback` and sets `lastTime` to now. A
// `lastTime` of -1 begins now. With `isOnline` the days begin at midnight in the player's home (TimeOnline::WallClock), else
// at midnight UTC by the device.
bool CheckPassedDays(int64_t& lastTime, int valueDayPassed, bool isOnline, const Action<>& callback = {});
// `outputCounter` gets the number of these days; 0 if there are too few.
bool CheckPassedDays(int64_t& lastTime, int& outputCounter, int valueDayPassed, bool isOnline, const Action<>& callback = {});

// The next midnight, of the device's time zone (`isLocal`) or of the player's home. Gives the seconds until then; with
// `isAllDay` the time itself, in UTC for the device's zone, and as the wall clock shows it for the player's home.
int64_t TimeToday(bool isLocal, bool isAllDay);

// Sets the next midnight. `useTimeZone`: by the online clock, in the player's home or (`isLocal`) in UTC. Else by the
// device's clock, in UTC or (`isLocal`) in its time zone.
void StartCountDownTimer(DateTime& nextDayStartTime, bool useTimeZone, bool isLocal);
void StartCountDownTimer(int64_t& nextDayStartTime, bool useTimeZone, bool isLocal);
// Called again and again for a count-down to midnight in the player's home. Tells `onTick` the seconds that are left. At the
// end it calls `onDayEnd`, and goes on with the next day.
void UpdateTimer(DateTime& nextDayStartTime, const Action<double>& onTick, const Action<>& onDayEnd = {});
}  // namespace SharedHelper
