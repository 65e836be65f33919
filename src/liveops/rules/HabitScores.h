// HabitScores.h: scores of the player's habits, from 0 to 5. `now` is a time of TimeOnline::Stopwatch.
#pragma once
#include "liveops/rules/LiveOpsRecords.h"

namespace HabitScores {
// ---- Payments
int LastPayment(const LiveOpsUserProfile& habits, int64_t now);      // 5: today. 0: never.
int PaymentsInMonth(const LiveOpsUserProfile& habits, int64_t now);  // In the last whole month, or in the player's first one.
int Money(float paid);                                               // 5: more than 100, in the reference currency.

// ---- Videos for a reward
int VideosToday(const LiveOpsUserProfile& habits);
int VideosEver(const LiveOpsUserProfile& habits);

// How long something wasn't done. `lastTime` is below 1 if it never was. 5: for 15 days or more. 0: today, or never.
int Absence(int64_t lastTime, int64_t now);
}  // namespace HabitScores
