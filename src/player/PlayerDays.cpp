// PlayerDays.cpp: counts days and sessions, and works out the averages by which offers are chosen.
#include "player/PlayerDays.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "player/times/FreeAgain.h"
#include "player/times/TodaysTotals.h"
#include "services/server/TimeOnline.h"
#include "services/store/EvaluateUserManager.h"

std::string PlayerDays::Today() { return TimeOnline::DateLocalNow().Format("yyyy-MM-dd"); }

void PlayerDays::SetDayPlayed(int day) {
  record.DayPlayed = day;
  OnDayPlayedChanged(day);
}

void PlayerDays::SetUserSession(int session) {
  record.UserSession = session;
  OnUserSessionChanged(session);
}

// As long as the first day is unknown, it is today.
DateTime PlayerDays::FirstOpenTime() const {
  // A file time below 1 means that no first day was noted; a new record starts with 0.
  const bool isUnknown = record.firstOpenDay < 1;
  return isUnknown ? TimeOnline::DateLocalNow() : DateTime::FromFileTime(record.firstOpenDay).ToLocal();
}
// The record holds UTC, and FirstOpenTime turns it back into local time, so the noted moment stays
// the same if the device changes its time zone.
void PlayerDays::SetFirstOpenTime(DateTime time) { Store(record.firstOpenDay, time.ToUtc().ToFileTime()); }
DateTime PlayerDays::LastCloseTime() const { return DateTime::FromFileTime(record.lastCloseDay).ToLocal(); }
void PlayerDays::SetLastCloseTime(DateTime time) { Store(record.lastCloseDay, time.ToUtc().ToFileTime()); }

// Both lists get their entry together, so the same index means the same day in each. If EndDay has
// nothing to report, neither grows.
void PlayerDays::NoteEndOfDay() {
  const std::optional<TodaysTotals::Totals> day = TodaysTotals::EndDay();
  if (!day) return;
  record.totalPlayTimeDaily.push_back(day->secondsPlayed);
  record.totalIAPDaily.push_back(day->paid);
}

// ---- Habits

static constexpr int CENTS = 100, SECONDS_IN_MINUTE = 60;

// The mean of the last `newest` entries of a list, or 0 if it is empty.
template <class T>
static float Mean(const std::vector<T>& list, size_t newest) {
  size_t count = std::min(list.size(), newest);
  // A short list is divided by its own length: 10 entries with newest = 30 give the mean of 10. An
  // empty one returns before the division by 0.
  return count == 0 ? 0 : float(std::accumulate(list.end() - ptrdiff_t(count), list.end(), 0.0)) / float(count);
}

void PlayerDays::NoteFirstDay() {
  const bool isUnknown = record.firstOpenDay < 1;
  if (isUnknown && FreeAgain::IsTimeSettled()) SetFirstOpenTime(TimeOnline::DateLocalNow());
}

int PlayerDays::TotalDayPlayed() {
  NoteFirstDay();
  // Calendar days are compared, not spans of 24 hours: 23:50 and 00:10 of the next night give 2. A
  // clock set back before the first day gives 1, so the averages below never divide by 0.
  return int(std::max<int64_t>(TimeOnline::DateLocalNow().DayNumber() - FirstOpenTime().DayNumber(), 0)) + 1;
}

// This projects the mean day onto 30 days: with only 0, 0 and 3 noted, the mean is 1 and the
// result 3000. Days without payment count too.
int PlayerDays::GetPayIapLastMonth() const { return int(Mean(record.totalIAPDaily, MONTH) * CENTS * MONTH); }
float PlayerDays::PayIapPerDay() { return EvaluateUserManager::I->TotalIAPValue() / float(TotalDayPlayed()); }
int PlayerDays::PayIapPerMonth() { return int(std::ceil(PayIapPerDay() * CENTS * MONTH)); }

int PlayerDays::GetAveragePlayTimeLastMonth() const {
  return int(std::ceil(Mean(record.totalPlayTimeDaily, MONTH) / SECONDS_IN_MINUTE));
}
// Session 7 on the third day gives 7 / 3, rounded up to 3.
int PlayerDays::GetAverageSessionNumDaily() { return int(std::ceil(float(record.UserSession) / float(TotalDayPlayed()))); }
int PlayerDays::GetAverageTimeSession() const {
  return int(std::ceil(Mean(record.sessionTime, record.sessionTime.size()) / SECONDS_IN_MINUTE));
}
