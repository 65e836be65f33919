// DynamicEventData.h: the server's answer to the question for its calendar of events.
#pragma once
#include "liveops/calendar/DynamicEventInfo.h"
#include "services/messages/ServerRecords.h"

struct DynamicEventData : ServerResponseData {
  FIELDS(DynamicEventData)
  std::vector<DynamicEventInfo> data;     // All lines that this player may see.
  std::vector<DynamicEventTagInfo> tags;  // The trials that the lines belong to.
  int64_t serverTime = 0;
};
