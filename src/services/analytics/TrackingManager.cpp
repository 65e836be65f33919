#include "services/analytics/TrackingManager.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

FIELDS_OF(TrackingManager)

void TrackingManager::TrackEvent(const std::string& eventName, const Map<std::string, std::string>& parameters) {
  std::string line = "event " + eventName;
  for (const auto& [key, value] : parameters) line += " " + key + "=" + value;
  Log::Info(line);
}

void TrackingManager::TrackMenuActiveTime(const std::string& menuName, float time) {
  TrackEvent("MENU", {{"name", menuName}, {"time", Text::Number(time)}});
}
