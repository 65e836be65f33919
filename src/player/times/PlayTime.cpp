// PlayTime.cpp: keeps today's play time in the device's preferences.
#include "player/times/PlayTime.h"

#include "engine/core/Clock.h"
#include "engine/files/Preferences.h"

static constexpr const char* PLAYED_KEY = "PlayedToday";  // seconds. Missing if the day has not begun on this device

void PlayTime::Count() {
  static double countedSeconds = 0;  // since the start of the game
  const int more = int(Clock::RealTime() - countedSeconds);
  countedSeconds += more;
  if (Preferences::Has(PLAYED_KEY)) Preferences::SetInt(PLAYED_KEY, Preferences::GetInt(PLAYED_KEY) + more);
}

std::optional<int> PlayTime::EndDay() {
  Count();
  std::optional<int> seconds;
  if (Preferences::Has(PLAYED_KEY)) seconds = Preferences::GetInt(PLAYED_KEY);
  Preferences::SetInt(PLAYED_KEY, 0);
  return seconds;
}
