/*
 * Keeps a running sum in Preferences, so that it outlasts a run. EndDay returns it and deletes it.
 */
#include "startup/records/PaidToday.h"

#include "engine/data/Preferences.h"

static constexpr const char* TODAY = "PaidToday";

void PaidToday::Add(float value) { Preferences::SetFloat(TODAY, Preferences::GetFloat(TODAY) + value); }

float PaidToday::EndDay() {
  float paid = Preferences::GetFloat(TODAY);
  Preferences::Delete(TODAY);
  return paid;
}
