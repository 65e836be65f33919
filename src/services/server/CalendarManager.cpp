/*
 * Builds lists of days by stepping through DateTime values, and turns numbers into English names.
 * The lists build on one another: the one grouped by weekday filters the month seven times, and
 * each filter starts from the whole month. Nothing is stored, and each question about today asks
 * TimeOnline anew.
 */
#include "services/server/CalendarManager.h"

#include "services/server/TimeOnline.h"

int CalendarManager::curYear() { return TimeOnline::DateTimeZoneNow().Year(); }
int CalendarManager::curMonth() { return TimeOnline::DateTimeZoneNow().Month(); }
int CalendarManager::curDay() { return TimeOnline::DateTimeZoneNow().Day(); }

std::vector<DateTime> CalendarManager::GetDaysInMonth(int year, int month) {
  std::vector<DateTime> days;
  // Stepping until the month changes leaves its length and leap years to DateTime: February 2024
  // yields 29 days.
  for (DateTime day(year, month, 1); day.Month() == month; day = day.AddDays(1)) days.push_back(day);
  return days;
}

std::vector<DateTime> CalendarManager::GetSundaysToSaturdaysInMonth(int year, int month, int dayOfWeek) {
  std::vector<DateTime> days = GetDaysInMonth(year, month);
  std::erase_if(days, [&](DateTime day) { return day.Weekday() != dayOfWeek; });
  return days;
}

// If the 1st is a Wednesday, the list begins with the 5th, 12th, 19th and 26th, the Sundays, and
// goes on with the 6th.
std::vector<DateTime> CalendarManager::GetAllDaysInMonthByDayOfWeek(int year, int month) {
  std::vector<DateTime> all;
  for (int weekday = 0; weekday < 7; weekday++)
    for (DateTime day : GetSundaysToSaturdaysInMonth(year, month, weekday)) all.push_back(day);
  return all;
}

std::string CalendarManager::GetDayOfWeekName(int dayOfWeek) {
  static const char* const DAYS[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
  return DAYS[dayOfWeek >= 1 && dayOfWeek <= 6 ? dayOfWeek : 0];
}

std::string CalendarManager::GetMonthOfYearName(int month) {
  static const char* const MONTHS[] = {"january", "february", "march",     "april",   "may",      "june",
                                       "july",    "august",   "september", "october", "november", "december"};
  // Months count from 1 and the array from 0, so 1 gives "january".
  return month >= 1 && month <= 12 ? MONTHS[month - 1] : "";
}
