// CalendarManager.h: the days of a month and their names, for screens that show a calendar. Today is the day in the player's
// home.
#pragma once
#include <string>
#include <vector>

#include "engine/core/DateTime.h"

namespace CalendarManager {
int curYear();
int curMonth();
int curDay();

// The days of a month in order, all or those of one weekday. `dayOfWeek`: 0 is Sunday.
std::vector<DateTime> GetDaysInMonth(int year, int month);
std::vector<DateTime> GetSundaysToSaturdaysInMonth(int year, int month, int dayOfWeek);
// All Sundays, then all Mondays and so on.
std::vector<DateTime> GetAllDaysInMonthByDayOfWeek(int year, int month);

std::string GetDayOfWeekName(int dayOfWeek);  // 1 is "Monday"; "Sunday" for all numbers outside of 1 to 6
std::string GetMonthOfYearName(int month);    // "january"; "" when there is no such month
inline bool IsSunday(DateTime date) { return date.Weekday() == 0; }
}  // namespace CalendarManager
