// RewardTurns.h: shows of rewards come one after another, in the order in which they were asked for.
#pragma once
#include <deque>

#include "config/PrimitiveRewardInfo.h"
#include "framework/core/Singleton.h"

class RewardTurns : public SingletonMono<RewardTurns> {
  FIELDS(RewardTurns)
  // Begins at once when no other show is on. An error in one ends it alone.
  void Add(Routine show);
  bool IsShowing() const { return running.Running(); }
  // Opens the packs of cards among the rewards that were shown: the end of each show. The collection has handed it in.
  static inline Routine (*CROpenPacks)(std::vector<PrimitiveRewardInfo> shown) = nullptr;

 private:
  Routine CRRun();
  std::deque<Routine> waiting;
  RoutineHandle running;
};
