// LevelOpening.h: the first seconds of a level, from its loading until the player may shoot. The camera comes closer, guns and
// bosses appear, and the chains roll in.
#pragma once
#include "engine/routines/Routine.h"

class RollixController;

class LevelOpening {
 public:
  explicit LevelOpening(RollixController& session) : session(session) {}
  LevelOpening(const LevelOpening&) = delete;  // Its routines need this very object.
  void Reset() { isPlayedGunAnimStart = false; }  // for another level

  void Begin();
  Routine CRShowGun();  // The guns come in. Later calls do nothing.
  void CheckStartPushDone();  // To be called when a chain may just have rolled in.

 private:
  Routine CRLoadLevel();
  Routine CRStart();

  RollixController& session;
  bool isPlayedGunAnimStart = false;
};
