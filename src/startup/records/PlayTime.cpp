/*
 * Adds the seconds of this run that aren't counted yet to a sum in Preferences, which EndDay
 * returns and deletes.
 */
#include "startup/records/PlayTime.h"

#include "engine/core/Clock.h"
#include "engine/data/Preferences.h"

static constexpr const char* TODAY = "PlayedToday";  // seconds

void PlayTime::Count() {
  static double counted = 0;  // of this run
  int more = int(Clock::RealTime() - counted);
  // Only whole seconds are taken: at 10.7, 10 are counted and 0.7 waits for a later call.
  counted += more;
  Preferences::SetInt(TODAY, Preferences::GetInt(TODAY) + more);
}

int PlayTime::EndDay() {
  Count();
  int seconds = Preferences::GetInt(TODAY);
  Preferences::Delete(TODAY);
  return seconds;
}
