// EventRemoteConfigManager.h: keeps what the server sends of RemoteGates, as an "event" without an end. Everybody else asks
// RemoteGates::Now().
#pragma once
#include "config/remote/RemoteGates.h"
#include "liveops/BaseDynamicEvent.h"

// Of one kind of event, as level numbers.
struct EventGate {
  int unlock = 0;   // it is open
  int notify = -1;  // its button says so in advance; -1: never
};

class EventRemoteConfigManager : public DynamicEvent<EventRemoteConfigManager> {
  FIELDS(EventRemoteConfigManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "OnlineInfoManager";
  struct SaveData : BaseDynamicEventSaveData, RemoteGates {
    FIELDS(SaveData)
  } saveData;
  static inline constinit Event<const RemoteGates&> OnGatesSent;

  EventGate GateOf(eDynamicEventType type) const;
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
