// ChallengeCalendar.h: the days on which the player has won the daily challenge.
#pragma once
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/types/Fields.h"

struct SaveDataDateDailyChallenge {
  FIELDS(SaveDataDateDailyChallenge)
  int year = 0, month = 0, day = 0, dayOfWeek = 0;  // `dayOfWeek` is 0 for Sunday.
  bool isComplete = false;
  bool IsDate(DateTime date) const { return year == date.Year() && month == date.Month() && day == date.Day(); }
};

// A part of the challenge's record, which lists these fields.
struct ChallengeCalendar {
  using Days = std::vector<SaveDataDateDailyChallenge>;
  Days listDateDailyChallenge;  // Each day of the present month.
  // Won days of other months. If a clock was ahead for a while, the player comes back to one of these months.
  Days formerDays;

  // A day begins, perhaps in another month.
  void TurnTo(DateTime today);
  void SetWon(DateTime date);
  int WonDays() const;  // In the present month.

 private:
  void BeginMonth(DateTime today);
};
