#include "online/transport/TimeOnline.h"

#include "engine/core/Clock.h"
#include "online/api/OnlineManager.h"
#include "startup/config/TimeZoneConfig.h"

namespace {
int64_t serverTime = 0;
double beginOffsetTime = 0;
bool isServerTimeReady = false;
int defaultUtcOffset = 0, utcOffset = 0;  // hours
bool isTimeZoneReady = false;

int64_t CheatSeconds() { return OnlineManager::I ? int64_t(OnlineManager::I->CheatAddHour() * 3600) : 0; }
}  // namespace

int64_t TimeOnline::Now() {
  int64_t now = isServerTimeReady ? serverTime + int64_t(Clock::SinceStart() - beginOffsetTime) : TimeLocal::Now();
  return now + CheatSeconds();
}
int64_t TimeOnline::NowTimeZoneOffset() { return Now() + UtcOffsetSecond(); }
int TimeOnline::UtcOffsetHour() { return isTimeZoneReady ? utcOffset : defaultUtcOffset; }
int64_t TimeOnline::UtcOffsetSecond() { return int64_t(UtcOffsetHour()) * 3600; }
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
  isServerTimeReady = true;
}

void TimeOnline::UpdateTimeZone(const std::string& countryCode) {
  if (!countryCode.empty()) isTimeZoneReady = true;
  defaultUtcOffset = TimeZoneConfig::I->GetDefaultOffset();
  utcOffset = TimeZoneConfig::I->GetTimeZoneOffset(countryCode);
}

void TimeOnline::SetCheatHour(float addHour) { OnlineManager::I->SetCheatAddHour(addHour); }
void TimeOnline::AddCheatHour(float addHour) { SetCheatHour(OnlineManager::I->CheatAddHour() + addHour); }
