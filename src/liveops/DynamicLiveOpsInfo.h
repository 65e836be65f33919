// DynamicLiveOpsInfo.h: a live-op as the server describes it: content for a group of systems, such as the rules of
// segments.
#pragma once
#include "liveops/DynamicEventInfo.h"
#include "online/records/ServerRecords.h"

struct DynamicLiveOpsInfo {
  FIELDS(DynamicLiveOpsInfo)
  std::string id;
  int applyVerFrom = 0, applyVerTo = 0;
  int64_t lastupdate = 0;
  int64_t fromDate = 0, toDate = 0;  // on the player's clock; an end of 0 is none
  std::string status, type;
  int ver = 0;
  DynamicEventKeys info;

  // None for a name that is not exactly that of a type.
  eDynamicLiveOpsType GetType() const { return Parse<eDynamicLiveOpsType>(type).value_or(eDynamicLiveOpsType::None); }
  bool IsActive() const;
};

struct DynamicLiveOpsData : ServerResponseData {
  FIELDS(DynamicLiveOpsData)
  std::vector<DynamicLiveOpsInfo> data;
  int64_t serverTime = 0;
};
