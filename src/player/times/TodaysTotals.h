// TodaysTotals.h: how long the player has played today, and how much the player has paid. When GameData::CheckDay begins a new
// day, it notes both in its record, by which players are sorted.
#pragma once
#include <optional>

namespace TodaysTotals {
void CountPlayTime();          // Adds the time since the last call. Time in the background doesn't count.
void AddPayment(float value);  // In the unit of EvaluateUserManager::TotalIAPValue.

struct Totals {
  int secondsPlayed = 0;
  float paid = 0;
};
// Returns the totals of the day that ends, and starts again from 0. Nothing is known of the play time on a day that began in a
// game from before 29 December 2026 or on another device. Then this returns nothing, and what was paid counts for the next day.
std::optional<Totals> EndDay();
}  // namespace TodaysTotals
