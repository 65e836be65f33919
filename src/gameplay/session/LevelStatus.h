// LevelStatus.h: which level is played, and how it stands: all that most want to know of it.
//
//   if (LevelStatus::Now().IsEnd()) return;
//
// It is a part of the session, `RollixController`, which alone moves it on.
#pragma once
#include "config/LevelKinds.h"

struct LevelConfig;
enum class LevelMode : int;

// How far a level has come. It only ever goes on.
enum class eLevelPhase : int {
  None,      // none is loaded
  Entering,  // the interface comes in
  Light,     // a light shows the way of each chain
  Waiting,   // for a boss to appear
  Push,      // the chains roll in
  Start,     // powers fly in, lessons are given
  Play,
  Closing    // left, or the show after the last match
};
enum class eLevelOutcome : int { None, Won, Lost, Left };

struct LevelStatus {
  static LevelStatus& Now();

  // ---- Which one it is. These stay when the next one is loaded.
  int LevelIndex = 0;                         // the level's number, from 1, set by who loads it
  ::LevelMode levelMode{};
  std::shared_ptr<LevelConfig> levelConfig;   // its record
  bool IsPvp() const;                         // a match
  int Difficulty() const;                     // as in its record. Without one it is a normal level

  // ---- What goes on now. Nobody sets these: who must hold something up keeps a LevelStop. While a popup is open, or the game is
  // in the background, the whole level stands still and is neither won nor lost.
  bool IsPlaying() const;
  bool CanShoot() const;
  bool isMoving() const;  // the chains
  bool isPauseTime() const;
  bool isTutorialRunning() const;
  bool IsLockBoosterActive() const;
  bool IsStopped() const;
  static bool IsCovered();  // a popup is open, or the game is in the background: not even shots fly on

  // ---- How far it has come, and how it ended. A lost level may go on.
  eLevelPhase Phase() const { return phase; }
  bool isLevelLoaded() const { return phase != eLevelPhase::None; }
  bool IsPlayingOpeningSequence() const { return phase < eLevelPhase::Waiting; }
  bool IsCurvePushing() const { return phase < eLevelPhase::Start; }
  bool IsStartPushDone() const { return phase >= eLevelPhase::Start; }
  bool IsWin() const { return outcome == eLevelOutcome::Won; }
  bool IsLose() const { return outcome == eLevelOutcome::Lost; }
  bool IsEnd() const { return outcome != eLevelOutcome::None; }
  bool IsClosing() const { return IsWin() && phase == eLevelPhase::Closing; }  // the show after the last match runs
  eLoseReason LoseReason = eLoseReason::None;

  // ---- What he has left, and what he has earned
  int RemainShoot = 0;
  bool isLimitShoot = false;
  bool HasShots() const { return !isLimitShoot || RemainShoot > 0; }
  int coinRewardAmount = 0;

 private:
  friend class RollixController;
  eLevelPhase phase = eLevelPhase::None;
  eLevelOutcome outcome = eLevelOutcome::None;
};
