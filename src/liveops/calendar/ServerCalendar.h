// ServerCalendar.h: the server's calendar of events. Downloads it, and keeps it as the server has sent it.
#pragma once
#include "engine/routines/Routine.h"
#include "liveops/calendar/DynamicEventInfo.h"
#include "liveops/calendar/LatestCall.h"

class ServerCalendar : public Tracked {
 public:
  // Waits until the player is signed in, then asks the server until it answers. True if the calendar has come. False if
  // Restart or another call has ended this one.
  Task<bool> Download();
  // The player signs in anew, so the server must be asked again. The last calendar stays until then.
  void Restart();
  // Has the calendar come since the last Restart?
  bool IsCurrent() const { return hasCalendar; }

  // Both are empty before the first download.
  const std::vector<DynamicEventInfo>& Lines() const { return allEventCache; }
  const std::vector<DynamicEventTagInfo>& Trials() const { return allTagCache; }

 private:
  bool hasCalendar = false;
  std::vector<DynamicEventInfo> allEventCache;
  std::vector<DynamicEventTagInfo> allTagCache;
  LatestCall asking;
};
