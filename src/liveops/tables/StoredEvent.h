// StoredEvent.h: what this device keeps of an event: its line of the calendar, and its tables as text. It goes along with
// the player's progress, so that the event can go on at once on another device.
#pragma once
#include "liveops/tables/DynamicEventConfigHandler.h"

struct StoredEvent {
  FIELDS(StoredEvent)
  eDynamicEventType type{};
  ConfigStatusData status;
  Map<std::string, std::string> tables;  // By the setting that names them.

  // None if this device has no such line.
  static std::optional<StoredEvent> Copy(eDynamicEventType type, const std::string& eventId);
  // Writes events of another device to this one. It must be called before any event reads its tables. False if they can't
  // be written.
  [[nodiscard]] static bool PutBack(const std::vector<StoredEvent>& events);
};
