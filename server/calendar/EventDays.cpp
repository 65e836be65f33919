#include "calendar/EventDays.h"

#include <algorithm>
#include <cstdio>

#include "Dates.h"
#include "edited/Slips.h"

namespace home {

using json = nlohmann::json;

static constexpr int64_t FARTHEST_ZONE = 14 * 3600;  // seconds; no clock is farther away from UTC

// Whether this is a span of days that exist, such as "12-29/01-05". The 29th of February counts as one.
static bool IsSpan(const std::string& days) {
  static constexpr int DAYS_OF_MONTH[] = {31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
  constexpr int LENGTH = 11;  // two digits everywhere
  int months[2] = {}, dates[2] = {}, end = 0;
  const int count = std::sscanf(days.c_str(), "%2d-%2d/%2d-%2d%n", &months[0], &dates[0], &months[1], &dates[1], &end);
  if (count != 4 || end != LENGTH || days.size() != LENGTH) return false;
  for (int i : {0, 1})
    if (months[i] < 1 || months[i] > 12 || dates[i] < 1 || dates[i] > DAYS_OF_MONTH[months[i] - 1]) return false;
  return true;
}

EventDays::EventDays(const json& line) {
  if (line.value("always", false)) return;
  if (line.contains("yearly")) {
    const std::string days = line["yearly"];
    Expect(IsSpan(days), "yearly is \"" + days + "\"; month and day, as \"12-29/01-05\"");
    rhythm = eRhythm::Yearly;
    firstDay = days.substr(0, 5);
    lastDay = days.substr(6, 5);
    return;
  }
  int on = 0, off = 0, first = 0, end = 0;
  const std::string days = line.value("days", "");
  const int count = std::sscanf(days.c_str(), "%5d/%5d@%5d%n", &on, &off, &first, &end);
  Expect(count == 3 && size_t(end) == days.size() && on >= 1 && off >= 0 && first >= 0,
         "days is \"" + days + "\"; five days on, 23 off, the first time on day 9 are \"5/23@9\"");
  rhythm = eRhythm::Again;
  length = on * DAY;
  period = length + off * DAY;
  start = FIRST_MONDAY + first * DAY;
}

Window EventDays::At(int64_t number) const {
  if (rhythm == eRhythm::Always) return {0, INT64_MAX};
  if (rhythm == eRhythm::Again) return {start + number * period, start + number * period + length - 1};
  const int year = int(number);
  const bool endsNextYear = lastDay < firstDay;
  return {StartOfDay(year, firstDay), StartOfDay(endsNextYear ? year + 1 : year, lastDay) + DAY - 1};
}

int64_t EventDays::NumberAfter(int64_t now) const {
  // Begin with a window that is surely no later than the one that is sought.
  int64_t number = rhythm == eRhythm::Yearly ? YearOf(now) - 1 : std::max<int64_t>(0, (now - FARTHEST_ZONE - start) / period);
  while (At(number).to + FARTHEST_ZONE <= now) number++;
  return number;
}

std::vector<Window> EventDays::WindowsFrom(int64_t now, int64_t ahead) const {
  if (rhythm == eRhythm::Always) return {At(0)};
  std::vector<Window> windows;
  for (int64_t number = NumberAfter(now);; number++) {
    const Window window = At(number);
    // The first one may be over here, and only still be on for somebody else. Then there are three.
    const size_t needed = !windows.empty() && windows[0].to < now ? 3 : 2;
    if (windows.size() >= needed && window.from >= ahead) return windows;
    windows.push_back(window);
  }
}

std::optional<Window> EventDays::LastBefore(int64_t now) const {
  if (rhythm == eRhythm::Always) return {};
  const int64_t next = NumberAfter(now);
  const bool isFirst = rhythm == eRhythm::Again && next == 0;
  if (isFirst) return {};
  return At(next - 1);
}

}  // namespace home
