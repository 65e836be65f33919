// BaseLiveOpsEvent.cpp: the time of an offer by rules.
#include "liveops/rules/BaseLiveOpsEvent.h"

#include "services/server/TimeOnline.h"

// Starts an offer's own time and works out what is left of it; an offer without a start or a
// duration falls back on the time of the base class.
FIELDS_OF(BaseLiveOpsEventSaveData, canShowPopup, packageName, priceType, price, startTime, checkClaimedPack)
FIELDS_OF(BaseLiveOpsEvent)

int64_t BaseLiveOpsEvent::GetRemainTime() const {
  return HasOwnTime() ? StartTime() + Duration() - TimeOnline::Stopwatch() : BaseDynamicEvent::GetRemainTime();
}

void BaseLiveOpsEvent::OnEventTriggered() {
  if (StartTime() > 0) return;
  // The start must be noted before CheckAvailable, because HasCome and GetRemainTime read it.
  static_cast<BaseLiveOpsEventSaveData&>(OwnRecord()).startTime = TimeOnline::Stopwatch();
  SetDataChanged();
  CheckAvailable();
  OnLiveOpsEventAvailableChanged(EventType(), true);
}
