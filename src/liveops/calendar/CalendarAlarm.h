// CalendarAlarm.h: says when the calendar of events must be judged again: as soon as its next event begins, and some time
// after tables couldn't be downloaded.
#pragma once
#include "engine/core/Event.h"
#include "engine/routines/Routine.h"
#include "liveops/calendar/DynamicEventInfo.h"

class CalendarAlarm : public Tracked {
 public:
  // The alarm runs as long as `owner` does.
  explicit CalendarAlarm(Component& owner) : owner(owner) {}
  Event<> OnDue;

  // Sets the alarm for the first of these events that hasn't begun yet. It replaces the one before.
  void SetForNextStart(const std::vector<DynamicEventInfo>& lines);
  // Has the next event begun? While the device sleeps, the alarm can't say so.
  bool HasNextBegun() const;

  // Sets a second alarm.
  void AskAgainIn(int64_t seconds);
  bool WillAskAgain() const { return askAgain.Running(); }

 private:
  Routine CRRaiseAt(int64_t time);

  Component& owner;
  std::optional<int64_t> nextStart;
  RoutineHandle waitForNextStart, askAgain;
};
