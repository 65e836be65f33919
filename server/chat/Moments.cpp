/*
 * Turns a time into local hour and weekday, and tests these against a table of named conditions or
 * the fixed hours of night.
 */
#include "chat/Moments.h"

#include <ctime>
#include <map>

namespace home {

static tm LocalTime(int64_t time) {
  time_t seconds = time;
  tm parts{};
  ::localtime_r(&seconds, &parts);
  return parts;
}

// Moments may overlap: 22:00 is both evening and late.
static const std::map<std::string, bool (*)(const tm&)> MOMENTS = {
    {"morning", [](const tm& now) { return now.tm_hour < 10; }},
    {"noon", [](const tm& now) { return now.tm_hour >= 11 && now.tm_hour < 14; }},
    {"evening", [](const tm& now) { return now.tm_hour >= 18; }},
    {"late", [](const tm& now) { return now.tm_hour >= 21; }},
    {"weekend", [](const tm& now) { return now.tm_wday == 0 || now.tm_wday == 6; }},
};

bool IsMoment(const std::string& name) { return MOMENTS.contains(name); }

// An unknown name throws std::out_of_range, so check it with IsMoment first.
bool IsNow(const std::string& moment, int64_t time) { return MOMENTS.at(moment)(LocalTime(time)); }

bool IsNight(int64_t time) {
  const int hour = LocalTime(time).tm_hour;
  // From 23:00 to 6:59.
  return hour < 7 || hour > 22;
}

}  // namespace home
