#include "engine/core/DateTime.h"

#include <array>
#include <chrono>
#include <ctime>

#include "engine/core/Clock.h"
#include "engine/core/Text.h"

namespace {
constexpr int64_t FILE_TIME_START = 116'444'736'000'000'000;  // 1601 to 1970
constexpr std::array MONTHS = {"January", "February", "March",     "April",   "May",      "June",
                               "July",    "August",   "September", "October", "November", "December"};

struct DeviceClock {
  bool set = false;
  DateTime start;
  double startTime = 0;
  double moved = 0;
  std::optional<int> zone;
};
DeviceClock device;

int64_t FloorDivide(int64_t a, int64_t b) { return a / b - (a % b < 0); }

std::chrono::year_month_day Calendar(DateTime time) { return std::chrono::sys_days(std::chrono::days(time.DayNumber())); }
int64_t SecondOfDay(DateTime time) { return time.Seconds() - time.DayNumber() * 86400; }
}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
  std::chrono::sys_days days = std::chrono::year(year) / month / day;
  ticks = (int64_t(days.time_since_epoch().count()) * 86400 + hour * 3600 + minute * 60 + second) * SECOND;
}
DateTime DateTime::FromFileTime(int64_t fileTime) { return DateTime(fileTime - FILE_TIME_START); }
int64_t DateTime::ToFileTime() const { return ticks + FILE_TIME_START; }

int64_t DateTime::Seconds() const { return FloorDivide(ticks, SECOND); }
int64_t DateTime::DayNumber() const { return FloorDivide(ticks, 86400 * SECOND); }
int DateTime::Year() const { return int(Calendar(*this).year()); }
int DateTime::Month() const { return int(unsigned(Calendar(*this).month())); }
int DateTime::Day() const { return int(unsigned(Calendar(*this).day())); }
int DateTime::Hour() const { return int(SecondOfDay(*this) / 3600); }
int DateTime::Minute() const { return int(SecondOfDay(*this) / 60 % 60); }
int DateTime::Second() const { return int(SecondOfDay(*this) % 60); }
int DateTime::Weekday() const { return int(((DayNumber() + 4) % 7 + 7) % 7); }
int DateTime::DayOfYear() const { return int(DayNumber() - DateTime(Year(), 1, 1).DayNumber()) + 1; }
DateTime DateTime::Date() const { return DateTime(DayNumber() * 86400 * SECOND); }

int DateTime::IsoWeek() const {
  int fromMonday = (Weekday() + 6) % 7;
  return (AddDays(3 - fromMonday).DayOfYear() - 1) / 7 + 1;
}

std::string DateTime::Format(std::string_view form) const {
  std::string text;
  for (size_t i = 0; i < form.size();) {
    size_t end = form.find_first_not_of(form[i], i);
    size_t length = (end == form.npos ? form.size() : end) - i;
    auto number = [&](int value) {
      std::string digits = std::to_string(value);
      text += digits.size() < length ? std::string(length - digits.size(), '0') + digits : digits;
    };
    switch (form[i]) {
      case 'y': number(length == 2 ? Year() % 100 : Year()); break;
      case 'M':
        if (length >= 4) text += MONTHS[size_t(Month() - 1)];
        else if (length == 3) text += std::string(MONTHS[size_t(Month() - 1)]).substr(0, 3);
        else number(Month());
        break;
      case 'd': number(Day()); break;
      case 'H': number(Hour()); break;
      case 'm': number(Minute()); break;
      case 's': number(Second()); break;
      default: text += form.substr(i, length);
    }
    i += length;
  }
  return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view form) {
  int year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0;
  size_t at = 0;
  for (size_t i = 0; i < form.size();) {
    size_t end = form.find_first_not_of(form[i], i);
    size_t length = (end == form.npos ? form.size() : end) - i;
    int* field = form[i] == 'y'   ? &year
                 : form[i] == 'M' ? &month
                 : form[i] == 'd' ? &day
                 : form[i] == 'H' ? &hour
                 : form[i] == 'm' ? &minute
                 : form[i] == 's' ? &second
                                  : nullptr;
    std::string_view part = text.substr(std::min(at, text.size()), length);
    if (part.size() != length) return std::nullopt;
    if (field) {
      if (part.find_first_not_of("0123456789") != part.npos) return std::nullopt;
      *field = int(*Text::ToInt(part));
    } else if (part != form.substr(i, length)) {
      return std::nullopt;
    }
    at += length;
    i += length;
  }
  bool real = (std::chrono::year(year) / month / day).ok() && hour < 24 && minute < 60 && second < 60;
  if (at != text.size() || !real) return std::nullopt;
  return DateTime(year, month, day, hour, minute, second);
}

DateTime DateTime::UtcNow() {
  if (device.set) return device.start.AddSeconds(Clock::SinceStart() - device.startTime + device.moved);
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, SECOND>>;
  auto now = std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch());
  return DateTime(now.count()).AddSeconds(device.moved);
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
  // The zone's offset then, which may differ from the one of now.
  DateTime near = DateTime(2 * ticks - ToLocal().ticks);
  DateTime utc(ticks - (near.ToLocal().ticks - near.ticks));
  // Where clocks leap forward, some times never come: the first moment after the leap stands for a midnight among them.
  return utc.ToLocal() == *this ? utc : std::max(utc, near);
}

void DateTime::SetDeviceClock(DateTime utc) { device = {true, utc, Clock::SinceStart(), 0, device.zone}; }
void DateTime::MoveDeviceClock(double seconds) { device.moved += seconds; }
void DateTime::SetDeviceZone(int secondsEast) { device.zone = secondsEast; }
