// StoredEvent.h: what this device keeps of an event, for the player's other devices: its description, and its tables as text.
#pragma once
#include "liveops/DynamicEventConfigHandler.h"

struct StoredEvent {
  FIELDS(StoredEvent)
  eDynamicEventType type{};
  ConfigStatusData status;
  Map<std::string, std::string> tables;  // by the key of the setting

  static std::optional<StoredEvent> Copy(eDynamicEventType type, const std::string& eventId);
  static bool PutBack(const std::vector<StoredEvent>& events);  // before any event is read; written when it returns
  // Its tables are of no use: they are fetched anew, now or by the next start.
  static void ForgetTables(eDynamicEventType type, const std::string& eventId);
};
