// CalendarManager.h: the days of a month by the player's calendar, for screens that show one.
#pragma once
#include <string>
#include <vector>

#include "engine/core/DateTime.h"

namespace CalendarManager {
int curYear();
int curMonth();
int curDay();

// In order; `dayOfWeek` 0 is Sunday.
std::vector<DateTime> GetDaysInMonth(int year, int month);
std::vector<DateTime> GetSundaysToSaturdaysInMonth(int year, int month, int dayOfWeek);
// All Sundays, then all Mondays and so on.
std::vector<DateTime> GetAllDaysInMonthByDayOfWeek(int year, int month);

std::string GetDayOfWeekName(int dayOfWeek);  // "Monday"; Sunday for all that is no other day
std::string GetMonthOfYearName(int month);    // "january"; "" when there is no such month
inline bool IsSunday(DateTime date) { return date.Weekday() == 0; }
}  // namespace CalendarManager
