#include "services/analytics/OfflineEvent.h"

#include "engine/core/Text.h"

FIELDS_OF(OfflineEvent, normal, eName, pName, types, values)
FIELDS_OF(OfflineEventHandler, events)

OfflineEvent OfflineEvent::CreateEvent(bool isNormalEvent, const std::string& eventName, const TrackingValues& parameters) {
  constexpr eValueType TYPES[] = {STRING, INT, LONG, FLOAT, DOUBLE, STRING};  // in the order of TrackingValue::Any
  OfflineEvent event;
  event.normal = isNormalEvent;
  event.eName = eventName;
  for (const auto& [key, value] : parameters) {
    event.pName.push_back(key);
    event.types.push_back(TYPES[value.Get().index()]);
    event.values.push_back(value.ToText());
  }
  return event;
}

static TrackingValue Parse(const std::string& text, int type) {
  bool whole = type == OfflineEvent::INT || type == OfflineEvent::LONG;
  if (std::optional<int64_t> number = whole ? Text::ToInt(text) : std::nullopt)
    return type == OfflineEvent::INT ? TrackingValue(int(*number)) : TrackingValue(*number);
  if (std::optional<double> number = !whole && type != OfflineEvent::STRING ? Text::ToFloat(text) : std::nullopt)
    return type == OfflineEvent::FLOAT ? TrackingValue(float(*number)) : TrackingValue(*number);
  return text;
}

TrackingValues OfflineEvent::GetParams() const {
  TrackingValues parameters;
  for (size_t i = 0; i < std::min({pName.size(), types.size(), values.size()}); i++)
    parameters.Set(pName[i], Parse(values[i], types[i]));
  return parameters;
}

void OfflineEventHandler::AddEvent(bool normal, const std::string& eName, const TrackingValues& parameters) {
  if (events.size() >= MAX_EVENT) events.erase(events.begin());
  events.push_back(OfflineEvent::CreateEvent(normal, eName, parameters));
}
