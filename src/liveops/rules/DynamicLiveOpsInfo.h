// DynamicLiveOpsInfo.h: an entry of the server's list of live-ops. It names content for the game, such as the rules that
// sort players into segments.
#pragma once
#include "liveops/calendar/DynamicEventInfo.h"
#include "services/messages/ServerRecords.h"

struct DynamicLiveOpsInfo {
  FIELDS(DynamicLiveOpsInfo)
  std::string id;
  int applyVerFrom = 0, applyVerTo = 0;
  int64_t lastupdate = 0;
  int64_t fromDate = 0, toDate = 0;  // On the player's wall clock. An end of 0 means that there is none.
  std::string status, type;
  int ver = 0;
  DynamicEventKeys info;

  // None if `type` isn't exactly the name of a type.
  eDynamicLiveOpsType GetType() const { return Parse<eDynamicLiveOpsType>(type).value_or(eDynamicLiveOpsType::None); }
  bool IsActive() const;
};

struct DynamicLiveOpsData : ServerResponseData {
  FIELDS(DynamicLiveOpsData)
  std::vector<DynamicLiveOpsInfo> data;
  int64_t serverTime = 0;
};
