// LiveOpsTrackingManager.h: reports how offers and events do.
#pragma once
#include "framework/core/Singleton.h"

enum class EVENT_PROGRESSION_TYPE : int;

class LiveOpsTrackingManager : public SingletonMono<LiveOpsTrackingManager> {
  FIELDS(LiveOpsTrackingManager)
  void RegisterSaveData() {}

  // True when the report is taken; it is sent later.
  // The player takes part in an event.
  bool PostLog_EventUser(const std::string& eventId, const std::string& segment, const std::vector<std::string>& tags,
                         const std::string& lastEventId) { return false; }
  // How far he came in it.
  bool PostLog_EventUser_ProgressionUpdate(const std::string& eventId, EVENT_PROGRESSION_TYPE progressionType,
                                           const std::string& progression, int activity) { return false; }
};
