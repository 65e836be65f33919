// EventRemoteConfigManager.h: the levels from which events and features are open ("gates"). The server sends them as the
// settings of an event without an end, and this manager saves them. Other code asks RemoteGates::Now().
#pragma once
#include "config/remote/RemoteGates.h"
#include "liveops/BaseDynamicEvent.h"

// The gates of one kind of event, as level numbers.
struct EventGate {
  int unlock = 0;   // The event is open from this level on.
  int notify = -1;  // The event's button announces it from this level on. -1: never.
};

class EventRemoteConfigManager : public DynamicEvent<EventRemoteConfigManager> {
  FIELDS(EventRemoteConfigManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "OnlineInfoManager";
  struct SaveData : BaseDynamicEventSaveData, RemoteGates {
    FIELDS(SaveData)
  } saveData;
  static inline constinit Event<const RemoteGates&> OnGatesSent;

  // The gates that the table in the .cpp file names for this kind, or else GetEventUnlockLevel.
  EventGate GateOf(eDynamicEventType type) const;
  // The level that the server has sent for this kind by its name. 0 if there is none.
  int GetEventUnlockLevel(eDynamicEventType type) const { return saveData.EventLevelUnlockDict.Get(type); }

  void SetData(const std::string& data) override;
  bool CheckUnlockCondition() const override { return true; }
  bool HandleConfig() override;
  void CheckAvailable() override {}
  void CheckSyncData() override {}

 private:
  void SetEventLevel(const std::string& key, const std::string& value);
  void SetGate(const std::string& key, const std::string& value);
};
