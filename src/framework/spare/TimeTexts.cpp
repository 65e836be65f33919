/*
 * Rounds a span up to whole seconds, then splits it into units by division and remainder. Nothing
 * is kept between calls.
 */
#include "framework/spare/TimeTexts.h"

#include "engine/core/Text.h"

std::string Utility::TimeFormat(float time) {
  int64_t seconds = int64_t(std::ceil(time));
  // Hours aren't limited to a day: 90000 seconds become "25:00:00".
  return Text::Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

std::string Utility::SecondsToTimeAgo(double seconds, bool isShort) {
  constexpr int64_t MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR, MONTH = 30 * DAY, YEAR = 365 * DAY;
  int64_t s = int64_t(std::ceil(seconds));
  // 400 days give 1 year, 13 % 12 = 1 month and 400 % 30 = 10 days: "1y 1m 10d".
  if (s < MINUTE) return Text::Format("{0}s", s);
  // Months and days are counted over the whole span, so they need not add up with the years.
  if (s >= YEAR) return Text::Format(isShort ? "{0}y {1}m" : "{0}y {1}m {2}d", s / YEAR, s / MONTH % 12, s / DAY % 30);
  // Here "m" stands for months; in the lines below it stands for minutes.
  if (s >= MONTH) return Text::Format(isShort ? "{0}m {1}d" : "{0}m {1}d {2}h", s / MONTH, s / DAY % 30, s / HOUR % 24);
  if (s >= DAY) return Text::Format(isShort ? "{0}d {1}h" : "{0}d {1}h {2}m", s / DAY, s / HOUR % 24, s / MINUTE % 60);
  if (s >= HOUR) return Text::Format(isShort ? "{0}h {1}m" : "{0}h {1}m {2}s", s / HOUR, s / MINUTE % 60, s % 60);
  return Text::Format(s % 60 ? "{0}m {1}s" : "{0}m ", s / MINUTE, s % 60);
}
