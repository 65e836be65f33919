// DoubleBalls.cpp: lets the time of double balls run and wait.
#include "events/festival/DoubleBalls.h"

int64_t DoubleBalls::RemainingSeconds(int64_t now) const {
  return std::max<int64_t>(0, Lasting::End(doubleFestivalTime, doubleLength, formerDoubles, now) - now);
}

void DoubleBalls::Begin() {
  const int seconds = std::exchange(waitingDoubleTime, 0);
  Lasting::Extend(doubleFestivalTime, doubleLength, formerDoubles, seconds, TimeOnline::Stopwatch());
}

void DoubleBalls::Pause(int64_t since) {
  waitingDoubleTime += int(RemainingSeconds(since));
  doubleFestivalTime = doubleLength = 0;
  formerDoubles.clear();
}

void DoubleBalls::TakeOver(const DoubleBalls& last, int64_t lastEnd, int64_t end) {
  const int64_t unused = std::max<int64_t>(0, last.doubleFestivalTime - lastEnd);
  waitingDoubleTime = last.waitingDoubleTime + int(unused);

  // If the player comes back to an earlier festival, its own time beyond the end was handed on before, in the same way.
  const int64_t handedOn = std::max<int64_t>(0, doubleFestivalTime - end);
  if (handedOn == 0) return;
  doubleFestivalTime -= handedOn;
  doubleLength = std::max<int64_t>(0, doubleLength - handedOn);
}
