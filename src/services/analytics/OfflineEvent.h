// OfflineEvent.h: events that wait until the services know this installation, also over a new start.
#pragma once
#include "services/analytics/TrackingValues.h"

struct OfflineEvent {
  FIELDS(OfflineEvent)
  enum eValueType { STRING, FLOAT, DOUBLE, DECIMAL, INT, LONG };
  bool normal = true;  // else for the limited services
  std::string eName;
  std::vector<std::string> pName;
  std::vector<int> types;
  std::vector<std::string> values;

  static OfflineEvent CreateEvent(bool isNormalEvent, const std::string& eventName, const TrackingValues& parameters);
  TrackingValues GetParams() const;
};

struct OfflineEventHandler {
  FIELDS(OfflineEventHandler)
  static constexpr size_t MAX_EVENT = 50;  // then the oldest go
  std::vector<OfflineEvent> events;
  void AddEvent(bool normal, const std::string& eName, const TrackingValues& parameters);
};
