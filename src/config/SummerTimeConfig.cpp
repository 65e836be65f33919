#include "config/SummerTimeConfig.h"

#include "engine/core/Text.h"

FIELDS_OF(SummerTimeItem, countries, from, to)
FIELDS_OF(SummerTimeConfig, Data)

// At two in the morning.
static DateTime SwitchIn(int year, Int2 sunday) {
  DateTime first(year, sunday.x, 1, 2), day = first.AddDays((7 - first.Weekday()) % 7 + 7 * (sunday.y - 1));
  return day.Month() == sunday.x ? day : day.AddDays(-7);
}

bool SummerTimeItem::Holds(DateTime winterTime) const {
  if (from.x == 0) return false;
  DateTime start = SwitchIn(winterTime.Year(), from), end = SwitchIn(winterTime.Year(), to);
  return start < end ? start <= winterTime && winterTime < end : start <= winterTime || winterTime < end;
}

SummerTimeItem SummerTimeConfig::Of(const std::string& countryCode) const {
  for (const SummerTimeItem& each : Data)
    if (std::ranges::count(each.countries, Text::Upper(countryCode))) return each;
  return {};
}

std::string SummerTimeConfig::CountryLike(int year, const std::function<bool(DateTime)>& isSummer) const {
  std::vector<DateTime> summer, winter;
  for (DateTime noon(year, 1, 1, 12); noon.Year() == year; noon = noon.AddDays(1))
    (isSummer(noon) ? summer : winter).push_back(noon);
  auto alike = [&](const SummerTimeItem& each) {
    auto holds = [&](DateTime noon) { return each.Holds(noon); };
    return std::ranges::count_if(summer, holds) - std::ranges::count_if(winter, holds);
  };
  return summer.empty() || Data.empty() ? "" : std::ranges::max_element(Data, {}, alike)->countries[0];
}
