// EventsInLevels.h: tells the managers of events what happens in levels, as "Levels" in BaseDynamicEvent.h describes it.
#pragma once
#include <vector>

#include "config/LiveOpsEnums.h"
#include "engine/core/Ref.h"

class EventsInLevels : public Tracked {
 public:
  void Listen();
  // The result of a won level stands on the screen: tells the player, once, if events have missed the win, and why.
  static void TellWhatMissedWin();

 private:
  void OnLevelPreload();
  void OnPreWin();
  void OnLevelWon();
  void OnLevelLost();
  std::vector<eDynamicEventType> running;  // Events to which a win would have brought something when the level began.
  static inline const char* missedWin = nullptr;  // the term of that text; null if there is nothing to tell
};
