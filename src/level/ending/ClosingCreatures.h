// ClosingCreatures.h: the second part of the closing show. The gun shoots at the head of each chain and at the bug behind it,
// and each of them becomes a burst of coins. Balls that no power has burst go, too.
#pragma once
#include <string>

#include "engine/routines/Routine.h"

class ClosingShow;
class Object;
class PathController;
class RollixController;

class ClosingCreatures {
 public:
  ClosingCreatures(RollixController& session, ClosingShow& show) : session(session), show(show) {}
  ClosingCreatures(const ClosingCreatures&) = delete;  // Its routines need this very object.
  Routine CRBurstCreatures();

 private:
  Routine CRSweep(Ref<PathController> path);
  bool HasBug(const PathController* path) const;
  int GetFirstEyeIndexOfConvertHeadAndTail(const PathController* path) const;
  void ShootAtCreature(Object* creature, int eye, float delay, const std::string& sound);
  void BurstIntoCoins(Object* creature);

  RollixController& session;
  ClosingShow& show;
};
