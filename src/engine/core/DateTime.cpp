#include "engine/core/DateTime.h"

#include <array>
#include <cassert>
#include <chrono>
#include <ctime>

#include "engine/core/Clock.h"
#include "engine/core/Text.h"

namespace {
constexpr int64_t TICKS_PER_DAY = DateTime::SECONDS_PER_DAY * DateTime::SECOND;
constexpr int64_t TICKS_FROM_1601_TO_1970 = 116'444'736'000'000'000;
constexpr std::array MONTHS = {"January", "February", "March",     "April",   "May",      "June",
                               "July",    "August",   "September", "October", "November", "December"};

// The device's clock, as tests and scripted runs have set it.
struct DeviceClock {
  bool isSet = false;
  DateTime start;            // what it showed when it was set
  double startTime = 0;      // Clock::SinceStart at that moment
  double movedSeconds = 0;   // how far it was set forward since
  std::optional<int> zone;   // seconds east of UTC; empty for the zone of the system
};
DeviceClock device;

// Rounds down, also below zero.
int64_t FloorDivide(int64_t a, int64_t b) {
  const int64_t quotient = a / b;
  return a % b < 0 ? quotient - 1 : quotient;
}

std::chrono::year_month_day CalendarDay(DateTime time) { return std::chrono::sys_days(std::chrono::days(time.DayNumber())); }
int64_t SecondOfDay(DateTime time) { return time.Seconds() - time.DayNumber() * DateTime::SECONDS_PER_DAY; }

// How many equal characters stand at this place of a form: 4 for the beginning of "yyyy-MM".
size_t CountEqual(std::string_view form, size_t place) {
  const size_t end = std::min(form.find_first_not_of(form[place], place), form.size());
  return end - place;
}

std::string WithZeros(int value, size_t digits) {
  std::string text = std::to_string(value);
  if (text.size() < digits) text.insert(0, digits - text.size(), '0');
  return text;
}
}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
  assert(month >= 1 && month <= 12 && day >= 1);
  std::chrono::sys_days days = std::chrono::year(year) / month / day;
  ticks = (int64_t(days.time_since_epoch().count()) * SECONDS_PER_DAY + hour * 3600 + minute * 60 + second) * SECOND;
}
DateTime DateTime::FromFileTime(int64_t fileTime) { return DateTime(fileTime - TICKS_FROM_1601_TO_1970); }
int64_t DateTime::ToFileTime() const { return ticks + TICKS_FROM_1601_TO_1970; }

int64_t DateTime::Seconds() const { return FloorDivide(ticks, SECOND); }
int64_t DateTime::DayNumber() const { return FloorDivide(ticks, TICKS_PER_DAY); }
int DateTime::Year() const { return int(CalendarDay(*this).year()); }
int DateTime::Month() const { return int(unsigned(CalendarDay(*this).month())); }
int DateTime::Day() const { return int(unsigned(CalendarDay(*this).day())); }
int DateTime::Hour() const { return int(SecondOfDay(*this) / 3600); }
int DateTime::Minute() const { return int(SecondOfDay(*this) / 60 % 60); }
int DateTime::Second() const { return int(SecondOfDay(*this) % 60); }
int DateTime::Weekday() const {
  constexpr int64_t WEEKDAY_OF_DAY_0 = 4;  // 1970 began with a Thursday
  const int64_t day = DayNumber() + WEEKDAY_OF_DAY_0;
  return int(day - FloorDivide(day, 7) * 7);
}
int DateTime::DayOfYear() const { return int(DayNumber() - DateTime(Year(), 1, 1).DayNumber()) + 1; }
DateTime DateTime::Date() const { return DateTime(DayNumber() * TICKS_PER_DAY); }

int DateTime::IsoWeek() const {
  const int daysSinceMonday = (Weekday() + 6) % 7;
  const DateTime thursday = AddDays(3 - daysSinceMonday);
  return (thursday.DayOfYear() - 1) / 7 + 1;
}

std::string DateTime::Format(std::string_view form) const {
  std::string text;
  for (size_t i = 0; i < form.size();) {
    const size_t length = CountEqual(form, i);
    switch (form[i]) {
      case 'y': text += WithZeros(length == 2 ? Year() % 100 : Year(), length); break;
      case 'M': {
        const std::string name = MONTHS[size_t(Month() - 1)];
        if (length >= 4) text += name;
        else if (length == 3) text += name.substr(0, 3);
        else text += WithZeros(Month(), length);
        break;
      }
      case 'd': text += WithZeros(Day(), length); break;
      case 'H': text += WithZeros(Hour(), length); break;
      case 'm': text += WithZeros(Minute(), length); break;
      case 's': text += WithZeros(Second(), length); break;
      default: text += form.substr(i, length);
    }
    i += length;
  }
  return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view form) {
  int year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0;
  const auto numberFor = [&](char letter) -> int* {
    switch (letter) {
      case 'y': return &year;
      case 'M': return &month;
      case 'd': return &day;
      case 'H': return &hour;
      case 'm': return &minute;
      case 's': return &second;
      default: return nullptr;  // it stands for itself
    }
  };
  if (text.size() != form.size()) return std::nullopt;
  for (size_t i = 0; i < form.size();) {
    const size_t length = CountEqual(form, i);
    const std::string_view part = text.substr(i, length);
    if (int* number = numberFor(form[i])) {
      const bool isNumber = part.find_first_not_of("0123456789") == part.npos;
      if (!isNumber) return std::nullopt;
      *number = int(*Text::ToInt(part));
    } else if (part != form.substr(i, length)) {
      return std::nullopt;
    }
    i += length;
  }
  const bool isRealDate = (std::chrono::year(year) / month / day).ok() && hour < 24 && minute < 60 && second < 60;
  if (!isRealDate) return std::nullopt;
  return DateTime(year, month, day, hour, minute, second);
}

DateTime DateTime::UtcNow() {
  if (device.isSet) return device.start.AddSeconds(Clock::SinceStart() - device.startTime + device.movedSeconds);
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, SECOND>>;
  auto now = std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch());
  return DateTime(now.count()).AddSeconds(device.movedSeconds);
}

DateTime DateTime::Now() { return UtcNow().ToLocal(); }

DateTime DateTime::ToLocal() const {
  if (device.zone) return AddSeconds(*device.zone);
  time_t seconds = Seconds();
  tm local{};
  localtime_r(&seconds, &local);
  return AddSeconds(double(local.tm_gmtoff));
}

DateTime DateTime::ToUtc() const {
  // The zone's offset differs between summer and winter, and it is known for moments in UTC only. So the first guess takes the
  // offset of a moment some hours away, and the second one that of the first guess.
  const auto offsetAt = [](DateTime utc) { return utc.ToLocal().ticks - utc.ticks; };
  const DateTime guess(ticks - offsetAt(*this));
  const DateTime utc(ticks - offsetAt(guess));
  if (utc.ToLocal() == *this) return utc;
  // When clocks are set forward in spring, some local times never come. The first moment after the gap stands for a midnight
  // there.
  return std::max(utc, guess);
}

void DateTime::SetDeviceClock(DateTime utc) {
  device.isSet = true;
  device.start = utc;
  device.startTime = Clock::SinceStart();
  device.movedSeconds = 0;
}
void DateTime::MoveDeviceClock(double seconds) { device.movedSeconds += seconds; }
void DateTime::SetDeviceZone(int secondsEast) { device.zone = secondsEast; }
