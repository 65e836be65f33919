// HabitScores.cpp: the steps of each score.
#include "liveops/rules/HabitScores.h"

#include "engine/core/DateTime.h"

// Turns counts, sums and times into scores by counting how many rising steps a value has reached.
// The functions keep no state and get the present time from the caller. As days pass, the score of
// LastPayment falls while that of Absence rises.
static constexpr int64_t SECONDS_OF_MONTH = 30 * DateTime::SECONDS_PER_DAY;

// The number of steps that the value has reached.
static int CountReached(int64_t value, std::initializer_list<int64_t> steps) {
  return int(std::ranges::count_if(steps, [value](int64_t step) { return value >= step; }));
}

int HabitScores::LastPayment(const LiveOpsUserProfile& habits, int64_t now) {
  const bool hasPaid = habits.lastPayTime >= 1;
  const int64_t days = (now - habits.lastPayTime) / DateTime::SECONDS_PER_DAY;
  if (!hasPaid || days < 0) return 0;
  // 3 days reach one step and give 4. From 15 days on the score stays at 1, since 0 is kept for
  // players who never paid.
  return 5 - CountReached(days, {1, 4, 8, 15});
}

int HabitScores::PaymentsInMonth(const LiveOpsUserProfile& habits, int64_t now) {
  const bool isFirstMonth = now - habits.firstPlayTime < SECONDS_OF_MONTH;
  return CountReached(isFirstMonth ? habits.monthPayCount : habits.lastMonthPayCount, {1, 2, 4, 11, 21});
}

int HabitScores::Money(float paid) {
  constexpr float LEAST_PAYMENT = 0.01f;
  if (paid < LEAST_PAYMENT) return 0;
  int score = 1;
  // A step must be exceeded, not just reached: exactly 5 still scores 1, and 20.5 scores 3.
  for (float step : {5.0f, 20.0f, 50.0f, 100.0f})
    if (paid > step) score++;
  return score;
}

int HabitScores::VideosToday(const LiveOpsUserProfile& habits) { return CountReached(habits.totalWatchRVDay, {1, 2, 6, 21, 51}); }
int HabitScores::VideosEver(const LiveOpsUserProfile& habits) { return CountReached(habits.totalWatchRV, {1, 2, 11, 31, 101}); }

int HabitScores::Absence(int64_t lastTime, int64_t now) {
  return lastTime < 1 ? 0 : CountReached((now - lastTime) / DateTime::SECONDS_PER_DAY, {1, 2, 4, 8, 15});
}
