// LevelStop.h: holds up a part of the running level for as long as it lives. Whoever needs a stop keeps one of his own, so
// nobody frees another's.
//
//   LevelStop stop(eStop::Chains);   // in a routine: until it ends or is stopped
//   stop = LevelStop(eStop::Shots);  // a member: from now on
//   stop = {};                       // lets go, in OnDisable at the latest: pooled objects keep their members
//
// Popups and the background stop everything by themselves; see LevelStatus.h. Loading a level forgets all stops.
#pragma once
#include "engine/core/Routine.h"

enum class eStop : int {
  Play,      // the whole level: nothing moves, is shot or decided
  Chains,
  Shots,
  Boosters,  // one is at work: chains stand and no other may be used
  Clock,     // the time of boss levels and of those that are won by holding out
  Tutorial,  // touches belong to it, and play does not begin before its end
  Verdict,   // something is at work or still flies: nothing is won or lost before it is done; see SpecialAction
  Colours,   // a ball of all colours is at work: chains stand, and no gap closes
  Fuse,      // dynamite burns
};

// So long the running level has to go on: popups and stops of the whole level don't count.
//
//   co_await LevelSeconds(3);
Routine LevelSeconds(float seconds);

// LevelHold: what is so for as long as somebody keeps one.
class LevelHold {
 public:
  LevelHold() = default;
  LevelHold(LevelHold&& other) noexcept { *this = std::move(other); }
  LevelHold& operator=(LevelHold&& other) noexcept;
  ~LevelHold() { LetGo(); }

  explicit operator bool() const { return level == currentLevel; }
  static void ForgetAll();

 protected:
  explicit LevelHold(int what);
  static bool Any(int what) { return counts[what] > 0; }
  static constexpr int STOPS = int(eStop::Fuse) + 1;  // those of BoosterAtWork follow

 private:
  void LetGo();
  static int counts[];
  static inline int currentLevel = 1;  // those of earlier ones count no more
  int what = 0, level = 0;
};

class LevelStop : public LevelHold {
 public:
  LevelStop() = default;
  explicit LevelStop(eStop what) : LevelHold(int(what)) {}
  static bool Any(eStop what) { return LevelHold::Any(int(what)); }
};

// SpecialAction: a special ball at work, or something on its way to its counter. The verdict on a shot waits for it.
class SpecialAction {
 public:
  static SpecialAction Begin() {
    SpecialAction action;
    action.verdict = LevelStop(eStop::Verdict);
    return action;
  }
  static bool Any() { return LevelStop::Any(eStop::Verdict); }
  explicit operator bool() const { return bool(verdict); }

 private:
  LevelStop verdict;
};
