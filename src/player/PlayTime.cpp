/*
 * Adds elapsed real time to a stored count of seconds, which EndDay returns and resets to 0.
 */
#include "player/PlayTime.h"

#include "engine/core/Clock.h"
#include "engine/data/Preferences.h"

static constexpr const char* TODAY = "PlayedToday";  // seconds; missing while the day has begun elsewhere

void PlayTime::Count() {
  static double counted = 0;  // of this run
  // Whole seconds only; the fraction waits: at 10.7 with 10 counted, this is 0.
  int more = int(Clock::RealTime() - counted);
  counted += more;
  if (Preferences::Has(TODAY)) Preferences::SetInt(TODAY, Preferences::GetInt(TODAY) + more);
}

std::optional<int> PlayTime::EndDay() {
  Count();
  std::optional<int> seconds;
  if (Preferences::Has(TODAY)) seconds = Preferences::GetInt(TODAY);
  Preferences::SetInt(TODAY, 0);
  return seconds;
}
