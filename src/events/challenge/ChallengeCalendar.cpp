// ChallengeCalendar.cpp: changes from one month to another, and back.
#include "events/challenge/ChallengeCalendar.h"

FIELDS_OF(SaveDataDateDailyChallenge, year, month, day, dayOfWeek, isComplete)

void ChallengeCalendar::TurnTo(DateTime today) {
  const Days& days = listDateDailyChallenge;
  const bool isSameMonth = !days.empty() && days[0].year == today.Year() && days[0].month == today.Month();
  if (!isSameMonth) BeginMonth(today);
}

// The won days of the last month are kept with those before. Won days of the new month are taken from there, if the player
// was in it already.
void ChallengeCalendar::BeginMonth(DateTime today) {
  constexpr size_t MOST_FORMER_DAYS = 93;  // Three months.
  Days& days = listDateDailyChallenge;
  std::ranges::copy_if(days, std::back_inserter(formerDays), &SaveDataDateDailyChallenge::isComplete);
  if (formerDays.size() > MOST_FORMER_DAYS) formerDays.erase(formerDays.begin(), formerDays.end() - MOST_FORMER_DAYS);
  days.clear();
  for (DateTime date(today.Year(), today.Month(), 1); date.Month() == today.Month(); date = date.AddDays(1)) {
    const bool wasWon = std::erase_if(formerDays, [&](const SaveDataDateDailyChallenge& day) { return day.IsDate(date); }) > 0;
    days.push_back({date.Year(), date.Month(), date.Day(), date.Weekday(), wasWon});
  }
}

void ChallengeCalendar::SetWon(DateTime date) {
  for (SaveDataDateDailyChallenge& day : listDateDailyChallenge)
    if (day.IsDate(date)) day.isComplete = true;
}

int ChallengeCalendar::WonDays() const {
  return int(std::ranges::count(listDateDailyChallenge, true, &SaveDataDateDailyChallenge::isComplete));
}
