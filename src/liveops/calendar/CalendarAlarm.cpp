// CalendarAlarm.cpp: finds the start of the next event, and waits for it.
#include "liveops/calendar/CalendarAlarm.h"

#include "liveops/rules/DynamicLiveOpsManager.h"
#include "services/server/TimeOnline.h"

void CalendarAlarm::SetForNextStart(const std::vector<DynamicEventInfo>& lines) {
  nextStart.reset();
  for (const DynamicEventInfo& line : lines) {
    const bool isNear = line.CanPreDownload() != eTablesDue::No;
    const std::optional<int64_t> seconds = line.SecondsToNextStart();
    if (!isNear || !seconds || DynamicLiveOpsManager::IsLiveOpsEvent(line.GetEventType())) continue;
    const int64_t start = TimeOnline::Now() + *seconds;
    nextStart = std::min(nextStart.value_or(start), start);
  }
  waitForNextStart.Stop();
  if (nextStart) waitForNextStart = StartRoutineOn(&owner, CRRaiseAt(*nextStart));
}

bool CalendarAlarm::HasNextBegun() const { return nextStart && TimeOnline::Now() >= *nextStart; }

void CalendarAlarm::AskAgain() {
  if (askAgain.Running()) return;
  askAgain = StartRoutineOn(&owner, CRRaiseAt(TimeOnline::Now() + pause));
  pause = std::min(pause * 2, LONGEST_PAUSE);
}

// Looks at the clock several times on the way, since the clock may be corrected meanwhile.
Routine CalendarAlarm::CRRaiseAt(int64_t time) {
  constexpr int64_t LONGEST_SLEEP = 15;  // Seconds.
  while (TimeOnline::Now() < time) {
    const int64_t sleep = std::min(time - TimeOnline::Now(), LONGEST_SLEEP);
    co_await RealSeconds(double(sleep));
  }
  OnDue();
}
