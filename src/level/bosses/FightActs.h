// FightActs.h: in some fights with bosses the level's record has lists of balls for several acts. When a boss has lost
// enough hearts, the next act begins, and its balls rush in.
#pragma once
#include "engine/routines/Routine.h"

class PathController;

class FightActs {
 public:
  explicit FightActs(PathController& path) : path(path) {}
  FightActs(const FightActs&) = delete;  // Its routine needs this very object.

  void ForgetLevel() { crFury.Stop(); }
  // To be called when a boss has lost a heart.
  void FollowHearts();

 private:
  int ActNow() const;
  void DiscardWaitingBalls();
  Routine CRFury();

  PathController& path;
  RoutineHandle crFury;
};
