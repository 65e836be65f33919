// OfflineEvent.cpp: turns an event into texts that can be saved, and back; and keeps the list of those that wait.
#include "services/analytics/OfflineEvent.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/files/Preferences.h"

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

// The value that a text stands for. If it can't be read as its type, it stays a text.
static TrackingValue Parse(const std::string& text, int type) {
  const bool isWhole = type == OfflineEvent::INT || type == OfflineEvent::LONG;
  if (isWhole) {
    const std::optional<int64_t> number = Text::ToInt(text);
    if (!number) return text;
    return type == OfflineEvent::INT ? TrackingValue(int(*number)) : TrackingValue(*number);
  }
  if (type == OfflineEvent::STRING) return text;
  const std::optional<double> number = Text::ToFloat(text);
  if (!number) return text;
  return type == OfflineEvent::FLOAT ? TrackingValue(float(*number)) : TrackingValue(*number);
}

TrackingValues OfflineEvent::GetParams() const {
  TrackingValues parameters;
  for (size_t i = 0; i < std::min({pName.size(), types.size(), values.size()}); i++)
    parameters.Set(pName[i], Parse(values[i], types[i]));
  return parameters;
}

// ---- The list

static constexpr const char* OFFLINE_EVENTS = "afofflineevent";  // a preference

void OfflineEventHandler::AddEvent(bool normal, const std::string& eName, const TrackingValues& parameters) {
  if (events.size() >= MAX_EVENT) events.erase(events.begin());
  events.push_back(OfflineEvent::CreateEvent(normal, eName, parameters));
  hasNewOfflineEvent = true;
}

std::vector<OfflineEvent> OfflineEventHandler::TakeAll() {
  hasNewOfflineEvent = true;  // The saved list must become empty, too.
  return std::exchange(events, {});
}

void OfflineEventHandler::SaveOfflineEvent() {
  if (!hasNewOfflineEvent) return;
  hasNewOfflineEvent = false;
  Preferences::SetText(OFFLINE_EVENTS, events.empty() ? "" : Json::Write(*this));
}

void OfflineEventHandler::LoadOfflineEvent() {
  OfflineEventHandler saved;
  Guarded("saved events", [&] { Json::Read(Preferences::GetText(OFFLINE_EVENTS), saved); });
  events.insert(events.begin(), saved.events.begin(), saved.events.end());
  if (events.size() > MAX_EVENT) events.erase(events.begin(), events.end() - MAX_EVENT);
}
