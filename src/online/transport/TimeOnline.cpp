#include "online/transport/TimeOnline.h"

#include "engine/core/Clock.h"

namespace {
int64_t serverTime = 0;
double beginOffsetTime = 0;
bool isServerTimeReady = false;
int utcOffset = 0;  // hours
}  // namespace

int64_t TimeOnline::Now() {
  return isServerTimeReady ? serverTime + int64_t(Clock::SinceStart() - beginOffsetTime) : DateTime::UnixNow();
}
int64_t TimeOnline::NowTimeZoneOffset() { return Now() + utcOffset * 3600; }
DateTime TimeOnline::DateUtcNow() { return DateTime(Now() * DateTime::SECOND); }
DateTime TimeOnline::DateLocalNow() { return DateUtcNow().AddSeconds(DateTime::Now().SecondsSince(DateTime::UtcNow())); }
DateTime TimeOnline::DateTimeZoneNow() { return DateTime(NowTimeZoneOffset() * DateTime::SECOND); }

void TimeOnline::UpdateServerTime(int64_t time) {
  serverTime = time;
  beginOffsetTime = Clock::SinceStart();
  isServerTimeReady = true;
}
