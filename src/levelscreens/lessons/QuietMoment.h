// QuietMoment.h: finds the moment at which a lesson may begin in a level. Nothing else needs the player's attention then, and it
// has been so for a short while.
#pragma once
#include "engine/routines/Routine.h"

class QuietMoment {
 public:
  QuietMoment() = default;
  QuietMoment(const QuietMoment&) = delete;  // Its routines need this very object.

  // The chains have rolled in, and no show or popup is open.
  static bool IsQuiet();

  void BeginLevel(float secondsOfQuiet) { delayBeforeTut = secondsOfQuiet; }
  // The player already looks at something new, so the next lesson follows at once.
  void SkipDelay() { delayBeforeTut = 0; }

  Routine CRWait() const;
  Routine CRWaitForPlay() const;  // the same, and the player can use boosters, too

 private:
  Routine CRWaitUntil(bool (*isGood)()) const;
  float delayBeforeTut = 0;  // seconds of quiet before the next lesson
};
