// ClosingShow.h: what happens between the last match of a won level and its result. First the balls that are left burst
// (ClosingBalls.h), then the creatures of the chains (ClosingCreatures.h). All of it adds to the score, and ClosingScore.h
// tells how much. A tap ends the show, and brings some coins instead of what hasn't burst by then.
#pragma once
#include "level/ending/ClosingBalls.h"
#include "level/ending/ClosingCreatures.h"

class ClosingShow {
 public:
  explicit ClosingShow(RollixController& session) : session(session) {}
  ClosingShow(const ClosingShow&) = delete;  // Its routines need this very object.
  void Reset() { isSkipped = false; }  // for another level

  Routine CRPlay();  // the whole show. If it is skipped already, the player only gets the coins for that.
  Routine CRWait(float seconds);  // ends at once if the show is skipped
  void Skip();
  bool IsSkipped() const { return isSkipped; }

 private:
  RollixController& session;  // owns the show
  ClosingBalls balls{session, *this};
  ClosingCreatures creatures{session, *this};
  bool isSkipped = false;
};
