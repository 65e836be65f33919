/*
 * Finds a country's rule for summer time and tells whether a given winter time falls within it. A
 * rule names its two switches by month and by which Sunday of that month.
 */
#include "startup/config/SummerTimeConfig.h"

#include "engine/core/Text.h"

FIELDS_OF(SummerTimeItem, countries, from, to)
FIELDS_OF(SummerTimeConfig, Data)

// At two in the morning.
static DateTime SwitchIn(int year, Int2 sunday) {
  // If the 1st is a Wednesday (3), the first Sunday is 4 days on, the 5th; sunday.y = 2 gives the
  // 12th.
  DateTime first(year, sunday.x, 1, 2), day = first.AddDays((7 - first.Weekday()) % 7 + 7 * (sunday.y - 1));
  // A fifth Sunday that the month lacks falls into the next one; a week back gives the last
  // Sunday.
  return day.Month() == sunday.x ? day : day.AddDays(-7);
}

bool SummerTimeItem::Holds(DateTime winterTime) const {
  // Month 0 means no summer time.
  if (from.x == 0) return false;
  DateTime start = SwitchIn(winterTime.Year(), from), end = SwitchIn(winterTime.Year(), to);
  // When the end comes before the start, as in the south, summer time spans the new year.
  return start < end ? start <= winterTime && winterTime < end : start <= winterTime || winterTime < end;
}

// The code may come in lower case, but the lists must hold capitals. The first match wins; an
// unlisted country gets a default item.
SummerTimeItem SummerTimeConfig::Of(const std::string& countryCode) const {
  for (const SummerTimeItem& each : Data)
    if (std::ranges::count(each.countries, Text::Upper(countryCode))) return each;
  return {};
}
