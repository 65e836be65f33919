/*
 * Converts Unix seconds to UTC calendar parts and text, and dates back to seconds, through static
 * helpers that leave the local time zone out.
 */
#include "Dates.h"

#include <ctime>

namespace home {

static tm PartsOf(int64_t time) {
  time_t seconds = time;
  tm parts{};
  ::gmtime_r(&seconds, &parts);
  return parts;
}

static std::string Written(int64_t time, const char* format) {
  char text[40];
  tm parts = PartsOf(time);
  return {text, ::strftime(text, sizeof text, format, &parts)};
}

static int64_t FirstSecondOf(int year, int month, int day) {
  tm date{};
  date.tm_year = year - 1900;
  date.tm_mon = month - 1;  // timegm also takes months that lie before or after the year
  date.tm_mday = day;
  return ::timegm(&date);
}

std::string DateId(int64_t time) { return Written(time, "%Y%m%d"); }
std::string DateText(int64_t time) { return Written(time, "%Y-%m-%d"); }
std::string DateAndTime(int64_t time) { return Written(time, "%Y-%m-%d %H:%M:%S"); }

int YearOf(int64_t time) { return PartsOf(time).tm_year + 1900; }

int64_t StartOfDay(int year, const std::string& monthDay) {
  // Month and day need two digits each: "12-29" gives 12 and 29. Where no number stands, stoi
  // throws.
  return FirstSecondOf(year, std::stoi(monthDay.substr(0, 2)), std::stoi(monthDay.substr(3, 2)));
}

// tm_mon counts from 0, hence the 1. One month after December is 11 + 1 + 1 = 13, which becomes
// January of the next year.
int64_t MonthStart(int64_t time, int later) { return FirstSecondOf(YearOf(time), PartsOf(time).tm_mon + 1 + later, 1); }

std::string MonthOf(int64_t time, int later) { return Written(MonthStart(time, later), "%Y-%m"); }

}  // namespace home
