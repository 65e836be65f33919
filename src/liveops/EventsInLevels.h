// EventsInLevels.h: tells the managers of events what happens in levels, as "Levels" in BaseDynamicEvent.h describes it.
#pragma once
#include "engine/core/Ref.h"

class EventsInLevels : public Tracked {
 public:
  void Listen();

 private:
  void OnLevelPreload();
  void OnPreWin();
  void OnLevelWon();
  void OnLevelLost();
};
