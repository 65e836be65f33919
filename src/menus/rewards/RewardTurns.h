// RewardTurns.h: lets shows of rewards follow each other, in the order in which they were asked for.
#pragma once
#include <deque>

#include "config/rewards/PrimitiveRewardInfo.h"
#include "framework/core/Singleton.h"

class RewardTurns : public SingletonMono<RewardTurns> {
  FIELDS(RewardTurns)
  // Starts the show as soon as all earlier ones have ended. An error in one show doesn't keep the others from coming.
  void Add(Routine show);
  bool IsShowing() const { return running.Running(); }
  // Each show ends with this: it opens the packs of cards among the rewards that were shown. The collection hands the
  // function in.
  static inline Routine (*CROpenPacks)(std::vector<PrimitiveRewardInfo> shown) = nullptr;

 private:
  Routine CRRun();
  std::deque<Routine> waiting;
  RoutineHandle running;
};
