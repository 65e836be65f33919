/*
 * Keeps the time of the game and derives from it the wall clock for dates and the stopwatch for
 * lengths. UpdateServerTime sets the base, UpdateTimeZone the home zone, and BeginStopwatch a
 * fixed offset that is saved with the progress. Before these calls Now follows the device's clock,
 * and the stopwatch shows UTC.
 */
#include "online/transport/TimeOnline.h"

#include <ctime>

#include "config/SummerTimeConfig.h"
#include "config/TimeZoneConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "framework/core/SaveGameManager.h"

namespace {
int64_t serverTime = 0;
// Clock::SinceStart at the moment serverTime was set; the two are only of use as a pair.
double beginOffsetTime = 0;
bool isServerTimeReady = false;
int64_t cheatSeconds = 0;

struct Zone {
  int64_t winter = 0;  // seconds east of UTC
  SummerTimeItem summer;

  // A winter offset of 0 is not enough: London has it, too, but also has summer time.
  bool IsUtc() const { return winter == 0 && summer.from.x == 0; }
  // Takes the time without the summer hour, as the bounds of summer time are compared with that.
  // OffsetAt makes it from UTC by adding the winter offset.
  int64_t OffsetIn(DateTime winterTime) const { return winter + (summer.Holds(winterTime) ? 3600 : 0); }
  int64_t OffsetAt(int64_t utc) const { return OffsetIn(TimeOnline::FromTimeStamp(utc + winter)); }
};
Zone home;

Zone ZoneOf(const std::string& countryCode) {
  // The config gives hours, a Zone holds seconds.
  return {TimeZoneConfig::I->GetTimeZoneOffset(countryCode) * 3600, SummerTimeConfig::I->Of(countryCode)};
}

// The device's, at its first start.
Zone FirstZone() {
  constexpr const char *ZONE = "FirstZone", *SUMMER = "FirstZoneSummer";
  if (!Preferences::Has(ZONE)) {
    int year = DateTime::Now().Year();
    auto offset = [](DateTime time) { return int(time.ToLocal().SecondsSince(time)); };
    // Summer time adds to the offset, so the smaller one is winter's in both hemispheres. Berlin
    // has 3600 in January and 7200 in July, Sydney 39600 and 36000: this gives 3600 and 36000.
    int winter = std::min(offset(DateTime(year, 1, 1)), offset(DateTime(year, 7, 1)));
    Preferences::SetInt(ZONE, winter);
    // Kept along with the offset, so later starts read both back and a journey changes neither.
    Preferences::SetText(SUMMER, SummerTimeConfig::I->CountryLike(year, [&](DateTime day) { return offset(day) > winter; }));
  }
  return {Preferences::GetInt(ZONE), SummerTimeConfig::I->Of(Preferences::GetText(SUMMER))};
}

// Clocks in Accra and Reykjavik show UTC, too, but call it "GMT" all year.
bool IsFirstZoneTold() {
  constexpr const char* IS_TOLD = "FirstZoneIsTold";
  if (!Preferences::Has(IS_TOLD)) {
    // A day in July, because London, which says GMT in winter, then says BST.
    time_t summer = DateTime(DateTime::Now().Year(), 7, 1).Seconds();
    tm local{};
    ::localtime_r(&summer, &local);
    Preferences::SetInt(IS_TOLD, local.tm_zone == std::string_view("GMT"));
  }
  return Preferences::GetInt(IS_TOLD);
}

struct StopwatchSave : ISaveData {
  std::optional<int64_t> offset;  // seconds east of UTC

  std::string GetData() override { return offset ? std::to_string(*offset) : ""; }
  // Text that is no number leaves the offset empty, so BeginStopwatch can still set it.
  void SetData(const std::string& data) override { offset = Text::ToInt(data); }
  void RegisterSaveData() override { SaveGameManager::I->RegisterMandatoryData("Stopwatch", this); }
} stopwatch;
}  // namespace

int64_t TimeOnline::Now() {
  // If the server told 1000 when the clock since start stood at 20.5, then at 50.9 the time is
  // 1000 + 30 = 1030; the fraction is cut off.
  int64_t now = isServerTimeReady ? serverTime + int64_t(Clock::SinceStart() - beginOffsetTime) : TimeLocal::Now();
  return now + cheatSeconds;
}
int64_t TimeOnline::WallClock(int64_t utc) { return utc + home.OffsetAt(utc); }
// Undoes WallClock. The summer hour is taken off before the test, as OffsetIn wants winter time:
// in Berlin's summer 12:00 is tested as 11:00, the offset is 7200, and the result is 10:00 UTC.
int64_t TimeOnline::UtcAt(int64_t wallClock) { return wallClock - home.OffsetIn(FromTimeStamp(wallClock - 3600)); }
int64_t TimeOnline::Stopwatch(int64_t utc) { return utc + stopwatch.offset.value_or(0); }
bool TimeOnline::IsServerTimeReady() { return isServerTimeReady; }
DateTime TimeOnline::DateUtcNow() { return FromTimeStamp(Now()); }
DateTime TimeOnline::DateLocalNow() { return FromTimeStamp(Now(), true); }
DateTime TimeOnline::DateTimeZoneNow() { return FromTimeStamp(WallClock()); }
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
  home = FirstZone();
  // The country decides only where the device showed plain UTC and didn't call it GMT; a real zone
  // of the device goes first.
  if (home.IsUtc() && !IsFirstZoneTold() && !countryCode.empty()) home = ZoneOf(countryCode);
}

void TimeOnline::BeginStopwatch(const std::string& countryCode) {
  // Set once and then left alone: a new offset would move the end of everything already begun.
  if (stopwatch.offset) return;
  // Here the country goes first, unlike in UpdateTimeZone. The summer hour counts if it holds now,
  // and then stays in the offset all year.
  stopwatch.offset = (countryCode.empty() ? FirstZone() : ZoneOf(countryCode)).OffsetAt(Now());
  stopwatch.SetDataChanged();
}
void TimeOnline::RegisterSaveData() { stopwatch.RegisterSaveData(); }

// Replaces the earlier shift and doesn't add to it: 1.5 gives 5400 seconds, 0 takes it back.
void TimeOnline::SetCheatHour(float addHour) { cheatSeconds = int64_t(addHour * 3600); }
