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

  // The level from which this kind is open: its own field of RemoteGates, or GetEventUnlockLevel if it has none.
  EventGate GateOf(eDynamicEventType type) const;
  // The level that the server has sent under the name of this kind, such as "Unlock_Level_Pinatas". 0 if there is none. The
  // event's button follows this one (BaseDynamicEvent::IsUnlocked). The server sends the same level under both names.
  int GetEventUnlockLevel(eDynamicEventType type) const { return saveData.EventLevelUnlockDict.Get(type); }

  void SetData(const std::string& data) override;
  bool CheckUnlockCondition() const override { return true; }
  bool HandleConfig() override;
  void CheckAvailable() override {}
  void CheckSyncData() override {}

 private:
  void SetGate(const FieldInfo& gate, const std::string& setting, const std::string& value);
  // The levels of powers are kept in PuzzleData. Their fields here only hold what counts if the setting can't be read.
  void SetPowerLevel(BoosterType power, const FieldInfo& gate, const std::string& value);
};
