// LevelRevival.h: lets a lost level go on, because the player has paid for it: its chains roll back, or it gets more shots.
#pragma once
#include "engine/routines/Routine.h"

class RollixController;

class LevelRevival {
 public:
  explicit LevelRevival(RollixController& session) : session(session) {}
  LevelRevival(const LevelRevival&) = delete;  // Its routines need this very object.
  void Revive();  // The chains roll back.
  void ContinuePlayWhenOutOfBall(int addBallNumber);  // gives so many shots

 private:
  void GoOn();
  Routine DelayEnableShootAfterRevive();
  Routine WattingContinuePlay(float delay);

  RollixController& session;
};
