// LevelEnding.h: how a level ends, once it is decided. A win is the player's from the first moment on, whatever becomes of the
// show that follows. A loss can still be taken back: see LevelRevival.h. LevelVerdict.h decides when it comes to this.
//
// In a match `isBot` says who has won or lost: true for the computer.
#pragma once
#include "level/ending/ClosingShow.h"

class BaseGun;
class LevelVerdict;
enum class eLoseReason : int;

class LevelEnding {
 public:
  LevelEnding(RollixController& session, const LevelVerdict& verdict) : show(session), session(session), verdict(verdict) {}
  LevelEnding(const LevelEnding&) = delete;  // Its routines need this very object.

  ClosingShow show;  // after a win

  void SetWin(bool isBot);
  void SetWinWithWait(bool isBot);  // as soon as all has settled
  void CheatWin();
  void SetGameover(eLoseReason loseReason, bool isBot);
  // Ends a match for callers that know the winner's gun; none for a draw.
  void EndMatch(const BaseGun* winnersGun, eLoseReason loseReason);

 private:
  // ---- Won
  Routine CRSetWinWithWait(bool isBot);
  Routine CRCheer(bool isBot);
  void Win(BaseGun* by, float secondsToShow);
  void StartClosingShow(float delay);
  Routine CRWin(float delay);
  void SetWinState();
  // ---- Lost
  Routine CRLose();
  // ---- A match
  void EndPvp();
  Routine CRPvpEnd();

  RollixController& session;
  const LevelVerdict& verdict;
  RoutineHandle crSetWinWithWait;
};
