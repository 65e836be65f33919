// LevelVerdict.h: decides whether a level is won, lost, or goes on. It is asked after each shot, and answers when nothing
// flies or bursts any more. In a match each side has a verdict of its own: `isBot` means the computer's.
#pragma once
#include "engine/routines/Routine.h"

class PathController;
class RollixController;

class LevelVerdict {
 public:
  explicit LevelVerdict(RollixController& session) : session(session) {}
  LevelVerdict(const LevelVerdict&) = delete;  // Its routines need this very object.

  // Something has happened that may end the level. A check that this side still waits for is replaced.
  void Check(bool isBot);
  void StopCheck(bool isBot);
  // The head of this chain has reached its hole. What still flies or bursts may yet save the level, or win it.
  Routine CRJudgeAtHole(PathController* path);

  // Nothing is left to do. The win may still wait for what flies.
  bool IsGoalReached(bool isBot) const;
  // A shot still flies or joins a chain, or a group that is pulled back may make a match.
  bool IsCurveOnCombo() const;
  // Nothing that the player sees flies, bursts or works any more.
  bool IsSettledInSight() const;
  Routine CRWaitForMatchFx();  // until then, and until all fuses have burned down

 private:
  Routine CheckAfterShoot(bool isBot);
  bool IsSettled() const { return IsSettledInSight() && !IsCurveOnCombo(); }
  void Judge(bool isBot);
  void FeedClearedChains();

  RollixController& session;
  RoutineHandle crCheckResult, crCheckResultBot;
};
