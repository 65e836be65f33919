// PaidToday.cpp: keeps what the player has paid today in the device's preferences.
#include "player/times/PaidToday.h"

#include "engine/files/Preferences.h"

static constexpr const char* PAID_KEY = "PaidToday";

void PaidToday::Add(float value) { Preferences::SetFloat(PAID_KEY, Preferences::GetFloat(PAID_KEY) + value); }

float PaidToday::EndDay() {
  float paid = Preferences::GetFloat(PAID_KEY);
  Preferences::Delete(PAID_KEY);
  return paid;
}
