#include "config/remote/EventCalendar.h"

#include <algorithm>

#include "config/remote/SettingsText.h"

static constexpr float LONGEST = 24 * 365;  // hours

EventDateTimeInfo::EventDateTimeInfo(DateTime start, float hours, float pause)
    : startDate(start),
      endDate(start.AddSeconds(hours * 3600.0)),
      newDate(endDate.AddSeconds(pause * 3600.0)),
      week(start.IsoWeek()) {}

void EventCalendar::TakeText(const SettingsText& text) {
  for (size_t i = 0; i < text.Count(); i++) {
    float value = 0;
    if (text[i] == "day") {
      dayStart.clear();
      for (int day = 0, at = int(i) + 1; text.Take(size_t(at), day) && day >= 1 && day <= 7; at++) dayStart.push_back(day - 1);
    } else if (text[i] == "time" && text.Take(i + 1, value) && value > 0 && value <= LONGEST) {
      hours = value;
    } else if (text[i] == "break" && text.Take(i + 1, value) && value >= 0 && value <= LONGEST) {
      pause = value;
    }
  }
  Plan();
}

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

// Takes the days that it covers out of those that remain: from its first one up to, but not including, its last. The first
// one counts in any case, also when it is over on the same day, so that the plan comes to an end.
void EventCalendar::Open(DateTime start, std::vector<int>& remaining) {
  EventDateTimeInfo window(start, hours, pause);
  for (const EventDateTimeInfo& other : windows)
    if (other.week == window.week) window.offsetIndex = std::max(window.offsetIndex, other.offsetIndex + 1);
  windows.push_back(window);

  int day = start.Weekday(), last = window.endDate.Weekday();
  do {
    std::erase(remaining, day);
    day = (day + 1) % 7;
  } while (last != start.Weekday() && day != last);
}

const EventDateTimeInfo* EventCalendar::Current() const {
  DateTime now = DateTime::Now();
  for (const EventDateTimeInfo& window : windows)
    if (window.startDate <= now && now <= window.endDate) return &window;
  return nullptr;
}
