// DateTime.h: a date with its time of day, and the clock of the device.
//
//   DateTime now = DateTime::UtcNow();
//   now.AddDays(7).Format("dd.MM.yyyy")
//   now.SecondsSince(DateTime(2024, 12, 24))
//
// Tests can set the device's clock, and all code that asks here follows it.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A moment, kept as the time since 1970-01-01 00:00. It doesn't know its own time zone: whether it is UTC or local time is up to
// the code that uses it.
struct DateTime {
  static constexpr int64_t SECOND = 10'000'000;  // in ticks
  static constexpr int64_t SECONDS_PER_DAY = 86400;

  int64_t ticks = 0;  // of 100 ns, since 1970

  DateTime() = default;
  explicit DateTime(int64_t ticks) : ticks(ticks) {}
  // Months and days are counted from 1. A day that the month doesn't have belongs to the next month.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
  static DateTime FromSeconds(double seconds) { return DateTime(int64_t(seconds * double(SECOND))); }
  // Some older records keep ticks since 1601.
  static DateTime FromFileTime(int64_t fileTime);
  int64_t ToFileTime() const;

  // ---- The device's clock

  static DateTime UtcNow();
  // As a clock on the player's wall shows it.
  static DateTime Now();
  static int64_t UnixNow() { return UtcNow().Seconds(); }

  // From UTC to the time of the device's zone, and back.
  DateTime ToLocal() const;
  DateTime ToUtc() const;

  // ---- Parts

  int64_t Seconds() const;  // whole seconds since 1970, rounded down
  int Year() const;
  int Month() const;  // from 1
  int Day() const;    // from 1
  int Hour() const;
  int Minute() const;
  int Second() const;
  int Weekday() const;    // 0 is Sunday
  int DayOfYear() const;  // from 1
  int IsoWeek() const;    // week 1 is the one that holds the year's first Thursday
  // Whole days since 1970. The difference between two of them is how many midnights lie between.
  int64_t DayNumber() const;
  // The midnight at which this day began.
  DateTime Date() const;

  // ---- Calculating

  DateTime AddSeconds(double seconds) const { return DateTime(ticks + int64_t(seconds * double(SECOND))); }
  DateTime AddDays(int days) const { return DateTime(ticks + SECOND * SECONDS_PER_DAY * days); }
  double SecondsSince(DateTime earlier) const { return double(ticks - earlier.ticks) / double(SECOND); }
  auto operator<=>(const DateTime&) const = default;

  // ---- Text

  // The form may hold yyyy, yy, MMMM (May), MMM, MM, dd, HH, mm and ss; all else stays as it is. Names of months are English.
  std::string Format(std::string_view form = "yyyy-MM-dd HH:mm:ss") const;
  // Empty unless the whole text has this form and names a date that exists. Months must be numbers.
  static std::optional<DateTime> Parse(std::string_view text, std::string_view form = "yyyy-MM-dd HH:mm:ss");

  // ---- For tests and scripted runs

  // From now on the device's clock starts here, and goes on by Clock::SinceStart.
  static void SetDeviceClock(DateTime utc);
  // Sets the device's clock forward, as a player may do.
  static void MoveDeviceClock(double seconds);
  // The zone in which the device is, in seconds east of UTC.
  static void SetDeviceZone(int secondsEast);
};
