// SummerTimeConfig.cpp: works out when summer time begins and ends.
#include "config/SummerTimeConfig.h"

#include "engine/core/Text.h"

FIELDS_OF(SummerTimeItem, countries, from, to)
FIELDS_OF(SummerTimeConfig, Data)

// The time at which clocks are changed in this year: at two in the morning of a Sunday. See SummerTimeItem on `sunday`.
static DateTime SwitchIn(int year, Int2 sunday) {
  constexpr int DAYS_IN_WEEK = 7, HOUR = 2;
  const DateTime firstOfMonth(year, sunday.x, 1, HOUR);
  const int daysUntilSunday = (DAYS_IN_WEEK - firstOfMonth.Weekday()) % DAYS_IN_WEEK;
  const DateTime day = firstOfMonth.AddDays(daysUntilSunday + DAYS_IN_WEEK * (sunday.y - 1));
  const bool hasMonthSoMany = day.Month() == sunday.x;
  return hasMonthSoMany ? day : day.AddDays(-DAYS_IN_WEEK);
}

bool SummerTimeItem::Holds(DateTime winterTime) const {
  if (from.x == 0) return false;
  const DateTime start = SwitchIn(winterTime.Year(), from), end = SwitchIn(winterTime.Year(), to);
  const bool isOverNewYear = end <= start;
  if (isOverNewYear) return winterTime >= start || winterTime < end;
  return winterTime >= start && winterTime < end;
}

SummerTimeItem SummerTimeConfig::Of(const std::string& countryCode) const {
  for (const SummerTimeItem& each : Data)
    if (std::ranges::count(each.countries, Text::Upper(countryCode))) return each;
  return {};
}

std::string SummerTimeConfig::CountryLike(int year, const std::function<bool(DateTime)>& isSummer) const {
  if (Data.empty()) return "";
  std::vector<DateTime> summer, winter;
  for (DateTime noon(year, 1, 1, 12); noon.Year() == year; noon = noon.AddDays(1)) {
    if (isSummer(noon)) summer.push_back(noon);
    else winter.push_back(noon);
  }
  if (summer.empty()) return "";

  // Days of summer that a country shares count for it, and its summer days in the zone's winter count against it.
  auto likeness = [&](const SummerTimeItem& country) {
    auto hasSummer = [&](DateTime noon) { return country.Holds(noon); };
    return std::ranges::count_if(summer, hasSummer) - std::ranges::count_if(winter, hasSummer);
  };
  return std::ranges::max_element(Data, {}, likeness)->countries[0];
}
