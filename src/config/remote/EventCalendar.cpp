// EventCalendar.cpp: reads the days and times of a weekly event, and plans its windows.
#include "config/remote/EventCalendar.h"

#include <algorithm>

#include "config/remote/SettingsText.h"

static constexpr float LONGEST_HOURS = 24 * 365;
static constexpr double SECONDS_IN_HOUR = 3600;
static constexpr int DAYS_IN_WEEK = 7;

EventDateTimeInfo::EventDateTimeInfo(DateTime start, float hours, float pause)
    : startDate(start),
      endDate(start.AddSeconds(hours * SECONDS_IN_HOUR)),
      newDate(endDate.AddSeconds(pause * SECONDS_IN_HOUR)),
      week(start.IsoWeek()) {}

void EventCalendar::TakeText(const SettingsText& text) {
  for (size_t i = 0; i < text.Count(); i++) {
    float value = 0;
    if (text[i] == "day") {
      dayStart.clear();
      int day = 0;
      for (size_t at = i + 1; text.Take(at, day) && day >= 1 && day <= DAYS_IN_WEEK; at++) dayStart.push_back(day - 1);
    } else if (text[i] == "time" && text.Take(i + 1, value) && value > 0 && value <= LONGEST_HOURS) {
      hours = value;
    } else if (text[i] == "break" && text.Take(i + 1, value) && value >= 0 && value <= LONGEST_HOURS) {
      pause = value;
    }
  }
  Plan();
}

// The next such weekday from this date on, or the last one before it if `step` is -1.
static DateTime OnWeekday(DateTime date, int weekday, int step) {
  while (date.Weekday() != weekday) date = date.AddDays(step);
  return date;
}

void EventCalendar::Plan() {
  windows.clear();
  if (dayStart.empty()) return;
  std::vector<int> remaining = dayStart;
  Open(OnWeekday(DateTime::Now().Date(), remaining.front(), -1), remaining);
  while (!remaining.empty()) {
    DateTime start = windows.back().newDate;
    if (std::ranges::count(remaining, start.Weekday()) == 0) start = OnWeekday(start, remaining.front(), 1);
    Open(start, remaining);
  }
}

// Adds a window, and takes the days that it covers out of `remaining`. Those are the days from its start
// up to the one on which it ends, which doesn't count. The first day always counts, even if the window
// ends on it: otherwise Plan would never come to an end.
void EventCalendar::Open(DateTime start, std::vector<int>& remaining) {
  EventDateTimeInfo window(start, hours, pause);
  for (const EventDateTimeInfo& other : windows)
    if (other.week == window.week) window.offsetIndex = std::max(window.offsetIndex, other.offsetIndex + 1);
  windows.push_back(window);

  const int firstDay = start.Weekday(), lastDay = window.endDate.Weekday();
  std::erase(remaining, firstDay);
  if (lastDay == firstDay) return;
  for (int day = (firstDay + 1) % DAYS_IN_WEEK; day != lastDay; day = (day + 1) % DAYS_IN_WEEK) std::erase(remaining, day);
}

const EventDateTimeInfo* EventCalendar::Current() const {
  DateTime now = DateTime::Now();
  for (const EventDateTimeInfo& window : windows)
    if (window.startDate <= now && now <= window.endDate) return &window;
  return nullptr;
}
