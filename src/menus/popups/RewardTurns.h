// RewardTurns.h: shows of rewards come one after another, in the order in which they were asked for.
#pragma once
#include <deque>

#include "framework/core/Singleton.h"

class RewardTurns : public SingletonMono<RewardTurns> {
  FIELDS(RewardTurns)
  // Begins at once when no other show is on. An error in one ends it alone.
  void Add(Routine show);
  bool IsShowing() const { return running.Running(); }
  // Opens the packs of cards that the player was given: the end of each show of rewards. The collection has handed it in.
  static inline Routine (*CROpenPacks)() = nullptr;

 private:
  Routine CRRun();
  std::deque<Routine> waiting;
  RoutineHandle running;
};
