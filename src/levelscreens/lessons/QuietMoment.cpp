// QuietMoment.cpp: waits until a level is quiet, and still is after a short while.
#include "levelscreens/lessons/QuietMoment.h"

#include "level/powers/StreakStartLevel.h"
#include "level/session/LevelStatus.h"

bool QuietMoment::IsQuiet() {
  const LevelStatus& level = LevelStatus::Now();
  return level.IsStartPushDone() && !StreakStartLevel::IsStreakShowing && !level.IsStopped() && !level.IsEnd();
}

Routine QuietMoment::CRWait() const { return CRWaitUntil(&IsQuiet); }

Routine QuietMoment::CRWaitForPlay() const {
  return CRWaitUntil([] { return IsQuiet() && LevelStatus::Now().IsPlaying(); });
}

Routine QuietMoment::CRWaitUntil(bool (*isGood)()) const {
  co_await Until(isGood);
  co_await Seconds(delayBeforeTut);
  co_await Until(isGood);
}
