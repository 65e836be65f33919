// DynamicEventData.h: the server's list of events.
#pragma once
#include "liveops/DynamicEventInfo.h"
#include "online/records/ServerRecords.h"

// All events that this player may see.
struct DynamicEventData : ServerResponseData {
  FIELDS(DynamicEventData)
  std::vector<DynamicEventInfo> data;
  std::vector<DynamicEventTagInfo> tags;
  int64_t serverTime = 0;
};
