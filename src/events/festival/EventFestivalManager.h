// EventFestivalManager.h: the festival: collect things of one colour in levels for a track of prizes.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "services/analytics/TrackingEnums.h"

class EventFestivalManager : public DynamicEvent<EventFestivalManager> {
  FIELDS(EventFestivalManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::Festival;
  static constexpr const char* SAVE_NAME = "EventFestivalSave";
  SaveData saveData;

  // So many more seconds of double score; nothing while there is no festival.
  void AddTimeDoubleFestival(int seconds, eTLocationType location, eTEarnLocation reason) {}

  bool CheckUnlockCondition() const override;
};
