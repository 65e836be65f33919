// DateTime.h: the calendar and the clocks of the device. Tests set the device clock; everything else follows it.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Seconds since 1970-01-01 00:00 UTC, and what a calendar makes of them. The value itself knows no time zone.
struct DateTime {
  int64_t ticks = 0;  // of 100 ns since 1970

  static constexpr int64_t SECOND = 10'000'000;

  DateTime() = default;
  explicit DateTime(int64_t ticks) : ticks(ticks) {}
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
  static DateTime FromSeconds(double seconds) { return DateTime(int64_t(seconds * double(SECOND))); }
  // 100-ns steps since 1601, as some older records keep them.
  static DateTime FromFileTime(int64_t fileTime);
  int64_t ToFileTime() const;

  // From UTC to the clock on the device owner's wall, and back.
  DateTime ToLocal() const;
  DateTime ToUtc() const;

  int64_t Seconds() const;  // whole ones since 1970, rounded down
  int Year() const;
  int Month() const;  // from 1
  int Day() const;    // from 1
  int Hour() const;
  int Minute() const;
  int Second() const;
  int Weekday() const;    // 0 is Sunday
  int DayOfYear() const;  // from 1
  int IsoWeek() const;    // the week of the year that holds its Thursday
  int64_t DayNumber() const;  // whole days since 1970; their difference is the number of midnights between
  DateTime Date() const;      // midnight

  DateTime AddSeconds(double seconds) const { return DateTime(ticks + int64_t(seconds * double(SECOND))); }
  DateTime AddDays(int days) const { return DateTime(ticks + SECOND * 86400 * days); }
  double SecondsSince(DateTime earlier) const { return double(ticks - earlier.ticks) / double(SECOND); }
  auto operator<=>(const DateTime&) const = default;

  // yyyy, MMMM, MMM, MM, dd, HH, mm, ss in any order; other characters stand for themselves. English month names.
  std::string Format(std::string_view form = "yyyy-MM-dd HH:mm:ss") const;
  // The whole text must have this form and name a real date.
  static std::optional<DateTime> Parse(std::string_view text, std::string_view form = "yyyy-MM-dd HH:mm:ss");

  // The device's clock, in UTC and as the device's owner reads it.
  static DateTime UtcNow();
  static DateTime Now();
  static int64_t UnixNow() { return UtcNow().Seconds(); }

  // For tests and scripted runs: from now on the device clock starts here and goes on with the frames' time; and the
  // device stands so many seconds east of UTC.
  static void SetDeviceClock(DateTime utc);
  static void MoveDeviceClock(double seconds);
  static void SetDeviceZone(int secondsEast);
};
