// TimeOnline.cpp: the server's time, the time zone of the player's home, and the stopwatch.
#include "services/server/TimeOnline.h"

#include <ctime>

#include "config/SummerTimeConfig.h"
#include "config/TimeZoneConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/files/Preferences.h"
#include "framework/core/SaveGameManager.h"

namespace {
constexpr int64_t HOUR = 3600;  // seconds

int64_t serverTime = 0;      // as the server told it last
double beginOffsetTime = 0;  // seconds since the game's start at which the server told it
bool isServerTimeReady = false;
int64_t cheatSeconds = 0;

struct Zone {
  int64_t winter = 0;  // seconds by which clocks are ahead of UTC in winter
  SummerTimeItem summer;

  bool IsUtc() const { return winter == 0 && summer.from.x == 0; }
  // Seconds by which clocks are ahead of UTC at a moment. OffsetIn gets it as a clock without summer time would show it.
  int64_t OffsetIn(DateTime winterTime) const { return winter + (summer.Holds(winterTime) ? HOUR : 0); }
  int64_t OffsetAt(int64_t utc) const { return OffsetIn(TimeOnline::FromTimeStamp(utc + winter)); }
};
Zone home;  // of the wall clock

Zone ZoneOf(const std::string& countryCode) {
  return {TimeZoneConfig::I->GetTimeZoneOffset(countryCode) * HOUR, SummerTimeConfig::I->Of(countryCode)};
}

// The time zone that the device had when it first started the game. The first call notes it.
Zone FirstZone() {
  constexpr const char* ZONE = "FirstZone";          // a preference: the seconds in winter
  constexpr const char* SUMMER = "FirstZoneSummer";  // a preference: a country with the same summer time
  if (!Preferences::Has(ZONE)) {
    const int year = DateTime::Now().Year();
    auto offset = [](DateTime time) { return int(time.ToLocal().SecondsSince(time)); };
    // In the south of the world, winter is in July.
    const int winter = std::min(offset(DateTime(year, 1, 1)), offset(DateTime(year, 7, 1)));
    auto isSummerTime = [&](DateTime day) { return offset(day) > winter; };
    Preferences::SetInt(ZONE, winter);
    Preferences::SetText(SUMMER, SummerTimeConfig::I->CountryLike(year, isSummerTime));
  }
  return {Preferences::GetInt(ZONE), SummerTimeConfig::I->Of(Preferences::GetText(SUMMER))};
}

// A device without a time zone of its own shows UTC. But so do clocks in Accra and Reykjavik: there the zone is called "GMT"
// all year, and that tells them apart. The first call notes it.
bool IsFirstZoneTold() {
  constexpr const char* IS_TOLD = "FirstZoneIsTold";
  if (!Preferences::Has(IS_TOLD)) {
    time_t summer = DateTime(DateTime::Now().Year(), 7, 1).Seconds();
    tm local{};
    ::localtime_r(&summer, &local);
    Preferences::SetInt(IS_TOLD, local.tm_zone == std::string_view("GMT"));
  }
  return Preferences::GetInt(IS_TOLD);
}

struct StopwatchSave : ISaveData {
  std::optional<int64_t> offset;  // seconds by which it is ahead of UTC; none before it has begun

  std::string GetData() override { return offset ? std::to_string(*offset) : ""; }
  void SetData(const std::string& data) override { offset = Text::ToInt(data); }
  void RegisterSaveData() override { SaveGameManager::I->RegisterMandatoryData("Stopwatch", this); }
} stopwatch;
}  // namespace

int64_t TimeOnline::Now() {
  int64_t now = isServerTimeReady ? serverTime + int64_t(Clock::SinceStart() - beginOffsetTime) : TimeLocal::Now();
  return now + cheatSeconds;
}
int64_t TimeOnline::WallClock(int64_t utc) { return utc + home.OffsetAt(utc); }
int64_t TimeOnline::UtcAt(int64_t wallClock) {
  // If summer time holds, the clock shows an hour more than in winter time.
  return wallClock - home.OffsetIn(FromTimeStamp(wallClock - HOUR));
}
int64_t TimeOnline::Stopwatch(int64_t utc) { return utc + stopwatch.offset.value_or(0); }
bool TimeOnline::IsServerTimeReady() { return isServerTimeReady; }
DateTime TimeOnline::DateUtcNow() { return FromTimeStamp(Now()); }
DateTime TimeOnline::DateLocalNow() { return FromTimeStamp(Now(), true); }
DateTime TimeOnline::DateTimeZoneNow() { return FromTimeStamp(WallClock()); }
DateTime TimeOnline::DateTimeZoneToday() { return DateTimeZoneNow().Date(); }
int TimeOnline::Today() { return int(DateTimeZoneToday().DayNumber()); }

int64_t TimeOnline::DateToSeconds(DateTime date) { return date.ticks / DateTime::SECOND; }
int TimeOnline::DateToDates(DateTime date) { return int(DateToSeconds(date) / DateTime::SECONDS_PER_DAY); }
DateTime TimeOnline::FromTimeStamp(int64_t value, bool isLocal) {
  DateTime date(value * DateTime::SECOND);
  return isLocal ? date.ToLocal() : date;
}
int64_t TimeOnline::ToTimeStamp(DateTime local) { return DateToSeconds(local.ToUtc()); }

void TimeOnline::UpdateServerTime(int64_t time) {
  serverTime = time;
  beginOffsetTime = Clock::SinceStart();
  isServerTimeReady = time > 0;
}

void TimeOnline::UpdateTimeZone(const std::string& countryCode) {
  home = FirstZone();
  const bool isZoneUnknown = home.IsUtc() && !IsFirstZoneTold();
  if (isZoneUnknown && !countryCode.empty()) home = ZoneOf(countryCode);
}

void TimeOnline::BeginStopwatch(const std::string& countryCode) {
  if (stopwatch.offset) return;
  const Zone zone = countryCode.empty() ? FirstZone() : ZoneOf(countryCode);
  stopwatch.offset = zone.OffsetAt(Now());
  stopwatch.SetDataChanged();
}
void TimeOnline::RegisterSaveData() { stopwatch.RegisterSaveData(); }

void TimeOnline::SetCheatHour(float addHour) { cheatSeconds = int64_t(addHour * float(HOUR)); }
