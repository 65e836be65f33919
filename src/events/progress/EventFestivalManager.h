// EventFestivalManager.h: the festival: collect things of one colour in levels for a track of prizes.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "services/analytics/TrackingEnums.h"

class EventFestivalManager : public BaseDynamicEvent {
  FIELDS(EventFestivalManager)
  // So many more seconds of double score; nothing while there is no festival.
  void AddTimeDoubleFestival(int seconds, eTLocationType location, eTEarnLocation reason) {}
};
