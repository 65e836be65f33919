// TodaysTotals.cpp: keeps the totals in the device's preferences.
#include "player/times/TodaysTotals.h"

#include "engine/core/Clock.h"
#include "engine/files/Preferences.h"
#include "framework/core/PlayerPreference.h"

static constexpr const char* PLAYED_KEY = "PlayedToday";  // Seconds. Missing if the day has not begun on this device.
static const PlayerPreference PAID_KEY("PaidToday");

void TodaysTotals::CountPlayTime() {
  static double countedSeconds = 0;  // since the start of the game
  const int more = int(Clock::RealTime() - countedSeconds);
  countedSeconds += more;
  if (Preferences::Has(PLAYED_KEY)) Preferences::SetInt(PLAYED_KEY, Preferences::GetInt(PLAYED_KEY) + more);
}

void TodaysTotals::AddPayment(float value) { Preferences::SetFloat(PAID_KEY, Preferences::GetFloat(PAID_KEY) + value); }

std::optional<TodaysTotals::Totals> TodaysTotals::EndDay() {
  CountPlayTime();
  const bool isPlayTimeKnown = Preferences::Has(PLAYED_KEY);
  const int secondsPlayed = Preferences::GetInt(PLAYED_KEY);
  Preferences::SetInt(PLAYED_KEY, 0);
  if (!isPlayTimeKnown) return {};
  const float paid = Preferences::GetFloat(PAID_KEY);
  Preferences::Delete(PAID_KEY);
  return Totals{secondsPlayed, paid};
}
