// TweenFrames.cpp: moves all tweens, sequences and delayed calls in each frame.
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/tweens/TweenRecords.h"

namespace {
// However long the frame is, it is cut into steps of the same length.
void MoveInFixedSteps(TweenRecord& record, double time) {
  constexpr double SECONDS_OF_STEP = 1 / 50.0;
  while (record.isAlive && record.fixedStepsDone + SECONDS_OF_STEP <= time + Clock::TOLERANCE) {
    record.fixedStepsDone += SECONDS_OF_STEP;
    record.MoveTo(record.fixedStepsDone);
  }
}

void MoveInFrame(TweenRecord& record) {
  record.hasHadFrame = true;
  const bool isMovedHere = record.isAlive && !record.parent;  // A sequence moves its parts itself.
  if (!isMovedHere) return;
  const bool hasMoved = Guarded("a tween", [&] {
    const double time = record.Now() - record.begin;
    if (record.fixedStep) MoveInFixedSteps(record, time);
    else record.MoveTo(time);
  });
  if (!hasMoved) TweenRecords::End(record, eTweenEnd::Silent);
}

// What is made meanwhile waits for the next step.
template <class F>
void MoveAll(size_t first, F&& isWanted) {
  const std::vector<TweenRecord*>& records = TweenRecords::Outermost();
  const size_t end = records.size();
  for (size_t i = first; i < end; i++)
    if (isWanted(*records[i])) MoveInFrame(*records[i]);
  TweenRecords::RemoveEnded();
}

void MoveTweens() {
  MoveAll(0, [](const TweenRecord& record) { return !record.IsCall(); });
}

void MakeDelayedCalls() {
  MoveAll(0, [](const TweenRecord& record) { return record.IsCall(); });
}

// Tweens that routines have just made begin in the same frame.
void MoveNewTweens() {
  const std::vector<TweenRecord*>& records = TweenRecords::Outermost();
  size_t firstNew = records.size();
  while (firstNew > 0 && !records[firstNew - 1]->hasHadFrame) firstNew--;
  MoveAll(firstNew, [](const TweenRecord&) { return true; });
}

Engine::Step moveTweens(ePhase::Tweens, &MoveTweens);
Engine::Step makeDelayedCalls(ePhase::Delays, &MakeDelayedCalls);
Engine::Step moveNewTweens(ePhase::Routines, &MoveNewTweens);
}  // namespace
