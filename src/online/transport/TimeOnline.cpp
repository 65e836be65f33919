#include "online/transport/TimeOnline.h"

#include "engine/core/Clock.h"
#include "engine/data/Preferences.h"
#include "startup/config/SummerTimeConfig.h"
#include "startup/config/TimeZoneConfig.h"

namespace {
int64_t serverTime = 0;
double beginOffsetTime = 0;
bool isServerTimeReady = false;
int64_t winterOffset = 0;  // seconds
SummerTimeItem summerTime;
int64_t cheatSeconds = 0;

// Nobody knows his country: the device's zone at its first start, which a journey doesn't move. One that has summer time shares it with
// a country on its side of the world.
void UseFirstZone() {
  constexpr const char *ZONE = "FirstZone", *SUMMER = "FirstZoneSummer";
  if (!Preferences::Has(ZONE)) {
    auto offset = [year = DateTime::Now().Year()](int month) {
      DateTime day(year, month, 1);
      return int(day.ToLocal().SecondsSince(day));
    };
    int january = offset(1), july = offset(7), winter = std::min(january, july);
    Preferences::SetInt(ZONE, winter);
    Preferences::SetText(SUMMER, january > july ? "AU" : january == july ? "" : winter < -7200 ? "US" : "DE");
  }
  winterOffset = Preferences::GetInt(ZONE);
  summerTime = SummerTimeConfig::I->Of(Preferences::GetText(SUMMER));
}

}  // namespace

int64_t TimeOnline::Now() {
  int64_t now = isServerTimeReady ? serverTime + int64_t(Clock::SinceStart() - beginOffsetTime) : TimeLocal::Now();
  return now + cheatSeconds;
}
int64_t TimeOnline::NowTimeZoneOffset() { return Now() + UtcOffsetSecond(); }
int TimeOnline::UtcOffsetHour() { return int(UtcOffsetSecond() / 3600); }
int64_t TimeOnline::UtcOffsetSecond() { return winterOffset + (summerTime.Holds(FromTimeStamp(Now() + winterOffset)) ? 3600 : 0); }
bool TimeOnline::IsServerTimeReady() { return isServerTimeReady; }
DateTime TimeOnline::DateUtcNow() { return FromTimeStamp(Now()); }
DateTime TimeOnline::DateLocalNow() { return FromTimeStamp(Now(), true); }
DateTime TimeOnline::DateTimeZoneNow() { return FromTimeStamp(NowTimeZoneOffset()); }
DateTime TimeOnline::DateTimeZoneToday() { return DateTimeZoneNow().Date(); }
int TimeOnline::Today() { return int(DateTimeZoneToday().DayNumber()); }

int64_t TimeOnline::DateToSeconds(DateTime date) { return date.ticks / DateTime::SECOND; }
int TimeOnline::DateToDates(DateTime date) { return int(DateToSeconds(date) / allSecondsInADay); }
DateTime TimeOnline::FromTimeStamp(int64_t value, bool isLocal) {
  DateTime date(value * DateTime::SECOND);
  return isLocal ? date.ToLocal() : date;
}
int64_t TimeOnline::ToTimeStamp(DateTime local) { return DateToSeconds(local.ToUtc()); }

void TimeOnline::UpdateServerTime(int64_t time) {
  serverTime = time;
  beginOffsetTime = Clock::SinceStart();
  isServerTimeReady = time > 0;  // 0: forgotten, as by a restart
}

void TimeOnline::UpdateTimeZone(const std::string& countryCode) {
  if (countryCode.empty()) return UseFirstZone();
  winterOffset = TimeZoneConfig::I->GetTimeZoneOffset(countryCode) * 3600;
  summerTime = SummerTimeConfig::I->Of(countryCode);
}

void TimeOnline::SetCheatHour(float addHour) { cheatSeconds = int64_t(addHour * 3600); }
