// OfflineEvent.h: events that can't be sent yet, because the services don't know this installation. They are saved, so that
// the next start of the game can send them.
#pragma once
#include "services/analytics/TrackingValues.h"

struct OfflineEvent {
  FIELDS(OfflineEvent)
  enum eValueType { STRING, FLOAT, DOUBLE, DECIMAL, INT, LONG };
  bool normal = true;  // false: it came by TrackingManager::TrackLimitedEvent.
  std::string eName;   // the event's name
  // The names, types and texts of its values.
  std::vector<std::string> pName;
  std::vector<int> types;  // eValueType
  std::vector<std::string> values;

  static OfflineEvent CreateEvent(bool isNormalEvent, const std::string& eventName, const TrackingValues& parameters);
  TrackingValues GetParams() const;
};

// The events that wait.
struct OfflineEventHandler {
  FIELDS(OfflineEventHandler)
  static constexpr size_t MAX_EVENT = 50;  // If there are more, the oldest one is dropped.
  std::vector<OfflineEvent> events;

  void AddEvent(bool normal, const std::string& eName, const TrackingValues& parameters);
  std::vector<OfflineEvent> TakeAll();  // Afterwards none waits.
  void SaveOfflineEvent();              // if anything has changed
  void LoadOfflineEvent();              // Puts the saved events before those that have happened since the start.

 private:
  bool hasNewOfflineEvent = false;  // Something has changed since the last save.
};
