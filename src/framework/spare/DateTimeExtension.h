// DateTimeExtension.h: the beginning and the end of a week. `firstDay` is the weekday with which weeks begin; 0 is Sunday.
#pragma once
#include "engine/core/DateTime.h"

namespace DateTimeExtension {
inline DateTime GetFirstDayOfWeek(DateTime dayInWeek, int firstDay = 0) {
  return dayInWeek.Date().AddDays(-((dayInWeek.Weekday() - firstDay + 7) % 7));
}
// The midnight at which the next week begins.
inline DateTime GetLastDayOfWeek(DateTime dayInWeek, int firstDay = 0) { return GetFirstDayOfWeek(dayInWeek, firstDay).AddDays(7); }
}  // namespace DateTimeExtension
