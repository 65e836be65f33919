// Dates.h: the days, weeks and months of Unix times, all in UTC. The seasons of the rankings are months.
#pragma once
#include <cstdint>
#include <string>

#include "engine/core/DateTime.h"

namespace home {

// Times are Unix seconds, and so are lengths of time.
constexpr int64_t DAY = DateTime::SECONDS_PER_DAY, WEEK = 7 * DAY;
constexpr int64_t FIRST_MONDAY = 1704067200;  // 2024-01-01: weeks and the calendar count from here

// ---- Days

std::string DateId(int64_t time);       // "20261228"
std::string DateText(int64_t time);     // "2026-12-28"
std::string DateAndTime(int64_t time);  // "2026-12-28 17:30:00"
int YearOf(int64_t time);
int64_t StartOfDay(int year, const std::string& monthDay);  // the first second of a day such as "12-29"

// ---- Weeks, which begin on Monday

inline int64_t WeekOf(int64_t time) { return (time - FIRST_MONDAY) / WEEK; }  // its number
inline int64_t MondayOf(int64_t time) { return FIRST_MONDAY + WeekOf(time) * WEEK; }  // its first second

// ---- The month in which a time lies, or the one that comes so many months later

int64_t MonthStart(int64_t time, int later = 0);   // its first second
std::string MonthOf(int64_t time, int later = 0);  // "2026-12"

}  // namespace home
