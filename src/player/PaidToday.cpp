/*
 * Sums the day's payments in one preference, which EndDay reads and then deletes to begin anew.
 */
#include "player/PaidToday.h"

#include "engine/data/Preferences.h"

static constexpr const char* PAID = "PaidToday";

void PaidToday::Add(float value) { Preferences::SetFloat(PAID, Preferences::GetFloat(PAID) + value); }

float PaidToday::EndDay() {
  float paid = Preferences::GetFloat(PAID);
  Preferences::Delete(PAID);
  return paid;
}
