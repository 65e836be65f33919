// DoubleBalls.h: the time in which each ball of the festival counts twice. The player wins or buys it. It waits until there
// is a festival with steps to fill, and then runs. All times are on the stopwatch, and what is over stays noted: see
// Lasting.h.
#pragma once
#include "player/times/Lasting.h"

// A part of the festival's record, which lists these fields.
struct DoubleBalls {
  int64_t doubleFestivalTime = 0;  // When the running time ends. 0: none runs.
  int64_t doubleLength = 0;        // Seconds from the last time that was added until then.
  Lasting::Former formerDoubles;   // Earlier times.
  int waitingDoubleTime = 0;       // Seconds that haven't begun.

  int64_t RemainingSeconds(int64_t now = TimeOnline::Stopwatch()) const;  // Of the running time.
  void Begin();                                                           // Adds the waiting time to the running one.
  void Pause(int64_t since = TimeOnline::Stopwatch());  // What was left of the running time at that moment waits.
  // Another festival begins. What reaches beyond the end of `last`, whose festival ended at `lastEnd`, waits for this one.
  // This festival ends at `end`.
  void TakeOver(const DoubleBalls& last, int64_t lastEnd, int64_t end);
};
