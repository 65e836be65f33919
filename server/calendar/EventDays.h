// EventDays.h: works out when an event is on, from its days as designers write them into the calendar.
//
//   "days": "5/23@9"              five days on, 23 days off, and the first time on day 9
//   "yearly": "12-29/01-05"       each year, both days included
//   "always": true
//
//   EventDays days(line);
//   std::vector<Window> next = days.WindowsFrom(now);
#pragma once
#include <cstdint>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <vector>

namespace home {

// One time that an event is on.
struct Window {
  int64_t from, to;     // the first and the last second
  std::string id = "";  // by which games know it; the calendar gives it
  bool IsEndless() const { return to == INT64_MAX; }
  bool Holds(int64_t time) const { return from <= time && time <= to; }
  bool Meets(const Window& other) const { return from <= other.to && other.from <= to; }
};

class EventDays {
 public:
  // Throws a Mistake if the days of a calendar's line can't be read.
  explicit EventDays(const nlohmann::json& line);

  // An event lasts until midnight of the player's own clock, so a window may still be on for somebody when it is over here.
  // Gives those windows that aren't over for everybody: the one that is on, the next one, and all others that begin before
  // `ahead`.
  std::vector<Window> WindowsFrom(int64_t now, int64_t ahead = 0) const;
  // The last window that is over for everybody.
  std::optional<Window> LastBefore(int64_t now) const;

 private:
  // Each window has a number: the year in which it begins, if the event comes once a year. Otherwise the first window has
  // the number 0, the next one 1 and so on.
  Window At(int64_t number) const;
  int64_t NumberAfter(int64_t now) const;  // of the first window that isn't over for everybody

  enum class eRhythm { Always, Yearly, Again };
  eRhythm rhythm = eRhythm::Always;
  std::string firstDay, lastDay;  // of Yearly, as "12-29"
  // Of Again: how long the event is on, the time from one beginning to the next, and its first beginning.
  int64_t length = 0, period = 0, start = 0;
};

}  // namespace home
