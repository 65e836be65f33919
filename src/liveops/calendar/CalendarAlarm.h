// CalendarAlarm.h: says when the calendar of events must be judged again: as soon as its next event begins, and some time
// after tables couldn't be downloaded. The game isn't told when the network lets answers through again, for example after the
// log-in page of a hotel. So it asks again by itself, with longer and longer pauses.
#pragma once
#include "engine/core/Event.h"
#include "engine/routines/Routine.h"
#include "liveops/calendar/DynamicEventInfo.h"

class CalendarAlarm : public Tracked {
 public:
  // The alarm runs as long as `owner` does, and is a part of it, so `owner` outlives it.
  explicit CalendarAlarm(Component& owner) : owner(owner) {}
  Event<> OnDue;

  // Sets the alarm for the first of these events that hasn't begun yet. It replaces the one before.
  void SetForNextStart(const std::vector<DynamicEventInfo>& lines);
  // Has the next event begun? While the device sleeps, the alarm can't say so.
  bool HasNextBegun() const;

  // ---- Lines of the calendar whose tables are late, since they couldn't be downloaded
  void AddLate(const std::string& line) { lateLines.push_back(line); }
  // The tables of this line are here. True if they were late.
  bool RemoveLate(const std::string& line) { return std::erase(lateLines, line) > 0; }
  void ForgetLate() { lateLines.clear(); }
  bool HasLate() const { return !lateLines.empty(); }

  // Sets a second alarm, unless it is set already. Each pause before it is twice as long as the last one.
  void AskAgain();
  void BeginWithShortPause() { pause = SHORTEST_PAUSE; }

 private:
  static constexpr int64_t SHORTEST_PAUSE = 15, LONGEST_PAUSE = 600;  // Seconds.

  Routine CRRaiseAt(int64_t time);

  Component& owner;
  std::optional<int64_t> nextStart;
  std::vector<std::string> lateLines;
  int64_t pause = SHORTEST_PAUSE;
  RoutineHandle waitForNextStart, askAgain;
};
