// DateTimeExtension.h: weeks, by the day that they begin with (0 is Sunday).
#pragma once
#include "engine/core/DateTime.h"

namespace DateTimeExtension {
inline DateTime GetFirstDayOfWeek(DateTime dayInWeek, int firstDay = 0) {
  return dayInWeek.Date().AddDays(-((dayInWeek.Weekday() - firstDay + 7) % 7));
}
// The end of the week: midnight at which the next one begins.
inline DateTime GetLastDayOfWeek(DateTime dayInWeek, int firstDay = 0) { return GetFirstDayOfWeek(dayInWeek, firstDay).AddDays(7); }
}  // namespace DateTimeExtension
