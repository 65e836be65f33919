// LevelStatus.h: which level is played, and how it stands. Most code needs to know no more of a level.
//
//   if (LevelStatus::Now().IsEnd()) return;
//
// It is a part of the session, RollixController. Only the session and its parts change it.
#pragma once
#include "config/LevelKinds.h"

struct LevelConfig;
enum class LevelMode : int;

// How far a level has come. Phases follow in this order; a level never goes back to an earlier one.
enum class eLevelPhase : int {
  None,      // none is loaded
  Entering,  // The interface comes in.
  Light,     // A light shows the way of each chain.
  Waiting,   // A boss is still to appear.
  Push,      // The chains roll in.
  Start,     // Powers fly in, and lessons are given.
  Play,
  Closing    // The player has left the level, or the show after the last match runs.
};
enum class eLevelOutcome : int { None, Won, Lost, Left };

// LevelChoice: which level it is. This is chosen before the level is loaded, and stays while all other state is made anew
// for it.
struct LevelChoice {
  int LevelIndex = 0;  // the level's number, counted from 1 in spite of this name
  ::LevelMode levelMode{};
  std::shared_ptr<LevelConfig> levelConfig;  // its record
  bool isRetry = false;  // Begun right after a loss, so its boss is not introduced again.
};

struct LevelStatus : LevelChoice {
  static LevelStatus& Now();
  bool IsPvp() const;  // It is a match against the computer.
  int Difficulty() const;  // as in its record; 0, for a normal level, if there is no record yet

  // ---- What goes on now. Nobody sets these. Code that must hold something up keeps a LevelStop. While a popup is open, or
  // the game is in the background, the whole level stands still and is neither won nor lost.
  bool IsPlaying() const;
  bool CanShoot() const;
  bool isMoving() const;  // The chains move.
  bool isPauseTime() const;  // The level's clock stands.
  bool isTutorialRunning() const;
  bool IsLockBoosterActive() const;  // A booster is at work, so chains stand and no other booster can be used.
  bool IsStopped() const;  // The whole level stands still.
  static bool IsCovered();  // A popup is open, or the game is in the background: not even shots fly on.

  // ---- How far it has come, and how it has ended. A lost level may go on after a revive.
  eLevelPhase Phase() const { return phase; }
  bool isLevelLoaded() const { return phase != eLevelPhase::None; }
  bool IsPlayingOpeningSequence() const { return phase < eLevelPhase::Waiting; }
  bool IsCurvePushing() const { return phase < eLevelPhase::Start; }
  bool IsStartPushDone() const { return phase >= eLevelPhase::Start; }
  bool IsWin() const { return outcome == eLevelOutcome::Won; }
  bool IsLose() const { return outcome == eLevelOutcome::Lost; }
  bool IsEnd() const { return outcome != eLevelOutcome::None; }
  bool IsClosing() const { return IsWin() && phase == eLevelPhase::Closing; }  // The show after the last match runs.
  eLoseReason LoseReason = eLoseReason::None;

  // ---- What the player has left, and has earned
  int RemainShoot = 0;
  bool isLimitShoot = false;
  bool HasShots() const { return !isLimitShoot || RemainShoot > 0; }
  int coinRewardAmount = 0;

 private:
  friend class RollixController;
  friend class LevelEnding;
  friend class LevelRevival;
  eLevelPhase phase = eLevelPhase::None;
  eLevelOutcome outcome = eLevelOutcome::None;
};
