// EventCalendar.h: plans an event that opens every week, and says whether it is open now. One opening is called a window.
//
// A text from the server sets it: "day;7;1;2;3;time;96;break;0" means that the event may be open on Saturday, Sunday, Monday
// and Tuesday, that a window lasts for 96 hours, and that the next one may follow at once. So one window, from Saturday on,
// covers all four days. Days are 1 (Sunday) to 7 in the text, but 0 to 6 in the code.
#pragma once
#include "engine/core/DateTime.h"
#include "engine/types/Fields.h"

// One window.
struct EventDateTimeInfo {
  DateTime startDate, endDate;
  DateTime newDate;     // when the next window may open
  int week = 0;         // of the year
  int offsetIndex = 0;  // its place among the windows of its week, from 0

  EventDateTimeInfo(DateTime start, float hours, float pause);  // `pause` is in hours, too.
  // A running number for all windows of a year, if each week has `amountEventPerWeek`.
  int GetIndexEvent(int amountEventPerWeek) const { return offsetIndex + amountEventPerWeek * week; }
};

class EventCalendar {
 public:
  EventCalendar(std::vector<int> dayStart, float hours) : dayStart(std::move(dayStart)), hours(hours) {}

  void TakeText(const class SettingsText& text);
  // Plans the windows of this week anew, by the device's clock.
  void Plan();
  const std::vector<EventDateTimeInfo>& Windows() const { return windows; }
  // The window that is open now, or null.
  const EventDateTimeInfo* Current() const;

 private:
  void Open(DateTime start, std::vector<int>& remaining);

  std::vector<int> dayStart;  // the days that windows have to cover. The first window opens on the first of them.
  float hours;                // the length of a window
  float pause = 0;            // the hours between two windows
  std::vector<EventDateTimeInfo> windows;
};
