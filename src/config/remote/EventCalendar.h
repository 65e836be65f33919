// EventCalendar.h: an event that comes every week: on which days it opens, how long it lasts, and when it is open.
//
// Its settings text: "day;7;1;2;3;time;96;break;0" opens on Saturday for 96 hours and covers the other days on the way.
// Days are 1 (Sunday) to 7 in the text, and 0 to 6 in the code.
#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"

struct EventDateTimeInfo {
  DateTime startDate, endDate;
  DateTime newDate;     // the next one may open
  int week = 0;         // of the year
  int offsetIndex = 0;  // which one of its week

  EventDateTimeInfo(DateTime start, float hours, float pause);
  // A running number, when every week has so many.
  int GetIndexEvent(int amountEventPerWeek) const { return offsetIndex + amountEventPerWeek * week; }
};

class EventCalendar {
 public:
  EventCalendar(std::vector<int> dayStart, float hours) : dayStart(std::move(dayStart)), hours(hours) {}

  void TakeText(const class SettingsText& text);
  // Plans this week anew; times are those of the device's owner.
  void Plan();
  const std::vector<EventDateTimeInfo>& Windows() const { return windows; }
  // The one that is open, or none.
  const EventDateTimeInfo* Current() const;

 private:
  void Open(DateTime start, std::vector<int>& remaining);

  std::vector<int> dayStart;  // the week is planned from the first one
  float hours;
  float pause = 0;            // hours after each
  std::vector<EventDateTimeInfo> windows;
};
