// SecondaryAnalytics.cpp: joins all values of an event into one text.
#include "services/analytics/SecondaryAnalytics.h"

#include "services/phone/AnalyticsService.h"

// Every pair ends with its own semicolon, so an event without values gives an empty text.
std::string SecondaryAnalytics::ParseEventValues(const TrackingValues& parameters) {
  std::string text;
  for (const auto& [key, value] : parameters) text += key + "=" + value.ToText() + ";";
  return text;
}

void SecondaryAnalytics::TrackEvent(const std::string& eventName, const TrackingValues& parameters) {
  // Two spaces part the name from its values.
  AnalyticsService::I->Write("game", eventName + "  " + ParseEventValues(parameters));
}
