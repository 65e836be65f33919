// DynamicLiveOpsInfo.cpp: whether an entry of the live-ops list holds now.
#include "liveops/rules/DynamicLiveOpsInfo.h"

#include "engine/core/Text.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(DynamicLiveOpsInfo, id, applyVerFrom, applyVerTo, lastupdate, fromDate, toDate, status, type, ver, info)
FIELDS_OF(DynamicLiveOpsData, data, serverTime)

bool DynamicLiveOpsInfo::IsActive() const {
  int64_t now = TimeOnline::WallClock();
  return Text::Same(status, "active") && fromDate <= now && (toDate == 0 || now <= toDate);
}
